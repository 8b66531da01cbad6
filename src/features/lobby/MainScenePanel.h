// The main screen: the buttons over the 3D lobby, which lead to every feature.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/UtilLog.h"
#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane {
class HeroSwitchSkin;
class LiuLiAnimStateComponet;
class LotteryLootData;
class MainUIRoot;
class UserPlayerHeadIconView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class HeroDevPanel;
class HeroInfoControl;

struct MainUIData : UIDataBase {
  explicit MainUIData(bool isShowActivity) : isShowActivity(isShowActivity) {}

  bool isShowActivity;  // the activities open at once
};

// Opens with nothing, a MainUIData, or a ClothUIData that leads on into the lead character's panel. Other code reaches
// it through `current`. A part that the template or the lobby scene lacks is skipped.
class MainScenePanel : public UIPanelSingle {
 public:
  using MoveCamera = Function;
  static inline Ref<MainScenePanel> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void AddConfigItem() override;

  // The head block and the reminder marks
  void SetHeroHeadInfo();
  void ReSetVip();
  void ShowReminders();
  void SetMailBtn(bool _New);
  void PhoneRemind(bool _isPlay);
  void SetActivityRemind(bool _isShow);  // of the activity play
  void ActivityRemind(bool _isShow);     // of the TV
  void IsShowLeadTask();
  void OrvikMessageResult(bool hasUnReadMessage);

  // Each activity play is marked once for each role, until the player has entered it.
  static bool IsShowBigActivityLabel();
  static void TryMarkBigActivityLabelAsShowed();

  // The TV, which cycles through the pictures of the running activities
  void SwitchActivityIcon();
  void ShowActivityImg();
  static Asset<engine::Atlas> DefultAtlas();
  static Asset<engine::Atlas> ActivityAtlas(const std::string& _spriteName);

  // The player's pending draw loot
  void GetAward();
  static std::vector<LotteryLootData> GetAwardData();

  // Navigation, in MainScenePanelNavigation.cpp
  void GoToSelectLevel();
  void GoToDaily1();
  void GoToDaily2();
  void GoToDaily3();
  void GoToExpedition();
  void NewMail() { GoToMail(); }
  void GoToMail();
  void GoToPackage();
  void GoVipPanel();
  void OpenGuild();
  void GoToServantList();
  void GoServant();
  void GoToLottery();
  void GoToTask();
  void GoGuideQuest();
  void GoToRun() { GotoActivity(); }
  void GotoActivity();
  void GoTalking();
  void OpenHeroInfoPanel();
  void GoToClothing();
  void TestShowStoryPlay();
  void ShowLogView();
  static bool CanOpenDaily_1();
  static bool CanOpenDaily_2() { return true; }
  static bool CanOpenDaily_3();
  static bool CanOpenExpedition();

  // The 3D lobby, in MainScenePanelScene.cpp
  void CloseDrag();     // a switch, not a count
  bool TryCloseDrag();  // returns false if it is closed already: then whoever has closed it will open it
  void OpenDrag();
  void OpenExplore();
  void CloseExplore();
  void OpenDrone();
  void GoHeroPanel();
  void ComeBackMain();
  void OpenSvBoardPanel();
  void CloseSvBoardPanel();  // for that page, which closes itself
  void SetActivityPlayState(bool _isOpen);
  void CloseUIofOpenUfo();
  void OpenUIofCloseUfo();
  void TryHideObjs4Guide();
  void TryShowObjs4Guide();
  void SetCameraPosition2Right();
  void SetRotation(Ref<SceneObject> trans) const;  // turns it towards the main camera
  void DoMoveWithCamera(Vec3 target, MoveCamera _move) { _move(); }

  Ref<ButtonEx> MailBtn, GuildBtn, VipBtn, GetAwardBtn, BigActivityBtn, GuideTaskBtn, DrawBtn, ServantBtn, DroneBtn;
  Ref<ButtonEx> MainStoryBtn, Daily1Btn, Daily2Btn, Daily3Btn, ExpeditionBtn;
  Ref<ButtonEx> hero, task, run, exploreBoxCollider, talkingBtn, mainTelephone, HeroInfoBtn;
  Ref<ButtonEx> shopBtn, special1ShopBtn, special2ShopBtn;
  Ref<HeroInfoControl> heroIconControl;
  Ref<UserPlayerHeadIconView> HeadIconView;
  Ref<LiuLiAnimStateComponet> liuLiAnim;
  Ref<engine::Label> VipText;
  Ref<SceneObject> ButtonEXContainer;  // the ordinary buttons
  Ref<SceneObject> LockClick;
  Ref<SceneObject> taskBG, taskTanHao_eff;  // of the guide-task button
  Ref<SceneObject> storyContainer;
  Ref<SceneObject> SdkRemind;
  std::vector<Ref<SceneObject>> guideHideableObjArr;
  float speed = 100;  // of SetRotation

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<MainScenePanel>& type);

 private:
  // Where an anchor sits on the lead character, so that it can be put there again on another outfit's model.
  struct AnchorMemory {
    std::string path;
    Vec3 position;
  };

  void SetUpOnce();
  void ShowSecretShops();
  void ActOn(const UIDataPtr& data);
  void QueryPlatformMessages();
  static void ForgetPlatformMessages();
  static void ShowChatEntry(bool shown);

  void AddEvent();
  void GoToShop();
  void GoToSecretShop1();
  void GoToSecretShop2();
  void GoToBigActivity();
  void OpenPhone();

  void InitGet3Dobj();
  void InitSceneComponent();
  void InitHero();
  void SaveBtnPointInfo();
  void SetSyncPoint();
  void Reanchor(Ref<ButtonEx> button, const std::optional<AnchorMemory>& memory, Ref<SceneObject>& point,
                const char* name);
  void SetHeroLeadBtn(Ref<HeroSwitchSkin> obj);
  void PlayHeroState(std::string_view state);
  void ShowHomeButtons(bool shown);
  void ShowLobbyInterface(bool shown);
  void ShowAllInterface(bool shown);
  void MoveToHero();
  void OpenHeroDevPanel();

  Ref<MainUIRoot> lobby_;
  Ref<Panel::HeroDevPanel> heroDevPanel_;
  UIDataPtr tempUIDataBase_;  // for that panel
  std::optional<AnchorMemory> heroBtnPointInfo_, headBtnPointInfo_;
  Ref<SceneObject> heroPoint_, headPoint_;
  bool isFirstLoadHero_ = true;
  std::vector<Asset<engine::Texture>> activityTextures_;
  size_t index_ = 0;  // of the next picture
};

class MailShow : public CommonScenePanel {};

class MainMenuUI : public UIPanelSingle {
 public:
  void OpenDetail() { UtilLog::Log("Open"); }
  void CloseDetail() { UtilLog::Log("Close"); }

  Ref<SceneObject> menuButon;
  Ref<SceneObject> buttonContainer;

  static void Describe(engine::TypeInfo<MainMenuUI>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
