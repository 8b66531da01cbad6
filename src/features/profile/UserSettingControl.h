// The settings screen: the player's record, the game's options, what binds his account, and the operator's services.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class BindAccountControl;
class GuildImg;
class UserIconPrefab;
class UserPlayerManagerView;
class UserSettingComponent;
enum class SettingTypeSelect;
struct DrawResultData;
}  // namespace Tolvane
namespace Tolvane::Mirel::Data::Entity {
struct HeadIcon;
struct HeadIconBox;
}  // namespace Tolvane::Mirel::Data::Entity
namespace Tolvane::Mirel::View::Common {
class CustomInput;
}

namespace Tolvane::Mirel::View::Panel {

class ChangeHeadIcon;
class ChangeNameControl;
class ChangeTitleControl;

class UserSettingControl : public UIPanelSingle {
 public:
  using Input = Ref<Common::CustomInput>;
  using Loot = std::vector<DrawResultData>;
  static inline Ref<UserSettingControl> current;  // the latest, once it has been opened

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void BtnsClick(int _index);  // shows that tab's view
  void Return();
  UserPlayerManagerView& PlayerView() const;  // on this object

  // For when the player has changed what he shows of himself
  void ReFreshHead();
  void ReSetTitle();
  void ReSetName();
  const std::vector<Data::Entity::HeadIcon>& GetHeadList() const;  // what he may choose from
  const std::vector<Data::Entity::HeadIconBox>& GetHeadBoxList() const;

  // Binding
  void SendTelephone();
  void SendEmail();
  void BindTelephone();
  void BindEmail();
  void BindIdCard();
  SettingTypeSelect GetSettingTypeCurrentSelect() const;  // the first binding that is missing

  // Gifts
  void SetGetAwardBtn();  // the reward for the phone is offered until it was taken
  void ClaimPhoneReward();
  void ExChange();
  void KrExChange();
  void GetAward();  // shows what the code has brought

  // Services
  void Quilt();  // signs out
  void GoWeb(const std::string& _url, bool _isOpenIn);
  void Share();
  void CopyID();
  void OpenUserCentre();
  void ActionCenter();
  void OrvikMessageResult(bool hasUnReadMessage);
  void JPWarningBindAccount();
  void JPBindAccountFunc();
  void ConsumptionQuestionBtnClick();
  void BugReportBtnClick();
  void ClickJPBindAccountViewBtn();
  void ClickJPSendMailViewBtn();
  void ClickJPSendMailBtn();

  // Services that templates may bind
  void ClickNeedHelp();
  void alertQQYesHD();         // the support's page for players with a phone or an address
  void ClickJPSendMail();      // an empty mail
  void ClickJPBindAcount() {}  // the screen's own buttons do these two
  void ClickJPGotoStore() {}

  // The record
  Ref<engine::Label> Level, ExpValue, Name, Fighting, Id, Account, Title, GuildName, GuildPrivilege;
  Ref<engine::Sprite> ExpSlider;
  Ref<SceneObject> IconWidget, Guild, GuildIcon;
  Ref<engine::Label> DiamondValue, GoldValue, DrawValue, CscValue, YellowValue, RedValue, BlueValue, GreenValue;
  Ref<engine::Label> GuildValue, DrawCurrency;
  Ref<ButtonEx> servantBtn, weaponBtn, storyBtn, achievementBtn;  // children: a sprite to fill, a caption, the count
  Ref<ButtonEx> ChangeNameBtn, ChangeTitleBtn;
  Ref<ChangeHeadIcon> ChangeHeadView;
  Ref<ChangeNameControl> changeNamePanel;
  Ref<ChangeTitleControl> changeTitlePanel;
  Ref<UserIconPrefab> HeadIconPrefab;  // made on the first opening, like the emblem
  Ref<GuildImg> GuildIconPrefab;

  // The options
  Ref<engine::ProgressBar> musicSlider, soundSlider, cvSlider;
  Ref<engine::Label> musicValue, soundValue, cvValue;
  Ref<engine::Toggle> animOpen, animClose, vsOpen, vsClose, high, mid, low;
  Ref<engine::PopupList> popupList, language;  // the opening film

  // The account
  std::vector<Ref<UserSettingComponent>> components;
  Input TelephoneInputTel, TelephoneInputPw, TelephoneInputCode, EmailInputEm, EmailInputPw, EmailInputCode;
  Input IdCardInputName, IdCardInputCard, CDKeyInput, KrCDKeyInput;
  Ref<ButtonEx> TelephoneSendBtn, TelephoneBindBtn, EmailSendBtn, EmailBindBtn, CheckIdCardBtn;
  Ref<ButtonEx> GetAwardBtn, exChangeBtn, KrexChangeBtn;
  Ref<engine::Label> telWaitTimer, emailWaitTimer;

  // The tabs, and what editions show or hide
  std::vector<Ref<ButtonEx>> btns;
  std::vector<Ref<SceneObject>> views;
  Ref<engine::ScrollBar> bar;  // of the currencies; the icons say that there are more above or below
  Ref<SceneObject> topIcon, bottomIcon, redPoint, CnWidget, KrWidget, KrCDKey, SendMailView;
  Ref<engine::Table> JpTable;
  Ref<engine::Label> remindText, serviceDeclare;
  Ref<ButtonEx> ReturnBtn, QuitBtn, KefuBtn, OfficialBtn, ShareBtn, copyBtn, btn1, btn2, btn3, btn4, btn5;
  Ref<ButtonEx> KrBindBtn, KrGoActivityBtn, ConsumptionQuestionBtn, BugReportBtn, SuggestBtn, OtherConditionBtn;
  Ref<ButtonEx> JPBindAccountViewBtn, JPSendMailViewBtn, JPSendMailBtn, JPGoStoreBtn;
  Input JPMailAdressInput, JPMailTitleInput, JPMailContentInput;
  Ref<BindAccountControl> bindAccountControl;

  void OnDisable() override;
  static void Describe(engine::TypeInfo<UserSettingControl>& type);

 private:
  // Tabs that the Korean publisher has windows for.
  static constexpr int kAccountTab = 2, kServiceTab = 3;

  void MakePictures();
  void WireButtons();
  void WireBinding();
  void WireServices();
  void WireOptions();
  void SetInfo();
  void SetGuild();
  void ShowLevel();  // and the power, which grows with it
  void ShowCurrencies();
  void ShowCollections();
  void ShowOptions();
  void InitMusicSlider();
  void InitStartGameCV();
  void SelectPopupListItem();
  int GetSelectedID();
  void InitLanguage();
  void SelectLanguage();
  void ShowScrollIcons();
  void InitLanguageUI();
  void HideViews();

  void ShowBindLoot(const Loot& loot, const Loot& Weapon);
  void ShowBindings();
  void ReSetTel();
  void ReSetEmail();
  void ReSetIdCard();
  void ExChange(Common::CustomInput& input);
};

}  // namespace Tolvane::Mirel::View::Panel
