#include "ui/framework/UISceneManager.h"

#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/content/Bundle.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/BattleResult.h"
#include "model/progress/CurrentBattle.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/CommonScenePanel.h"
#include "ui/framework/screens/MainSceneGlobalMask.h"
#include "ui/framework/screens/MoneyUIData.h"
#include "ui/framework/screens/QuestUIData.h"
#include "ui/framework/screens/ServantListUIData.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/framework/screens/UIScene.h"

namespace Tolvane::Mirel::View::UIFrame {
namespace {

using Core::Manager::Audio::AudioManager;
using enum UISceneID;

constexpr int kAllScreens = -1;

// Going from one of these to another replaces the screen instead of stacking it.
bool IsConflictScene(UISceneID id) {
  return std::ranges::count(std::array{HERO_LIST_SCENE, MAIL_SCENE, PACKAGE_SCENE, TASK_SCENE, SHOP_SCENE}, id) > 0;
}

bool AsksToBeStacked(const UISceneState& state) {
  if (const auto* list = dynamic_cast<const Panel::ServantListUIData*>(state.SceneArgs.get())) return list->isFromQuest;
  const auto* shop = dynamic_cast<const Panel::ShopData*>(state.SceneArgs.get());
  return shop && shop->needRecord;
}

// The records of these send them on an errand, such as to open a window, which a later return must not repeat.
bool TakesErrands(UISceneID id) { return std::ranges::count(std::array{MAIN_SCENE_NEW, LOTTERY_SCENE}, id) > 0; }

void UnloadTemporaryAssets() { AssetsManager::UnloadType(AssetsManager::AssetsType::Temp_1); }

void PlayBGM(const UIScene& screen) {
  constexpr int64_t kMusic[] = {AudioManager::RES_ID_MAIN_UI_BGM,
                                AudioManager::RES_ID_SHOP_BGM,
                                AudioManager::RES_ID_DRAW_BGM,
                                AudioManager::RES_ID_PLAYMODE_ABNORMAL_BGM,
                                AudioManager::RES_ID_PLAYMODE_NORMAL_BGM,
                                AudioManager::RES_ID_PLAYMODE_MAZE_BGM};
  if (screen.uIBGMType != UIBGMType::DonotChangeBGM)
    AudioManager::PlayUIBgm(kMusic[static_cast<int>(screen.uIBGMType)]);
}

Panel::QuestUIData::TaskMode TaskModeOf(const TypeCsvAchievement& quest) {
  using enum Panel::QuestUIData::TaskMode;
  switch (quest.quest_type) {
    case GlobalConstant::QUEST_TYPE_GUIDE:
      return GuideTask;
    case GlobalConstant::QUEST_TYPE_ACTIVITY:
    case GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY:
      return ActivityTask;
    default:
      return DefaultTask;
  }
}

}  // namespace

UISceneManager::UISceneManager()
    : needTransitionSceneList{EXPEDITION,
                              LEVEL_SCENE,
                              LOTTERY_SCENE,
                              HERO_LIST_SCENE,
                              SHOP_SCENE,
                              MAIN_SCENE_NEW,
                              PACKAGE_SCENE,
                              SERVANT_PREVIEW_SCENE,
                              SERVANT_DEVELOP_SCENE,
                              GUILD_SCENE,
                              SETTING_SCENE,
                              MAIN_CHARACTOR_SCENE,
                              ACTIVITY_SCENE},
      dic_(UIScene::MakeAll()) {}

UISceneManager::~UISceneManager() = default;

// Going on

void UISceneManager::Goto(UISceneStatePtr currentState, UISceneStatePtr nextState) {
  UnloadTemporaryAssets();
  if (!nextState) return UtilLog::LogError("next UISceneState is null");
  // A second tap during the closing animation finds the screen that the first one has pushed.
  const bool isRemembered = currentState && IsOnTop(currentState->SceneID);
  if (isRemembered && nextUISceneState_)
    return UtilLog::Log("same uiscene, ignore :{}", static_cast<int>(currentState->SceneID));
  if (!CanOpen(nextState->SceneID)) return;
  if (GetUIScene(nextState->SceneID)->uIShowType == UIShowType::PopUp) return ShowPopUp(nextState);
  if (currentState && !isRemembered) Remember(currentState, *nextState);
  TryGotoWithMask(nextState);
}

void UISceneManager::GotoBackLua(UISceneStatePtr currentState, UISceneStatePtr nextState, std::string sLua) {
  backLua = std::move(sLua);
  Goto(std::move(currentState), std::move(nextState));
}

bool UISceneManager::CanOpen(UISceneID id) {
  Ref<UIScene> screen = GetUIScene(id);
  if (!screen) {
    UtilLog::LogError("GotoActionDic not contain {}", static_cast<int>(id));
    return false;
  }
  screen->PreLoad();
  return screen->IsPreloaded();
}

void UISceneManager::Remember(const UISceneStatePtr& currentState, const UISceneState& nextState) {
  const UISceneID from = currentState->SceneID;
  const UISceneID to = nextState.SceneID;
  if (IsConflictScene(from) && IsConflictScene(to)) {
    if (AsksToBeStacked(nextState))
      uiSceneStacks_.push_back(currentState);
    else if (IsOnTop(to))
      uiSceneStacks_.pop_back();  // The player has come round to it, and back leads on from there.
    return;
  }
  Ref<UIScene> screen = GetUIScene(from);
  if (!screen || screen->uIWindowNavigationMode != UIWindowNavigationMode::NormalNavigation) return;
  const bool isReturn = from == SERVANT_WEAPON_DEV_SCENE && to == SERVANT_DEVELOP_SCENE && IsOnTop(to);
  if (isReturn)
    uiSceneStacks_.pop_back();
  else
    uiSceneStacks_.push_back(currentState);
}

void UISceneManager::TryGotoWithMask(UISceneStatePtr nextState) {
  if (!nextState || !CanOpen(nextState->SceneID)) return;
  const UISceneID id = nextState->SceneID;
  const bool isSlow = !GetUIScene(id)->GetIsInited() && std::ranges::count(needTransitionSceneList, id) > 0;
  Ref<MainSceneGlobalMask> mask = MainSceneGlobalMask::current;
  if (!isSlow || !currentUISceneState_ || !mask) {
    GotoDirect(nextState);
    return;
  }
  nextUISceneState_ = nextState;
  MngrAntMethod::instance()->SetRun(false);
  mask->Owner()->SetActive(true);
  mask->StartRoutine(mask->TryMaskScene(nextState));
}

void UISceneManager::GotoDirect(UISceneStatePtr myState) {
  nextUISceneState_ = nullptr;
  if (!myState || !CanOpen(myState->SceneID)) return;
  if (myState->SceneID != SHOP_SCENE && CheckSceneIsShow(myState->SceneID)) return;
  nextUISceneState_ = myState;
  const float delay = HideALL(kAllScreens);
  if (delay == 0 || !GlobalObjects::MainUIRoot)
    GoAction(myState);
  else
    GlobalObjects::MainUIRoot.As<engine::Component>()->StartRoutine(SwitchAfter(delay, myState));
}

engine::Routine UISceneManager::SwitchAfter(float delay, UISceneStatePtr state) {
  co_await engine::Seconds(delay);
  if (nextUISceneState_ == state) GoAction(state);  // else a later switch has taken its place
}

void UISceneManager::GoAction(const UISceneStatePtr& state) {
  const UISceneStatePtr before = std::exchange(currentUISceneState_, state);
  Ref<UIScene> screen = GetUIScene(state->SceneID);
  Show(MONEY_PANEL, std::make_shared<Panel::MoneyUIData>(screen));  // the resource bar lays itself out for the screen
  PlayBGM(*screen);
  const bool isOpen = screen->Show(state->SceneArgs);
  if (nextUISceneState_ != state) return;  // it has led on at once
  nextUISceneState_ = nullptr;
  if (!isOpen) return GiveWay(before);
  failed_.clear();
  if (TakesErrands(state->SceneID)) currentUISceneState_ = StateOf(state->SceneID);
}

// To the screen before the one that has failed, or else to the main screen, but never to one that has failed as well.
void UISceneManager::GiveWay(const UISceneStatePtr& before) {
  failed_.push_back(currentUISceneState_->SceneID);
  currentUISceneState_ = before;
  for (const UISceneStatePtr& refuge : {before, StateOf(MAIN_SCENE_NEW)}) {
    if (!refuge || std::ranges::count(failed_, refuge->SceneID) > 0) continue;
    if (IsOnTop(refuge->SceneID)) uiSceneStacks_.pop_back();
    return GotoDirect(refuge);
  }
  engine::Log::Error("no screen of the lobby opens");
}

void UISceneManager::GoToInQuestPanel(int64_t id) {
  constexpr int kToMainScreen = 100;
  constexpr int kToChapterMap = 101;
  constexpr int kToServants = 202;
  const TypeCsvAchievement* quest = GameTables().GetAchievement(id);
  if (!quest) return engine::Log::Error("the table Achievement has no row {}", id);
  const UISceneStatePtr tasks = StateOf(TASK_SCENE, std::make_shared<Panel::QuestUIData>(TaskModeOf(*quest)));
  if (quest->jump_type == kToMainScreen) GoBackMainScene();
  if (quest->jump_type == kToChapterMap)
    Goto(tasks, StateOf(LEVEL_SCENE, std::make_shared<Panel::UIDataBase>(quest->jump_arg1)));
  if (quest->jump_type == kToServants) {
    auto list = std::make_shared<Panel::ServantListUIData>();
    list->isFromQuest = true;
    Goto(tasks, StateOf(HERO_LIST_SCENE, list));
  }
}

void UISceneManager::PackageGoto(int _type) {
  constexpr int kDailyGamePage = 1;
  constexpr int kDailyGameLevel = 10;
  if (_type != kDailyGamePage) return UtilLog::LogError("item.csv got_page is error:{}", _type);
  if (CurrentPlayer().Level() < kDailyGameLevel)
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::DAILY_1_UNLOCK_TIPS);
  DailyType = Daily::Game;
  Goto(StateOf(PACKAGE_SCENE), StateOf(TRIAL_SCENE));
}

// Going back

void UISceneManager::BackPreScene() {
  if (uiSceneStacks_.empty()) {
    UtilLog::LogError("uiSceneStacks.Count == 0 应该是点多了多后退了几步");
    return OpenMainScreen();
  }
  UnloadTemporaryAssets();
  TryGotoWithMask(TakeTop());
}

void UISceneManager::GoBackMainScene() {
  UnloadTemporaryAssets();
  UIWindowsManager::GetInstance().CloseAllAndGoBackMain();
  uiSceneStacks_.clear();
  OpenMainScreen();
}

void UISceneManager::OpenMainScreen() {
  HideALL(kAllScreens);
  Goto(nullptr, StateOf(MAIN_SCENE_NEW));
  backLua.clear();
}

void UISceneManager::BackFromBattleToLevel() {
  if (Playmode::IPlayMode* mode = Playmode::CurrentBattle::CurrentMode(); mode && !mode->GetBattleResult().isDirty) {
    Data::NetIO::ProtocolConstant::Instance().NotFinishBattleReturnMainUI = true;
    UtilLog::Log("战斗中未处理结果 GenerateUserInfoSimpleWhenQuit ");
    mode->GenerateUserInfoSimpleWhenQuit();
  }
  UtilLog::Log("从战斗返回 uiSceneStacks len={}", uiSceneStacks_.size());
  const UISceneStatePtr state = uiSceneStacks_.empty() ? StateOf(MAIN_SCENE_NEW) : TakeTop();
  if (!GetUIScene(state->SceneID)) UtilLog::LogError("not found :{}", static_cast<int>(state->SceneID));
  GotoDirect(CanOpen(state->SceneID) ? state : StateOf(MAIN_SCENE_NEW));  // the lobby must not stay empty
}

UISceneStatePtr UISceneManager::TakeTop() {
  UISceneStatePtr top = std::move(uiSceneStacks_.back());
  uiSceneStacks_.pop_back();
  return top;
}

void UISceneManager::PushUiSceneStacks(UISceneStatePtr currentState) {
  if (currentState) uiSceneStacks_.push_back(std::move(currentState));
}

void UISceneManager::PopUiSceneStacks() {
  if (uiSceneStacks_.empty()) return;
  const UISceneStatePtr top = TakeTop();
  UtilLog::Log(static_cast<int>(top->SceneID));
}

// Single screens

void UISceneManager::ShowPopUp(UISceneStatePtr myState) {
  if (myState) Show(myState->SceneID, myState->SceneArgs);
}

void UISceneManager::Show(UISceneID ID, Panel::UIDataPtr uIDataBase) {
  if (Ref<UIScene> screen = GetUIScene(ID)) screen->Show(std::move(uIDataBase));
}

void UISceneManager::Hide(UISceneID id) {
  if (Ref<UIScene> screen = GetUIScene(id)) screen->Hide();
}

float UISceneManager::HideALL(int current) {
  float longest = 0;
  for (const auto& screen : dic_) {
    if (static_cast<int>(screen->uISceneID) != current) longest = std::max(longest, screen->Hide());
  }
  return longest;
}

Ref<UIScene> UISceneManager::GetUIScene(UISceneID ID) const {
  auto found = std::ranges::find(dic_, ID, &UIScene::uISceneID);
  return found == dic_.end() ? nullptr : found->get();
}

bool UISceneManager::CheckSceneIsShow(UISceneID id) const {
  Ref<UIScene> screen = GetUIScene(id);
  return screen && screen->IsShow();
}

UISceneStatePtr UISceneManager::GetCurrentUISceneState() const {
  return currentUISceneState_ ? currentUISceneState_ : StateOf(MAIN_SCENE_NEW);
}

void UISceneManager::AddCommonScenePanel(int name, Ref<Panel::CommonScenePanel> panel) {
  if (!commonSceneDic_[name]) commonSceneDic_[name] = panel;
}

Ref<Panel::CommonScenePanel> UISceneManager::getCommonScene(int name) const {
  auto found = commonSceneDic_.find(name);
  return found == commonSceneDic_.end() ? nullptr : found->second;
}

// Life

void UISceneManager::DelayGoToMain() { MngrAntMethod::instance()->StartRoutine(WarmUp()); }

engine::Routine UISceneManager::WarmUp() {
  constexpr float kPause = 0.1f;
  static constexpr UISceneID kLarge[] = {GET_SERVANT_ANIMATE_SCENE, GET_WEAPON_ANIMATE_SCENE, LEVEL_SCENE,
                                         HERO_LIST_SCENE, EXPEDITION};
  co_await engine::Seconds(kPause);
  // The mail, which asks for this, can be read on any screen.
  if (GetCurrentUISceneState()->SceneID == MAIN_SCENE_NEW) AudioManager::PlayUIBgm(AudioManager::RES_ID_MAIN_UI_BGM);
  for (UISceneID id : kLarge) {
    co_await engine::Seconds(kPause);
    const std::string path = UISceneGlobalConstant::UIPrefabPath + UISceneGlobalConstant::UIScenePrefabPath(id);
    GLoader::loadAssetBundle(AssetsManager::GetRealAssetBundleName(path).first);
    while (engine::Bundle::LoadNextPart(path)) co_await engine::NextFrame();
    GetUIScene(id)->PreLoad();
  }
}

void UISceneManager::Dispose() {
  nextUISceneState_ = nullptr;
  commonSceneDic_.clear();
  for (const auto& screen : dic_) screen->Reset();
}

void UISceneManager::DisposeAll() {
  Dispose();
  uiSceneStacks_.clear();
  currentUISceneState_ = nullptr;
}

void UISceneManager::Describe(engine::TypeInfo<UISceneManager>& type) {
  using Self = UISceneManager;
  type.Static("getInstance", +[] { return Ref<Self>(&getInstance()); });
  METHODS(Goto, GotoBackLua, TryGotoWithMask, GotoDirect, GoToInQuestPanel, PackageGoto, BackPreScene, GoBackMainScene,
          BackFromBattle, BackFromBattleToLevel, ShowPopUp, Show, Hide, HideALL, OpenPhone, ClosePhone, ShowPhone,
          GetUIScene, CheckSceneIsShow, GetCurrentUISceneState, GetUiSceneStacksCount, PushUiSceneStacks,
          PopUiSceneStacks, DelayGoToMain, AddCommonScenePanel, getCommonScene, Dispose, DisposeAll);
  FIELDS(SceneBeforeDetail);
  // Scripts know these by the class.
  type.Property("DailyType", +[]() -> Daily& { return getInstance().DailyType; }, nullptr);
  type.Property("backLua", +[]() -> std::string& { return getInstance().backLua; }, nullptr);
  type.Property(
      "needTransitionSceneList", +[]() -> std::vector<UISceneID>& { return getInstance().needTransitionSceneList; },
      nullptr);
}

}  // namespace Tolvane::Mirel::View::UIFrame
