#include "battle/units/hero/HeroEntity.h"

#include <ranges>

#include "battle/buffs/BuffSourcePropDTO.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/fx/EffectMaster.h"
#include "battle/fx/GLineTarget.h"
#include "battle/fx/MeshYYManager.h"
#include "battle/fx/MngrSharder.h"
#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/NextZoneArrow.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/packs/PackCombiner.h"
#include "battle/skills/triggers/TriggerManager.h"
#include "battle/units/DebugBattleCacheData.h"
#include "battle/units/EnergyRegenEvents.h"
#include "battle/units/EntityPool.h"
#include "battle/units/ParamsInitializer.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/ListenOnce.h"
#include "battle/units/input/InputReciver.h"
#include "battle/units/input/ManagerAutoCombat.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using Framework::Event::EventEngine;
using namespace Mirel::Level::Event;

constexpr float kHealthBarDelay = 1;
constexpr float kWinPoseRetry = 0.2f;

}  // namespace

Ref<HeroEntity> HeroEntity::instance;

HeroEntity::HeroEntity() : heroVO(std::make_shared<HeroVO>()) {}

HeroEntity::~HeroEntity() = default;

// --- Life

void HeroEntity::Awake() {
  Entity::Awake();
  ParamsInitializer::InitHeroMoverParmas(*actMngr);  // before a weapon sets its own dash distance
  EntityPool::GetInstance().AddEntity(this);
  instance = this;
  if (!isOfflineTest) heroVO = BattleDataStore::GetInstance().GetHeroVO();
  isEnableAutoMixedAIProxy_ = !DebugBattleCacheData::Instance().isDisableMixedAIProxy;
  prefabName = "play_101";
  EventEngine::NewListener<UnitPerishedEvent>({this, &HeroEntity::OnPersished});
}

void HeroEntity::BindActionMngr() { HeroActionMngr::BindHero(Owner()->GetOrAdd<HeroActionMngr>(), this); }

void HeroEntity::InitDelegates() {
  Entity::InitDelegates();
  weaponDelegate += {this, &HeroEntity::RunDelegate};
}

void HeroEntity::Start() {
  canSkipSpawn = true;
  Entity::Start();
  ConnectToTouches();
  if (!isOfflineTest) {
    if (!isSpawnEnd()) AddHeroSpawnBuffs();  // else it has entered its first area already, and has them
    const auto showBar = [this] { Mirel::Level::Battle2DUIManager::GetInstance().ShowHeroBar(this); };
    GUtilListener::calledTime({this, showBar}, kHealthBarDelay);
  }
  Owner()->GetOrAdd<ManagerAutoCombat>();
  GLineTarget::Show();
}

void HeroEntity::ConnectToTouches() {
  const Ref<InputReciverMkII> input = InputReciverMkII::instance;
  if (!input) return UtilLog::LogError("IR 应该早就初始化了吧");
  input->hero = this;
  if (!isOfflineTest) return;
  input->ResetRect();
  ExecStandStill();
}

void HeroEntity::Update() {
  if (Entity::forUnitTest() || stateMngr.IsPaused()) return;
  Entity::Update();
  GetBuildPowerAndSharp().OnUpdate();
  energyRegenState.Update();
  UpdateExecJumpPoint();
}

bool HeroEntity::ExecDeath() {
  if (!Entity::ExecDeath()) return false;
  EventEngine::FireEvent(UnitPerishedEvent(this));
  return true;
}

// --- Loading in and restarting

void HeroEntity::Reset() {
  currWpServantCardID = NO_WEAPON;
  effectMaster->ClearAll();
  ExecBreakSkill();
  BuffUtil::RemoveAllBuffs(*this);
  packCombiner->Clear();
  factorArr = {};
  SkillTPLManager::GetInstance().ClearCoolDowns();

  // Nothing that was still to happen in the last run may happen in this one.
  StopRoutines();
  loadBulidNext_.reset();
  execJumpPointData_.reset();
  sharpLocks_.clear();

  ListenOnce<GlobalDeadEvent>({this, &HeroEntity::RunDelegate});
  ListenOnce<GlobalSpawnEvent>({this, &HeroEntity::RunDelegate});
  ListenOnce<GlobalDeadEndEvent>({this, &HeroEntity::RunDelegate});
  if (NextZoneArrow::current) NextZoneArrow::current->Owner()->SetActive(false);
}

// A fight of the last run has left the search window open, and the first foes may come at once.
void HeroEntity::OnRestart() {
  Reset();
  ClearTarget();
  SetEnableAIProxy(false);
}

void HeroEntity::ShowAtBirthPoint(int areaIdx, int zoneIdx) {
  if (ZoneHint) ZoneHint->SetActive(true);
  if (const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode())
    ResetToPos(mode->GetHeroEntryPR(areaIdx, zoneIdx));
  if (const auto camera = CameraControlSuper::instance()) camera->reset();
}

void HeroEntity::ResetToPos(engine::Vec4 positionAndYaw) {
  actMngr->ResetTargetdir();
  Owner()->SetLocalPosition(Vec3(positionAndYaw));
  Owner()->SetLocalEulerAngles({0, positionAndYaw.w, 0});
  ExecStandStill();
}

void HeroEntity::Init_OnEnterInitalArea() {
  const int64_t startingServant = StartingServant();
  ResetDefaultState4Player();
  heroVO->property = BattleDataStore::GetInstance().heroProperty.Clone();
  currWpServantCardID = NO_WEAPON;  // the fresh attributes hold no weapon's attack
  CallSpawn();
  CallSpawnEnd();
  AddHeroSpawnBuffs();
  GetBuildPowerAndSharp().ChangeWeapon(startingServant);

  ListenOnce<PlayerEnterZoneEvent>({this, &HeroEntity::SendBattleAreaEnterEvent});
  ListenOnce<MonsterInZoneClearEvent>({this, &HeroEntity::SendBattleAreaOutEvent});
  if (const Ref<NextZoneArrow> arrow = NextZoneArrow::current) {
    arrow->Owner()->SetActive(true);
    arrow->AddListener();
  }
  LogInfo();
}

int64_t HeroEntity::StartingServant() const {
  if (svCardID != NO_WEAPON) return svCardID;
  if (currWpServantCardID != NO_WEAPON) return currWpServantCardID;
  const auto& servants = BattleDataStore::GetInstance().GetServatns();
  return servants.empty() ? NO_WEAPON : servants.begin()->first;
}

void HeroEntity::ResetDefaultState4Player() {
  stateMngr.ResetDefaultState4Player();
  actMngr->ResetDefaultState4Player();
  ClearActiveSkill();
  BuffUtil::RemoveAllBuffs(*this);
  controllerStack.clear();  // the scripts of buffs and casts that go silently take nothing back
  SetCanNotDieFlag(false);
  energyRegenState.Reset();
  energyRegenState.AddListener();
  GetBuildPowerAndSharp().ResetPowerAndSharp();
  ClearTarget();

  isGhost = false;
  MeshYYManager::GetInstance().RemoveYY(Owner());
  MeshYYManager::GetInstance().AddYY(Owner());
  MngrSharder::resetData(Owner());
  ResetCapsuleCollider();
  if (collider()) collider()->SetEnabled(true);
}

void HeroEntity::InitTriggers() {
  if (isOfflineTest) return;
  Entity::InitTriggers();
  for (const auto& trigger : std::views::reverse(heroVO->triggers)) triggerManager->AddTrigger(*trigger);
}

void HeroEntity::AddHeroSpawnBuffs() {
  for (size_t i = 0; i < heroVO->spawnBuffs.size(); ++i) {
    const auto source = BuffSourcePropDTO::CreateBuffSourceWrapper(heroVO->property.Clone(), GetLevel(), camp());
    BuffUtil::AddBuffWithAttached(heroVO->spawnBuffs[i], this, this, source, heroVO->spawnBuffsLayer[i]);
  }
}

void HeroEntity::LogInfo() const {
  const PropertiesVO& p = heroVO->property;
  const auto total = [](const PropertyValue& base, const PropertyValue& percent, const PropertyValue& flat) {
    return base.GetValue() * (percent.GetValue() + 1 + flat.GetValue());
  };
  UtilLog::Log(
      "Info>>>\n 物理攻击力：{}\n 魔法攻击力：{}\n 物理防御力：{}\n 魔法防御力：{}"
      "\n 物理暴击倍率：{}\n 魔法暴击倍率：{}\n 能量1：{}",
      total(p.BPATK, p.APAP, p.APAV), total(p.BMATK, p.AMAP, p.AMAV), total(p.BPDEF, p.DPDP, p.DPDV),
      total(p.BMDEF, p.DMDP, p.DMDV), p.BPCM.GetValue(), p.BMCM.GetValue(), p.ERKTM.GetValue());
}

// --- Its record

PropertiesVO* HeroEntity::GetProperty() { return &heroVO->property; }

int HeroEntity::GetLevel() const { return heroVO->level; }

float HeroEntity::GetMaxHP() const { return heroVO->property.BHP.GetValue(); }

void HeroEntity::SetCurrHP(float targetHP) {
  if (!instance) return UtilLog::LogError("赋值时机错误");
  heroVO->property.HP = targetHP;
}

std::vector<int64_t> HeroEntity::GetSummonBuffIdList() const { return heroVO->summonBuffs; }

std::vector<int> HeroEntity::GetSummonBuffLayerList() const { return heroVO->summonBuffsLayer; }

BuildPowerAndSharp& HeroEntity::GetBuildPowerAndSharp() {
  if (!powerAndSharp_) powerAndSharp_ = std::make_unique<BuildPowerAndSharp>(*this);
  return *powerAndSharp_;
}

// --- Events

// A death elsewhere must break off neither a cast nor a run. After its own kill, the search window finds the next
// enemy.
void HeroEntity::OnPersished(const UnitPerishedEvent&) {
  if (isFree() && !MustCacheCommands() && !InputReciverMkII::IsPlayerSliding()) SearchAndStartAttack();
}

void HeroEntity::SendBattleStateEnterEvent() {
  if (energyRegenState.currState() == EnergyRegenStateMachine::Mode::Actived) return;
  EventEngine::FireEvent(Mirel::Battle::Event::EnergyRegenActiveEvent());
  battleStateDelegate(BattleStateEvent(BattleStateEvent::TYPE_ENTER));
  anegyDelegate(AnegyStateEvent(AnegyStateEvent::TYPE_ENTER));
}

void HeroEntity::SendBattleAreaEnterEvent(const PlayerEnterZoneEvent&) {
  battleAreaDelegate(BattleAreaEvent(BattleAreaEvent::TYPE_ENTER));
}

void HeroEntity::SendBattleAreaOutEvent(const MonsterInZoneClearEvent&) {
  battleAreaDelegate(BattleAreaEvent(BattleAreaEvent::TYPE_EXIST));
}

void HeroEntity::SendChangeWeaponEvent(int64_t weaponID, int type) { weaponDelegate(WeaponEvent(weaponID, type)); }

void HeroEntity::CallAttackedCV() { ReleaseCommonSpell(ConstTable::kHeroBeaten); }

void HeroEntity::RunOnHitCallback(const DamageEvent&) {
  battleStateDelegate(BattleStateEvent(BattleStateEvent::TYPE_ENTER));
  ReleaseCommonSpell(ConstTable::kHeroDamaged);
}

// --- The battle's end

bool HeroEntity::CanShowPose() const { return !stateMngr.IsInIgnoreOtherAction() && !stateMngr.IsInOOC(); }

void HeroEntity::AdvExecShowWinPose() { StartRoutine(ShowWinPoseWhenFree()); }

engine::Routine HeroEntity::ShowWinPoseWhenFree() {
  while (!CanShowPose()) co_await engine::Seconds(kWinPoseRetry);
  StopAllAndEnter(CLState::QuestWin_Player);
  actMngr->standOGAct.QuestWin();
}

void HeroEntity::AdvExecShowFailedPose() {
  if (!CanShowPose()) return;
  StopAllAndEnter(CLState::QuestFailed_Player);
  actMngr->standOGAct.QuestFailed();
}

void HeroEntity::StopAllAndEnter(CLState next) {
  execAITreeBreak(false);
  ExecBreakSkill();
  SwitchLogicState(next);
  ClearTarget();
  ClearPreCMD();
}

void HeroEntity::Describe(engine::TypeInfo<HeroEntity>& type) {
  FIELDS(isOfflineTest);
  OPTIONALS(ZoneHint);
}

}  // namespace Tolvane
