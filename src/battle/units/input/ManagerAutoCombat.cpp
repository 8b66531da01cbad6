#include "battle/units/input/ManagerAutoCombat.h"

#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/units/MngrData.h"
#include "battle/units/StepOrder.h"
#include "battle/units/ai/AITreePool.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/hero/ListenOnce.h"
#include "core/PausePool.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

using namespace Mirel::Level;
using AutoCombat = MngrData::AutoCombat;

constexpr int kStepsBetweenSearches = 30;
constexpr int kBluntSharpness = 2;
constexpr float kUsableSharpness = 20;
constexpr float kSecondsBetweenSkills = 2;
constexpr int64_t kManualOnlyServant = 10010701;
constexpr float kSecondsBetweenPaths = 1;
constexpr float kWalkSeconds = 10;  // after which a unit gives up a move to a point

AutoCombat Mode() { return MngrData::instance().AutoCombatMode(); }

const auto& Team() { return BattlePlayerSettingManager::GetInstance().GetCurrSvInfoList(); }

}  // namespace

void ManagerAutoCombat::Start() {
  instance_ = this;
  Reset();
}

void ManagerAutoCombat::Reset() {
  zoneIdx = 0;
  path_ = nullptr;
  isCombatOver_ = false;
  if (HeroEntity::instance) HeroEntity::instance->execAITreeBreak(false);
  ListenOnce<Event::PlayerEnterZoneEvent>({this, &ManagerAutoCombat::OnPlayerEnterZone});
  ListenOnce<Event::QuestAccomplishedEvent>({this, &ManagerAutoCombat::OnCombatOver});
  ListenOnce<Event::QuestFailedEvent>({this, &ManagerAutoCombat::OnCombatOver});
}

void ManagerAutoCombat::Update() {
  if (Mode() == AutoCombat::None) {
    if (path_) StopWalking();  // or the walk would go on against the stick
    return;
  }
  if (MustWait()) return;
  autoCombatSkillCD_ = std::max(-1.0f, autoCombatSkillCD_ - engine::Time::Delta());

  const Ref<ZoneState> zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  const bool wasInBattle = std::exchange(autoCombatIsInBattle_, zone && zone->IsInBattler());
  if (!autoCombatIsInBattle_) return eventAutoMove(*HeroEntity::instance);
  if (!wasInBattle) StopWalking();
  eventAutoCombat(*HeroEntity::instance);
}

bool ManagerAutoCombat::MustWait() const {
  const Ref<HeroEntity> hero = HeroEntity::instance;
  return isCombatOver_ || PausePool::DemiPaused() || !hero || !hero->isSpawnEnd() || hero->IsJump2Point() ||
         CameraControllBoss::IsShotRunning();
}

// --- Fighting

void ManagerAutoCombat::eventAutoCombat(HeroEntity& hero) {
  // Counts its own steps, so that a battle does not depend on the frame in which it began.
  if (!hero.isTargetValid()) ++stepsWithoutTarget_;
  if (hero.isTargetValid() || stepsWithoutTarget_ >= kStepsBetweenSearches) {
    stepsWithoutTarget_ = 0;
    hero.AdvExecPressAtkBtn();
  }
  if (!Battle2DUIManager::GetInstance().btnDurability || !hero.GetBuildPowerAndSharp().isStarted) return;
  SwitchBluntWeapon(hero);
  if (Mode() == AutoCombat::Automatic && autoCombatSkillCD_ <= 0) ReleaseFullSkill(hero);
}

void ManagerAutoCombat::SwitchBluntWeapon(HeroEntity& hero) {
  const BuildPowerAndSharp& gauges = hero.GetBuildPowerAndSharp();
  if (gauges.GetCurrentWeaponSharp() > kBluntSharpness || Battle2DUIManager::GetInstance().CDWeapon() > 0) return;
  std::optional<int> sharpest;
  float best = kUsableSharpness;
  for (int slot = 0; slot < std::ssize(Team()); ++slot) {
    const float sharpness = gauges.GetWeaponSharp(Team()[slot].wpID);
    if (Team()[slot].svCardID == hero.currWpServantCardID || sharpness <= best) continue;
    sharpest = slot;
    best = sharpness;
  }
  if (sharpest) Battle2DUIManager::GetInstance().btnDurability({std::to_string(*sharpest)});
}

void ManagerAutoCombat::ReleaseFullSkill(HeroEntity& hero) {
  BuildPowerAndSharp& gauges = hero.GetBuildPowerAndSharp();
  for (const auto& member : Team()) {
    const int64_t cardID = member.svCardID;
    if (cardID == kManualOnlyServant || gauges.GetServantPower(cardID) < gauges.GetServantPowerMax(cardID)) continue;
    gauges.ReleaseSkill(cardID);
    autoCombatSkillCD_ = kSecondsBetweenSkills;
    return;
  }
}

// --- Walking

int ManagerAutoCombat::zoneIndexNext() const {
  const Ref<ZoneState> zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  return zone ? zone->GetZoneIdx() + 1 : zoneIdx;
}

void ManagerAutoCombat::eventAutoMove(HeroEntity& hero) {
  walkSeconds_ += engine::Time::Delta();
  const auto* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  const BattleFieldManager& field = BattleFieldManager::GetInstance();
  const Ref<ZoneState> next = field.FindNextZone(field.currAreaIdx, zoneIndexNext());
  if (!mode || !next || (path_ && !IsWalkOver(hero))) return;
  walkSeconds_ = 0;
  targetPosition_ = mode->GetNavPoint(next->GetAreaIdx(), next->GetZoneIdx());
  path_ =
      engine::Paths::Request(hero.feetPosition(), targetPosition_, {this, &ManagerAutoCombat::OnPathSearchSucceedHD});
}

// The walk has ended or was broken off before a fight began.
bool ManagerAutoCombat::IsWalkOver(const HeroEntity& hero) const {
  if (walkSeconds_ < kSecondsBetweenPaths) return false;
  return !hero.isAITree(AITreeType::moveToPosition) || walkSeconds_ >= kWalkSeconds;
}

void ManagerAutoCombat::OnPathSearchSucceedHD(engine::PathPtr found) {
  const Ref<HeroEntity> hero = HeroEntity::instance;
  if (Mode() == AutoCombat::None || found != path_ || !hero) return;
  hero->DropCastOfAnimation();
  if (found->corners.empty()) {
    hero->execAITree(AITreeType::moveToPosition, targetPosition_);
  } else {
    hero->execAITreePath(found->corners);
  }
  if (auto* slot = AITreePool::instance().Item(Owner())) slot->done(AITreeType::moveToPosition);
}

void ManagerAutoCombat::StopWalking() {
  if (HeroEntity::instance) HeroEntity::instance->execAITreeBreak(true);
  path_ = nullptr;
}

void ManagerAutoCombat::Describe(engine::TypeInfo<ManagerAutoCombat>& type) { type.Order(StepOrder::kTouches); }

}  // namespace Tolvane
