// Where the main screen's buttons lead.
#include "assets/servers/NetMsgRouter.h"
#include "battle/hud/LogView.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "engine/viewmodel/ViewModelContainer.h"
#include "features/guild/GuildUserManager.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetIOTools.h"
#include "net/NetworkAlertUI.h"
#include "scripting/LuaManager.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/QuestUIData.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UtilWebViewHelp.h"

namespace Tolvane::Mirel::View::Panel {

using namespace UIFrame;
using enum UISceneID;
using ScreenTools::GoTo;
using ScreenTools::Warn;
using ScreenTools::WarnIfRefused;

namespace {

constexpr int kDaily1Level = 10;
constexpr int kDaily3Level = 25;
constexpr int kActivitiesPage = 1;  // of the scripts

bool ShopOpensOnItems() {
  using enum ManagerCsv::SDKPlatform;
  constexpr std::array kKorean{android_kr_one, android_kr_google, ios_kr, ios_kr_test};
  return UITool::IsJpPlatform() || std::ranges::count(kKorean, ManagerCsv::sdkPlatform()) > 0;
}

}  // namespace

void MainScenePanel::AddEvent() {
  using Self = MainScenePanel;
  const std::pair<Ref<ButtonEx>, void (Self::*)()> clicks[] = {
      {MainStoryBtn, &Self::GoToSelectLevel},
      {Daily1Btn, &Self::GoToDaily1},
      {Daily2Btn, &Self::GoToDaily2},
      {Daily3Btn, &Self::GoToDaily3},
      {ExpeditionBtn, &Self::GoToExpedition},
      {MailBtn, &Self::NewMail},
      {VipBtn, &Self::GoVipPanel},
      {GuildBtn, &Self::OpenGuild},
      {ServantBtn, &Self::GoToServantList},
      {DrawBtn, &Self::GoToLottery},
      {task, &Self::GoToTask},
      {GuideTaskBtn, &Self::GoGuideQuest},
      {run, &Self::GoToRun},
      {hero, &Self::GoHeroPanel},
      {DroneBtn, &Self::OpenExplore},
      {lobby_->bgBox, &Self::CloseExplore},
      {exploreBoxCollider, &Self::CloseExplore},
      {talkingBtn, &Self::GoTalking},
      {special1ShopBtn, &Self::GoToSecretShop1},
      {special2ShopBtn, &Self::GoToSecretShop2},
      {shopBtn, &Self::GoToShop},
      {mainTelephone, &Self::OpenPhone},
      {BigActivityBtn, &Self::GoToBigActivity},
      {HeroInfoBtn, &Self::OpenHeroInfoPanel},
  };
  for (const auto& [button, handler] : clicks) {
    if (button) button->onClick.Add({this, handler});
  }
  if (ServantBtn) ServantBtn->onlongPress.Add({this, &Self::OpenSvBoardPanel});
}

// Levels

bool MainScenePanel::CanOpenDaily_1() { return CurrentPlayer().Level() >= kDaily1Level; }
bool MainScenePanel::CanOpenDaily_3() { return CurrentPlayer().Level() >= kDaily3Level; }
bool MainScenePanel::CanOpenExpedition() { return CurrentUser().GetExpedition().IsOpen(); }

void MainScenePanel::GoToSelectLevel() { GoTo(LEVEL_SCENE); }

void MainScenePanel::GoToDaily1() {
  if (!CanOpenDaily_1()) return Warn(GlobalErrorCode::DAILY_1_UNLOCK_TIPS);
  UISceneManager::getInstance().DailyType = UISceneManager::Daily::TASK;
  GoTo(TRIAL_SCENE);
}

void MainScenePanel::GoToDaily2() {
  constexpr const char* kShowChallenges = "UIActivitiesChallenge.AddShow";
  const Ref<Lunvale::LuaManager> scripts = Lunvale::LuaManager::GetInstance();
  if (scripts && scripts->GetLuaFunction(kShowChallenges)) scripts->CallFunction(kShowChallenges);
}

void MainScenePanel::GoToDaily3() {
  if (!CanOpenDaily_3()) return Warn(GlobalErrorCode::DAILY_3_UNLOCK_TIPS);
  GoTo(WEAPON_MATERIAL_LEVEL_SCENE);
}

void MainScenePanel::GoToExpedition() {
  if (CurrentPlayer().Level() < Constants::Number("CORE_INSTANCE_MIN_LEVEL"))
    return Warn(GlobalErrorCode::EXPEDITION_UNLOCK_TIPS);
  if (!CanOpenExpedition()) return Warn(GlobalErrorCode::EXPEDITION_UNLOCK_NEXTDAY_TIPS);
  Playmode::PlayModeMngr::GetInstance().GetNewExpedition();
  GoTo(EXPEDITION);
}

// The other features

void MainScenePanel::GoToMail() { GoTo(MAIL_SCENE); }
void MainScenePanel::GoToPackage() { GoTo(PACKAGE_SCENE); }
void MainScenePanel::GoVipPanel() { GoTo(VIP_SCENE); }
void MainScenePanel::GoToServantList() { GoTo(HERO_LIST_SCENE); }
void MainScenePanel::GoToLottery() { GoTo(LOTTERY_SCENE); }
void MainScenePanel::GoToTask() { GoTo(TASK_SCENE); }
void MainScenePanel::OpenHeroInfoPanel() { GoTo(SETTING_SCENE); }
void MainScenePanel::OpenPhone() { UISceneManager::getInstance().OpenPhone(); }
void MainScenePanel::GoToClothing() { UtilLog::Log("GoToClothing"); }

void MainScenePanel::GoServant() {
  GoToServantList();
  if (!UISceneManager::getInstance().CheckSceneIsShow(MAIN_SCENE_NEW)) ClosePanel({});
}

void MainScenePanel::GoGuideQuest() {
  GoTo(TASK_SCENE, std::make_shared<QuestUIData>(QuestUIData::TaskMode::GuideTask));
}

void MainScenePanel::OpenGuild() {
  const auto guild = engine::ViewModelContainer::Current().Find<GuildUserManagerViewModel>();
  if (!(guild ? guild->isOpen.Get() : CurrentUser().GetGuild().IsOpen())) return Warn(GlobalErrorCode::GUILD_NOT_OPEN);
  GoTo(GUILD_SCENE);
}

void MainScenePanel::GoToShop() {
  if (!ShopOpensOnItems()) return GoTo(SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::BagID));
  UtilLog::Log("sdkPlatform:{}", static_cast<int>(ManagerCsv::sdkPlatform()));
  GoTo(SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::ItemID));
}

void MainScenePanel::GoToSecretShop1() { GoTo(SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::Special1IDItem)); }
void MainScenePanel::GoToSecretShop2() { GoTo(SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::Special2IDItem)); }

void MainScenePanel::GoToBigActivity() {
  if (WarnIfRefused(Data::Entity::APInfoHelper::IsApOepnOrDelayClose())) return;
  TryMarkBigActivityLabelAsShowed();
  GoTo(ACTIVITY_PLAY_ROOT_SCENE);
}

void MainScenePanel::GotoActivity() {
  if (const auto scripts = Lunvale::LuaManager::GetInstance())
    scripts->CallFunction("Utils.ShowPageC2L", {kActivitiesPage});
}

void MainScenePanel::GoTalking() { UtilWebViewHelp::ShowWeb(NetMsgRouter::Instance().domainConfObj->Talking, true); }

// For developers

void MainScenePanel::TestShowStoryPlay() {
  if (const engine::Type* window = engine::TypeRegistry::Instance().Find("UIStoryList"))
    GUtilUISuper::show(*window, "UIStoryList", {}, true);
}

void MainScenePanel::ShowLogView() {
  LogView::ToggleInMainUI();
  Data::NetIO::NetIOTools::GetInstance().FinishLoadingGame();
}

}  // namespace Tolvane::Mirel::View::Panel
