#include "features/profile/UserSettingControl.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GlobalConstant.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/Toggle.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/BindAccountControl.h"
#include "features/login/UIShare.h"
#include "features/profile/ChangeHeadIcon.h"
#include "features/profile/ChangeNameControl.h"
#include "features/profile/ChangeTitleControl.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/profile/UserSettingComponent.h"
#include "features/profile/UserSettingData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "platforms/OrvikHelper.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/UserCombatscoreHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/QuestUIData.h"
#include "ui/framework/screens/ServantListUIData.h"
#include "ui/framework/screens/UISceneState.h"
#include "ui/items/GuildImg.h"
#include "ui/items/PlayerIcons.h"
#include "ui/widgets/UIUtil.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::Entity;
using namespace UIFrame;
using Data::NetIO::ProtocolConstant;
using engine::TextLayout;
using ScreenTools::GoTo;

namespace {

UserSettingData LayoutOfEdition() {
  if (Edition::languageDefault() == Edition::Language::jp) return JpData();
  if (Edition::languageDefault() == Edition::Language::kr) return KoreaData();
  return CnData();
}

}  // namespace

// Opening

void UserSettingControl::OpenPanel(UIDataPtr data) {
  const bool wasOpen = isOpen;
  UIPanelSingle::OpenPanel(std::move(data));
  if (current != Ref<UserSettingControl>(this)) {
    current = Ref<UserSettingControl>(this);
    WireButtons();
    WireBinding();
    WireServices();
    WireOptions();
    MakePictures();
  }
  for (const Input& input : {CDKeyInput, KrCDKeyInput})
    input->Owner()->SetActive(ProtocolConstant::Instance().EnableRedeem);
  for (const Ref<ButtonEx>& button : {exChangeBtn, KrexChangeBtn})
    button->Owner()->SetActive(ProtocolConstant::Instance().EnableRedeem);
  SetInfo();
  BtnsClick(0);
  SetGetAwardBtn();
  InitLanguageUI();
  if (wasOpen) return;
  if (GlobalConstant::CLIENT_VERSION() != GlobalConstant::CLIENT_VERSION_ORVIK) return;
  OrvikHelper::GetInstance().msgQueryResult += {this, &UserSettingControl::OrvikMessageResult};
  OrvikHelper::GetInstance().OrvikQueryMessageStatus();
}

void UserSettingControl::ClosePanel(Function action) {
  OrvikHelper::GetInstance().msgQueryResult -= {this, &UserSettingControl::OrvikMessageResult};
  UIPanelSingle::ClosePanel(std::move(action));
  UIShare::Hide();
}

UserPlayerManagerView& UserSettingControl::PlayerView() const { return *Owner()->Get<UserPlayerManagerView>(); }

void UserSettingControl::Return() { UISceneManager::getInstance().BackPreScene(); }

void UserSettingControl::MakePictures() {
  const auto icon = AssetsManager::LoadResources("UI/Prefab/UserSetting/UserIcon", AssetsManager::AssetsType::UIPrefab);
  if (icon) HeadIconPrefab = engine::AddChild(IconWidget, icon)->Get<UserIconPrefab>();
  const auto emblem = AssetsManager::LoadResources("UI/Prefab/Guild/GuildImg", AssetsManager::AssetsType::UIPrefab);
  if (emblem) GuildIconPrefab = engine::AddChild(GuildIcon, emblem)->Get<GuildImg>();
}

void UserSettingControl::WireButtons() {
  using enum UISceneID;
  ReturnBtn->onClick.Add({this, &UserSettingControl::Return});
  QuitBtn->onClick.Add({this, &UserSettingControl::Quilt});
  for (int i = 0; i < std::ssize(btns); ++i) btns[i]->onClick.Add({this, [this, i] { BtnsClick(i); }});

  servantBtn->onClick.Add([] { GoTo(HERO_LIST_SCENE); });
  weaponBtn->onClick.Add([] {
    const auto weapons = std::make_shared<ServantListUIData>();
    weapons->isToWeapon = true;
    GoTo(HERO_LIST_SCENE, weapons);
  });
  storyBtn->onClick.Add([] { GoTo(STORY_SCENE); });
  achievementBtn->onClick.Add(
      [] { GoTo(TASK_SCENE, std::make_shared<QuestUIData>(QuestUIData::TaskMode::AchievTask)); });

  IconWidget->Get<ButtonEx>()->onClick.Add({this, [this] { ChangeHeadView->OpenPanel(nullptr); }});
  ChangeNameBtn->onClick.Add({this, [this] { changeNamePanel->OpenPanel(nullptr); }});
  ChangeTitleBtn->onClick.Add({this, [this] { changeTitlePanel->OpenPanel(nullptr); }});
  bar->onChange.Add({this, &UserSettingControl::ShowScrollIcons});
}

void UserSettingControl::BtnsClick(int _index) {
  const Edition::Language edition = Edition::languageDefault();
  const bool isKorean = edition == Edition::Language::kr, isJapanese = edition == Edition::Language::jp;
  HideViews();
  btns[_index]->SetState(ButtonEx::Normal, true);
  if (isKorean && _index == kAccountTab) return OpenUserCentre();
  if (isKorean && _index == kServiceTab) return ActionCenter();
  if (isJapanese && _index == kServiceTab) return JpTable->Owner()->SetActive(true);
  views[_index]->SetActive(true);
}

// Values at most and at least these are at the ends.
void UserSettingControl::ShowScrollIcons() {
  constexpr float kTop = 0.1f, kBottom = 0.9f;
  topIcon->SetActive(bar->Value() > kTop);
  bottomIcon->SetActive(bar->Value() < kBottom);
}

void UserSettingControl::InitLanguageUI() {
  const UserSettingData layout = LayoutOfEdition();
  const bool isChinese = layout.userType == UserSettingData::UserType::cn;
  const bool isKorean = layout.userType == UserSettingData::UserType::kr;
  const bool isJapanese = layout.userType == UserSettingData::UserType::jp;
  const auto show = [](std::initializer_list<Ref<ButtonEx>> buttons, bool isShown) {
    for (const Ref<ButtonEx>& button : buttons) button->Owner()->SetActive(isShown);
  };
  remindText->Owner()->SetActive(layout.ShowServiceText);
  show({copyBtn, JPSendMailViewBtn, JPBindAccountViewBtn}, false);
  show({ShareBtn}, UIShare::HasTarget());
  show({OfficialBtn}, isChinese);
  show({KefuBtn}, isKorean);
  show({ConsumptionQuestionBtn, BugReportBtn, SuggestBtn, OtherConditionBtn}, isJapanese);
  show({btn1, btn2}, !isJapanese);
  CnWidget->SetActive(!isKorean);
  KrWidget->SetActive(isKorean);
  KrCDKey->SetActive(isKorean);

  // Accounts of these kinds may be bound to a platform.
  const std::string& usertype = ProtocolConstant::Instance().UserType;
  show({btn5}, isJapanese && (usertype == "2" || usertype == "3"));
  if (!isJapanese) return;
  serviceDeclare->SetText(GameTables().GetClientPlatformConstant("ServiceDeclare"));
  JpTable->Reposition();
}

// The record

void UserSettingControl::SetInfo() {
  constexpr int64_t kServiceText = 10135;
  remindText->SetText(GameTables().GetName(kServiceText));
  ReFreshHead();
  ShowLevel();
  ReSetName();
  ReSetTitle();
  Id->SetText(ProtocolConstant::Instance().RoleID);
  Account->SetText(TextLayout::Escape(ProtocolConstant::Instance().Account));

  SetGuild();
  ShowCurrencies();
  ShowCollections();
  ShowBindings();  // the check before a purchase binds, too
  CodeWait::Show(TelephoneSendBtn, telWaitTimer, false);
  CodeWait::Show(EmailSendBtn, emailWaitTimer, false);
  ShowOptions();
  bar->SetValue(0);
  ShowScrollIcons();
}

void UserSettingControl::ShowLevel() {
  const ObservablePlayer& player = CurrentPlayer();
  const TypeCsvCharacterLevelInfo* row = GameTables().GetCharacterLevelInfo(player.Level());
  const int64_t limit = row ? row->levelup_exp : 0;
  Level->SetText("Lv." + std::to_string(player.Level()));
  ExpValue->SetText(ScreenTools::Grouped(player.Exp()) + "/" + ScreenTools::Grouped(limit));
  ExpSlider->SetFillAmount(limit > 0 ? static_cast<float>(player.Exp()) / static_cast<float>(limit) : 0);
  Fighting->SetText(ScreenTools::Grouped(UserCombatscoreHelper::GetTotalCombatscore()));
}

void UserSettingControl::SetGuild() {
  const ObservablePlayerGuild& guild = CurrentUser().GetGuild();
  const bool isMember = guild.GuildState() == 1;
  Guild->SetActive(isMember);
  if (!isMember) return;
  GuildName->SetText(TextLayout::Escape(guild.GuildInfo()->Name));
  GuildPrivilege->SetText(UIUtil::GetPrivilegeText(static_cast<int>(guild.Privilege())));
  if (GuildIconPrefab) GuildIconPrefab->SetView(*guild.GuildInfo());
}

void UserSettingControl::ReFreshHead() {
  if (HeadIconPrefab) HeadIconPrefab->SetInfoRid();
}

void UserSettingControl::ReSetTitle() {
  const UserTitle* title = CurrentPlayer().GetTitleById(CurrentPlayer().CurTitle());
  if (title) Title->SetText(title->Name);
  if (changeTitlePanel->IsOpen()) changeTitlePanel->CloseNow();
}

void UserSettingControl::ReSetName() {
  Name->SetText(TextLayout::Escape(CurrentPlayer().Rolename()));
  if (changeNamePanel->IsOpen()) changeNamePanel->CloseNow();
}

const std::vector<HeadIcon>& UserSettingControl::GetHeadList() const { return CurrentPlayer().HeadList(); }
const std::vector<HeadIconBox>& UserSettingControl::GetHeadBoxList() const { return CurrentPlayer().HeadBoxList(); }

void UserSettingControl::ShowCurrencies() {
  const ObservablePlayer& player = CurrentPlayer();
  const std::pair<Ref<engine::Label>, int64_t> amounts[] = {{DiamondValue, player.TotalDiamond()},
                                                            {GoldValue, player.Gold()},
                                                            {DrawValue, UserInfoHelper::GetGiftCouponNum()},
                                                            {CscValue, player.CscCurrency()},
                                                            {YellowValue, player.ActiveCurrencyYellow()},
                                                            {RedValue, player.ActiveCurrencyRed()},
                                                            {BlueValue, player.ActiveCurrencyBlue()},
                                                            {GreenValue, player.ActiveCurrencyGreen()},
                                                            {GuildValue, player.GuildCurrency()},
                                                            {DrawCurrency, player.DrawCurrency()}};
  for (const auto& [label, amount] : amounts) label->SetText(ScreenTools::Grouped(amount));
}

void UserSettingControl::ShowCollections() {
  using Rules = ReminderInfoHelper;
  const std::pair<Ref<ButtonEx>, Completeness> collections[] = {{servantBtn, Rules::GetServantCompleteness()},
                                                                {weaponBtn, Rules::GetWeaponCompleteness()},
                                                                {storyBtn, Rules::GetStoryCompleteness()},
                                                                {achievementBtn, Rules::GetAchieveCompleteness()}};
  for (const auto& [button, owned] : collections) {
    const auto parts = button->Owner()->Children();
    const float share = owned.total > 0 ? static_cast<float>(owned.done) / static_cast<float>(owned.total) : 0;
    parts[0]->Get<engine::Sprite>()->SetFillAmount(share);
    parts[2]->Get<engine::Label>()->SetText(fmt::format("{}/{}", owned.done, owned.total));
  }
}

void UserSettingControl::Describe(engine::TypeInfo<UserSettingControl>& type) {
  FIELDS(Level, ExpValue, Name, Fighting, Id, Account, Title, GuildName, GuildPrivilege, ExpSlider, IconWidget, Guild,
         GuildIcon, DiamondValue, GoldValue, DrawValue, CscValue, YellowValue, RedValue, BlueValue, GreenValue,
         GuildValue, DrawCurrency, servantBtn, weaponBtn, storyBtn, achievementBtn, ChangeNameBtn, ChangeTitleBtn,
         ChangeHeadView, changeNamePanel, changeTitlePanel, musicSlider, soundSlider, cvSlider, musicValue, soundValue,
         cvValue, animOpen, animClose, vsOpen, vsClose, high, mid, low, popupList, language, components,
         TelephoneInputTel, TelephoneInputPw, TelephoneInputCode, EmailInputEm, EmailInputPw, EmailInputCode,
         IdCardInputName, IdCardInputCard, CDKeyInput, KrCDKeyInput, TelephoneSendBtn, TelephoneBindBtn, EmailSendBtn,
         EmailBindBtn, CheckIdCardBtn, GetAwardBtn, exChangeBtn, KrexChangeBtn, telWaitTimer, emailWaitTimer, btns,
         views, bar, topIcon, bottomIcon, redPoint, CnWidget, KrWidget, KrCDKey, SendMailView, JpTable, remindText,
         serviceDeclare, ReturnBtn, QuitBtn, KefuBtn, OfficialBtn, ShareBtn, copyBtn, btn1, btn2, btn3, btn4, btn5,
         KrBindBtn, KrGoActivityBtn, ConsumptionQuestionBtn, BugReportBtn, SuggestBtn, OtherConditionBtn,
         JPBindAccountViewBtn, JPSendMailViewBtn, JPSendMailBtn, JPGoStoreBtn, JPMailAdressInput, JPMailTitleInput,
         JPMailContentInput, bindAccountControl);
  METHODS(Share, ClickNeedHelp, alertQQYesHD, ClickJPSendMail, ClickJPBindAcount, ClickJPGotoStore);
}

}  // namespace Tolvane::Mirel::View::Panel
