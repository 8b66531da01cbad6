// From the fight button to the moment the level stands and the loading screen closes.
#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/BattlePreloadingData.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SharedObjectPool.h"
#include "battle/requests/CombatRequests.h"
#include "battle/units/EntityPool.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "config/TypeCsvInstance.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GameApp.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/audio/AudioMixer.h"
#include "engine/paths/Paths.h"
#include "engine/render/Graphics.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetMsgSeq.h"
#include "net/ProtocolManager.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/layers/LessonStage.h"
#include "ui/items/QueuedRewards.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Data::NetIO;
using Core::Manager::Audio::AudioManager;
using engine::Routine;
using engine::SceneMode;
using Framework::Event::EventEngine;
using Ratio = BattlePreloadingData::Ratio;

constexpr int kBreathFrames = 4;     // between heavy steps, so that the loading bar moves
constexpr int kPatienceFrames = 90;  // for what a scene should have brought
constexpr int kSettlingFrames = 2;   // in which hero and camera take their places behind the loading screen

// A servant with a full bar rises with the player, and its weapons may rise with it.
struct Growth {
  std::shared_ptr<Data::Entity::ObservableSingleServant> servant;
  int level = servant->Level(), weaponLevel = servant->WeaponLevel();
  int64_t exp = servant->Exp(), weaponExp = servant->WeaponExp();

  void Restore() const {
    servant->SetLevel(level);
    servant->SetExp(exp);
    servant->SetWeaponLevel(weaponLevel);
    servant->SetWeaponExp(weaponExp);
  }
  bool operator==(const Growth&) const = default;
};

// What an entry charge can change.
struct Purse {
  static Purse OfPlayer() {
    const Data::Entity::ObservablePlayer& player = CurrentPlayer();
    Purse purse{player.Stamina(), player.ActivityStamina(), player.Level(), player.Exp()};
    for (const auto& servant : CurrentUser().GetServantInfo().GetAllUnlockSv()) purse.servants.push_back({servant});
    return purse;
  }

  int stamina, activityStamina, level;
  int64_t exp;
  std::vector<Growth> servants;
};

// What has grown further while the request was under way keeps its growth. Stamina comes back as a difference, since it
// may have grown, too.
void GiveBack(const Purse& before, const Purse& after) {
  Data::Entity::ObservablePlayer& player = CurrentPlayer();
  if (player.Level() == after.level && player.Exp() == after.exp) player.Reach(before.level, before.exp);
  for (size_t i = 0; i < before.servants.size(); ++i) {
    const Growth &own = before.servants[i], &risen = after.servants[i];
    if (own != risen && Growth{risen.servant} == risen) own.Restore();
  }
  player.SetStamina(GMath::Sum(player.Stamina(), int64_t{before.stamina} - after.stamina));
  player.SetActivityStamina(
      GMath::Sum(player.ActivityStamina(), int64_t{before.activityStamina} - after.activityStamina));
}

Routine Frames(int count) {
  while (count-- > 0) co_await engine::NextFrame();
}

// Throws when it does not come: the load-in must not wait for ever.
Routine Expect(bool (*isThere)(), const char* what) {
  for (int waited = 0; !isThere(); ++waited) {
    if (waited == kPatienceFrames) throw std::runtime_error(fmt::format("The battle cannot load without {}", what));
    co_await engine::NextFrame();
  }
}

bool IsLoadingScreenUp() {
  const Ref<PreLoadingComp> screen = PreLoadingComp::GetInstance();
  if (screen && !screen->Enabled()) {
    UtilLog::Log("preloading.enabled is false");
    screen->SetEnabled(true);
  }
  return screen && screen->LateUpdateCount() > 0;
}

bool AreBattleObjectsThere() {
  return HeroEntity::instance && Hierarchy::TempUILayer() && Hierarchy::callskillContainer();
}

// Moves `ratio` from where it stands to `to` while the scene comes in.
Routine LoadScene(std::string name, SceneMode mode, Ratio& ratio, float to) {
  const auto load = Level::Model::IsAssetName(name) ? AssetsManager::LoadSceneAsync(name, mode) : nullptr;
  if (!load) throw std::runtime_error(fmt::format("The battle cannot load without the scene \"{}\"", name));
  const float from = ratio;
  co_await Frames(kBreathFrames);
  while (!load->Done()) {
    ratio = std::lerp(from, to, load->Progress());
    co_await engine::NextFrame();
  }
  ratio = to;
}

// Lets the bar creep on while a task of unknown length runs.
Routine Await(engine::RoutineHandle task, Ratio& ratio) {
  constexpr float kCreepPerFrame = 0.03f;
  while (task) {
    ratio += kCreepPerFrame;
    co_await engine::NextFrame();
  }
  ratio = 1;
}

// What a load-in asks the server for. When it ends early the requests end with it: a reply that came later would change
// the data of the next battle.
struct DataFetch {
  std::vector<IPlayMode::Request> requests;
  std::shared_ptr<NetMsgSeq> sequence = std::make_shared<NetMsgSeq>(true);

  ~DataFetch() {
    if (sequence->IsComplete()) return;
    sequence->Abort();
    for (const IPlayMode::Request& request : requests) {
      if (request->waiting) request->OnFail("the load-in has ended");
    }
  }
};

void DisableLevelEditorLayer() {
  if (Ref<SceneObject> layer = engine::Find("/LevelLayer")) layer->SetActive(false);
}

}  // namespace

// The start

void BasicPlayMode::OnTryStartBegin() {
  SendStart(std::make_shared<StartBattleLogic>(std::to_string(GetInstanceID()), ""));
}

void BasicPlayMode::SendStart(const Request& request) {
  ExpectState({PlayModeState::SelectCard});
  const PlayModeState before = std::exchange(state, PlayModeState::TryStart);
  startTime = GUtilTime::toUtcTimestamp();
  const auto stepBack = [this, before](const std::string&) {
    if (state == PlayModeState::TryStart) state = before;
  };
  SendCharged(request, {this, &BasicPlayMode::OnLoadInBegin}, {this, stepBack});
}

void BasicPlayMode::SendCharged(const Request& request, Function onAccepted,
                                Delegate<void(const std::string&)> onRefused) {
  const Purse before = Purse::OfPlayer();
  ChargeEntryStamina();
  const Purse after = Purse::OfPlayer();
  WhenRefused(request, [=] { GiveBack(before, after); });
  request->OnFailedDelegate += std::move(onRefused);
  if (after.level > before.level) {
    request->OnSuccessfulDelegate +=  // the lobby will show it
        [=] { QueuedRewards::showLevelUp(before.level, after.level, before.stamina, after.stamina); };
  }
  request->OnSuccessfulDelegate += std::move(onAccepted);
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void BasicPlayMode::WhenRefused(const Request& request, Function giveBack) {
  const auto pending = std::make_shared<Function>(std::move(giveBack));
  request->OnFailedDelegate += [pending](const std::string&) { std::exchange(*pending, {})(); };
}

void BasicPlayMode::ChargeEntryStamina() {
  if (!instTableData) return;
  Data::Entity::ObservablePlayer& player = CurrentPlayer();
  const int cost = instTableData->instance_stamina_enter;
  if (modeType == ModeType::activity) {
    const int64_t multiple = Data::Entity::APInfoHelper::GetCurrentApMultyTime(GetInstanceID());
    player.SetActivityStamina(GMath::Sum(player.ActivityStamina(), -cost * multiple));
    return;
  }
  player.SetStamina(GMath::Sum(player.Stamina(), -int64_t{cost}));
  Data::Entity::UserInfoHelper::AddExp(cost);
}

void BasicPlayMode::OnLoadInBegin() {
  engine::Resources::ReclaimUnused();
  ExpectState({PlayModeState::TryStart});
  state = PlayModeState::LoadIn;
  ProtocolConstant::Instance().NotFinishBattleReturnMainUI = false;  // of the battle before
  lobbyMusic_ = AudioManager::GetInstance().GetCurrPlayingBgmID();
  mc.rootMono->StopRunTasks();
  mc.sceneMngr.Dispose();
  CacheSave();
  mc.eData = nullptr;
  mc.dataStore.ClearData();
  BeginRun();

  PausePool::Reset();
  DisableLevelEditorLayer();
  HandleFillServantsData();
  if (LessonStage::current) LessonStage::current->MoveIntoRoot();
  ClearScreenCache();
  SetListenerMuted(true);

  // A lesson may start a battle before the load-out of the last one has closed its screen.
  if (Ref<PreLoadingComp> lastScreen = PreLoadingComp::GetInstance()) lastScreen->Unload();
  PreLoadingComp::LoadScene();
  StartTransit(LoadInProcess());
}

void BasicPlayMode::ClearScreenCache() { engine::Graphics::Instance().ClearColor({0, 0, 0, 1}); }

void BasicPlayMode::SetListenerMuted(bool muted) {
  engine::AudioMixer& mixer = engine::AudioMixer::Instance();
  mixer.SetListenerVolume(muted ? 0 : 1);
  if (!muted) mixer.SetListenerPaused(false);
}

// The load-in task

Routine BasicPlayMode::LoadInProcess() {
  try {
    co_await LoadBattle();
    OpenBattle();
    co_await Frames(kSettlingFrames);
    if (const Ref<PreLoadingComp> screen = PreLoadingComp::GetInstance()) screen->Unload();
  } catch (const std::exception&) {
    UtilLog::LogCaught();
    AbandonLoadIn();
  }
}

Routine BasicPlayMode::LoadBattle() {
  UIWindowsManager::GetInstance().ChangeGameState(UIWindowsManager::GameState::GameStateInBattle);
  UIWindowsManager::GetInstance().ClearActions();
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_BATTLE);
  co_await ShowLoadingBar();

  co_await HandleLoadInNetMsg();
  preloadingData->netMsgRatio = 1;
  if (!mc.CurrentMapInfo()) throw std::runtime_error("The battle cannot load without a usable level file");

  co_await LoadBattleScenes();
  PoolCollection::LasyFullFill();
  HandleLoadHero();
  co_await Expect(&AreBattleObjectsThere, "the hero, the HUD and the stage of the cut-ins");
  BuildField();
  co_await engine::Seconds(0.1f);
  UtilLog::Log("=== HandleLoadInCustomPart over ===:");

  co_await PreloadUnits();
  UtilLog::Log("trigger PreCombatBegin");
  FireGuideMoment(Guide::Event::UIEvtType::PreCombatBegin);
  while (IsLoadingScreenUp() && !PreLoadingComp::GetInstance()->MayClose()) {
    PreLoadingComp::GetInstance()->BindData(preloadingData);
    co_await engine::NextFrame();
  }
}

Routine BasicPlayMode::ShowLoadingBar() {
  preloadingData = std::make_shared<BattlePreloadingData>();
  co_await Frames(kBreathFrames);
  co_await Expect(&IsLoadingScreenUp, "the loading screen");
  PreLoadingComp::GetInstance()->BindData(preloadingData);
  PreLoadingComp::GetInstance()->closesItself = false;  // the battle opens behind it first
}

// A refused request ends the load-in. A lost one can be sent again, and a session that has ended restarts the game,
// which disposes of the mode and this task.
Routine BasicPlayMode::HandleLoadInNetMsg() {
  const DataFetch fetch{.requests = BuildInitialNetMsgList()};
  NetMsgSeq& sequence = *fetch.sequence;
  sequence.SetDefaultMode(NetworkAlertUI::ExceptionMode::backGroundNoWarning);
  sequence.OnAnyMsgTimeOut = &NetworkAlertUI::ShowRetryOnTimeOut;
  sequence.OnAnyMsgError = &NetworkAlertUI::ShowRestartOnError;
  sequence.OnAnyMsgFailed = {&sequence, [&sequence](const std::string&) { sequence.Abort(); }};
  if (!ConstTable::Instance().isCreated) sequence.AddOneStep(std::make_shared<Combat::GetConstTableLogic>());
  sequence.AddOneStep(fetch.requests);
  sequence.StartSendMsg();
  while (!sequence.IsComplete()) {
    if (sequence.IsAborted()) throw std::runtime_error("The battle cannot load without its data");
    preloadingData->netMsgRatio = sequence.GetFinishedStepPercent();
    co_await engine::NextFrame();
  }
}

std::vector<IPlayMode::Request> BasicPlayMode::BuildInitialNetMsgList() {
  const int64_t level = GetInstanceID();
  Request role;
  if (IsSelectCardRestricted()) {
    role = std::make_shared<Combat::GetRestrictedRoleInfoLogic>(level, GetRestrictID(), selectedSvCardIDArr,
                                                                selectedSvWeaponIDArr);
  } else {
    role = std::make_shared<Combat::GetRoleInfoLogic>(level, selectedSvCardIDArr, selectedSvWeaponIDArr);
  }
  const std::string levelText = std::to_string(level);
  return {role, std::make_shared<Combat::GetMobInfoLogic>(levelText), std::make_shared<GetMobJsonLogic>(levelText)};
}

void BasicPlayMode::ParseInstanceSettingData(const std::string& jsonStr) {
  mc.eData = Level::Model::InstanceSettingData::Parse(jsonStr);
  if (mc.CurrentMapInfo()) return;
  UtilLog::LogError("eData 解析错误，json没有被正确的解析 或格式有误");
  UtilLog::Log("{}", jsonStr);
}

// The bus is cleared first, so that what the new scenes subscribe stays subscribed.
Routine BasicPlayMode::LoadBattleScenes() {
  const std::string levelScene = mc.CurrentMapInfo()->sceneName;
  Ratio& ratio = preloadingData->levelResRatio;
  mc.evtEngine.ClearAllListener();
  UtilLog::Log("=== 加载场景begin ===:{}", levelScene);
  UtilLog::Log("=== 加载场景begin === 等待 1");
  co_await LoadScene(levelScene, SceneMode::Single, ratio, 0.5f);
  UtilLog::Log("=== 加载场景begin === 等待 2");
  co_await LoadScene("BattleUIAddictive", SceneMode::Additive, ratio, 0.75f);
  UtilLog::Log("=== 加载场景begin === 等待 3");
  co_await LoadScene("BattleCommonAddictive", SceneMode::Additive, ratio, 1);
  UtilLog::Log("=== 加载场景over ===:");
}

void BasicPlayMode::HandleLoadHero() { HeroEntity::CreateBodyByFightFashion(""); }

void BasicPlayMode::BuildField() {
  mc.uiMngr.SetCanRecvPlayerTouch(false);
  if (LessonStage::current) LessonStage::current->MoveIntoBattleUICamera();
  UtilLog::Log("=== X.1 begin ===:");
  GameApp::Reset();
  PausePool::ResumeButton();
  PausePool::ResumeSkill();
  mc.entityPool.RemoveAllEntities();
  ClearRootNode();
  AddListener();
  mc.fieldMngr.AddListener();
  HandleLoadInCustomPart();

  // The first search builds the walkable ground, which takes too long for a step of the fight.
  const Vec3 entry(GetHeroEntryPR(0, 0));
  engine::Paths::Request(entry, entry, {});
}

void BasicPlayMode::ClearRootNode() {
  mc.fieldMngr.Clear();
  while (mc.rootNode->ChildCount() > 0) engine::Destroy(mc.rootNode->Child(mc.rootNode->ChildCount() - 1));
}

void BasicPlayMode::AddListener() {
  using namespace Level::Event;
  EventEngine::NewListener<PlayerEnterInitialAreaEvent>({this, &BasicPlayMode::OnPlayerEnterInitialArea});
  EventEngine::NewListener<UnitPerishedEvent>({this, &BasicPlayMode::OnUnitPerished});
  EventEngine::NewListener<QuestAccomplishedEvent>({this, &BasicPlayMode::OnCombatWin});
  EventEngine::NewListener<QuestFailedEvent>({this, &BasicPlayMode::OnCombatLose});
}

void BasicPlayMode::HandleLoadInCustomPart() {
  mc.questMngr.OnLoadIn(*mc.eData);
  mc.mapMngr.OnLoadIn();
  mc.fieldMngr.OnLoadIn(mc.eData, mc.rootNode, GetSavedLevel() != nullptr);
  mc.uiMngr.OnLoadIn(mc.CurrentMapInfo()->isForceGuideMap);
  SharedObjectPool::GetInstance().ClearAll();
  if (!HeroEntity::instance) return UtilLog::LogError("这时 主角怎么也该初始化完成了吧");
  HeroEntity::instance->OnLoadIn();
}

// Each stage is a task of its own: one that fails is logged, and the battle goes on without what it lacks.
Routine BasicPlayMode::PreloadUnits() {
  Level::BattlePlayerSettingManager& team = mc.playerSettingMngr;
  team.isLoadServantFinish = false;
  team.isLoadWeaponsFinished = false;
  mc.monsterMngr.isResetEnemysFinished = false;
  mc.dataStore.SpeedUp();

  co_await Await(StartRunTask(team.LoadUIAtlas()), preloadingData->atlasResRatio);
  UtilLog::Log("=== atlas load over ===");
  co_await Await(StartRunTask(team.LoadServants2(preloadingData)), preloadingData->playerSvResRatio);
  UtilLog::Log("=== Servant load over ===");
  co_await Await(StartRunTask(team.LoadWeapons2(preloadingData)), preloadingData->playerResRatio);
  UtilLog::Log("=== Wp load over ===");

  mc.monsterMngr.ResetAITree(mc.eData->EnemyLayer, mc.eData->NPCLayer);
  const engine::RoutineHandle monsters = StartRunTask(mc.monsterMngr.ResetEnemysPrefabSetting2(mc.eData));
  co_await engine::Until([&] { return !monsters; });
  preloadingData->mobResRatio = 1;
  UtilLog::Log("=== Mob load over ===");
}

// The hero takes his place at once, so that the field is in the picture even if a story comes before the fight.
void BasicPlayMode::OpenBattle() {
  if (const Ref<HeroEntity> hero = HeroEntity::instance) hero->ShowAtBirthPoint(0, 0);
  OnPreCombatBegin();
  SetListenerMuted(false);
  ApplyLevelCamera();
}

void BasicPlayMode::ApplyLevelCamera() const {
  if (const Level::Model::MapInfo* map = mc.CurrentMapInfo())
    CameraControllMapChange::CreateByID(map->levelInitialCameraRotation);
}

void BasicPlayMode::AbandonLoadIn() {
  state = PlayModeState::PostCombatLose;
  noticeTag_ = "BattleLevelUnusable";
  if (Ref<PreLoadingComp> screen = PreLoadingComp::GetInstance()) screen->Unload();
  OnLoadOutBegin();
}

}  // namespace Tolvane::Mirel::Playmode
