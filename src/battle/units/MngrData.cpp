#include "battle/units/MngrData.h"

#include <algorithm>
#include <array>
#include <initializer_list>

#include "assets/AssetsManager.h"
#include "battle/fx/AnimatorState.h"
#include "battle/units/Entity.h"
#include "battle/units/EntityPool.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/core/Services.h"
#include "engine/files/Settings.h"
#include "engine/render/Graphics.h"
#include "engine/render/ParticleSystem.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane {
namespace {

// These four end with the role's id.
constexpr std::string_view kAutoCombatKey = "com.dorn.skill.anim.autocombat.";
constexpr std::string_view kSkillAnimKey = "com.dorn.skill.anim.isshow.";
constexpr std::string_view kLockJoystickKey = "com.dorn.battle.islockjoystick.";
constexpr std::string_view kSkillLayoutKey = "com.dorn.skill.ui.uibattleskill.type.";
constexpr std::string_view kQualityKey = "com.dorn.quality";
constexpr std::string_view kVSyncKey = "com.dorn.quality.v.sync.count";

constexpr int kVSyncOn = 2;
constexpr float kHitSlowDown = 0.5f;
constexpr float kCatchUp = 1.9f;

// Valid until the next call: the buffer is reused, so that reading a setting allocates nothing.
std::string_view RoleKey(std::string_view prefix) {
  struct Buffer {
    std::string key;
  };
  return engine::Services::Get<Buffer>().key.assign(prefix).append(
      Mirel::Data::NetIO::ProtocolConstant::Instance().RoleID);
}

// The first choice is the default; it also stands in for a stored value that is none of them.
template <class T>
T ReadChoice(std::string_view key, std::initializer_list<T> choices) {
  const T fallback = *choices.begin();
  const T stored = static_cast<T>(engine::Settings::GetInt(key, static_cast<int>(fallback)));
  return std::ranges::count(choices, stored) > 0 ? stored : fallback;
}

const char* NameOf(MngrData::AutoCombat mode) {
  if (mode == MngrData::AutoCombat::None) return "None";
  return mode == MngrData::AutoCombat::Automatic ? "Automatic" : "SemiAutomatic";
}

}  // namespace

MngrData& MngrData::instance() { return engine::Services::Get<MngrData>(); }

// --- Settings

MngrData::AutoCombat MngrData::AutoCombatMode() const {
  return ReadChoice(RoleKey(kAutoCombatKey), {AutoCombat::None, AutoCombat::SemiAutomatic, AutoCombat::Automatic});
}

void MngrData::SetAutoCombatMode(AutoCombat mode) {
  if (mode == AutoCombatMode()) return;
  UtilLog::Log("切换自动战斗模式 ： {}", NameOf(mode));
  engine::Settings::SetInt(RoleKey(kAutoCombatKey), static_cast<int>(mode));
}

bool MngrData::IsSkillAnimShow() const { return engine::Settings::GetInt(RoleKey(kSkillAnimKey), true) != 0; }
void MngrData::SetIsSkillAnimShow(bool show) { engine::Settings::SetInt(RoleKey(kSkillAnimKey), show); }
bool MngrData::IsLockJoyStick() const { return engine::Settings::GetInt(RoleKey(kLockJoystickKey), false) != 0; }
void MngrData::SetIsLockJoyStick(bool lock) { engine::Settings::SetInt(RoleKey(kLockJoystickKey), lock); }

MngrData::UIBattleSkillTypeEnum MngrData::UIBattleSkillType() const {
  using enum UIBattleSkillTypeEnum;
  return ReadChoice(RoleKey(kSkillLayoutKey), {Line, Round, Line2});
}

void MngrData::SetUIBattleSkillType(UIBattleSkillTypeEnum layout) {
  engine::Settings::SetInt(RoleKey(kSkillLayoutKey), static_cast<int>(layout));
}

MngrData::QualityTypeEnum MngrData::Quality() const {
  using enum QualityTypeEnum;
  return ReadChoice(kQualityKey, {Mid, Fastest, Good});
}

void MngrData::SetQuality(QualityTypeEnum level) {
  const int number = static_cast<int>(level);
  engine::Settings::SetInt(kQualityKey, number);
  if (engine::Graphics::Instance().Quality() == number) return;
  engine::Graphics::Instance().SetQuality(number);
  SetQualityVSyncCount(QualityVSyncCount());
}

int MngrData::QualityVSyncCount() const { return ReadChoice(kVSyncKey, {0, kVSyncOn}); }

void MngrData::SetQualityVSyncCount(int count) {
  const int stored = count == 0 ? 0 : kVSyncOn;
  engine::Settings::SetInt(kVSyncKey, stored);
  if (engine::Graphics::Instance().VSync() != stored) engine::Graphics::Instance().SetVSync(stored);
}

void MngrData::ApplyPictureSettings() const {
  engine::Graphics::Instance().SetQuality(static_cast<int>(Quality()));
  engine::Graphics::Instance().SetVSync(QualityVSyncCount());
}

bool MngrData::isMemoryUnloadOnClose() const { return AssetsManager::isMemoryUnloadOnClose(); }
void MngrData::SetIsMemoryUnloadOnClose(bool unload) { AssetsManager::SetMemoryUnloadOnClose(unload); }

// --- The speeds of all units

MngrDataValue* MngrData::Item(Ref<SceneObject> view) {
  if (!view.GetHandle().Reachable()) return nullptr;  // a destroyed unit keeps its record for its last hooks
  if (const auto found = records_.find(view); found != records_.end()) return &found->second;
  std::erase_if(records_, [](const auto& record) { return !record.first.GetHandle().Reachable(); });
  return &records_.emplace(view, MngrDataValue(view)).first->second;
}

void MngrData::slowAllEntity(float seconds, float speed) {
  SetSpeedPublic(speed);
  if (!resetTimer_.empty()) GUtilListener::removeListener(resetTimer_);
  resetTimer_ = GUtilListener::calledTime([] { instance().slowAllEntityReset(); }, seconds);
}

void MngrData::slowAllEntityReset() { SetSpeedPublic(1); }

void MngrData::SetSpeedPublic(float speed) {
  speedPublic_ = speed;
  for (const Ref<Entity>& unit : EntityPool::GetInstance().GetAllEntities()) {
    MngrDataValue& speeds = unit->speeds();
    speeds.SetSpeedAnim(speeds.speedAnim());
    speeds.SetSpeedMove(speeds.speedMove());
  }
}

// --- The speeds of one

bool MngrDataValue::IsMoveLabel(std::string_view animation) {
  static constexpr std::array kMoves{AnimatorState::S_RUN, AnimatorState::S_WALK_FORWARD,
                                     AnimatorState::S_WALK_BACKWARD, AnimatorState::S_WALK_LEFT,
                                     AnimatorState::S_WALK_RIGHT};
  return std::ranges::find(kMoves, animation) != kMoves.end();
}

float MngrDataValue::Effective(float speed) const {
  return animPause_ || speedPause_ ? 0 : std::max(0.0f, speed) * MngrData::instance().speedPublic();
}

void MngrDataValue::SetSpeedAnim(float speed) {
  speedAnim_ = speed;
  ApplyPlaybackSpeed();
}

void MngrDataValue::SetSpeedMove(float speed) {
  speedMove_ = speed;
  if (!view_ || !IsMoveLabel(animLabel)) return;
  for (const auto& animator : view_->GetAllInChildren<engine::Animator>())
    animator->SetSpeed(speedMoveReal() * speedMoveRate_);
}

void MngrDataValue::SetSpeedPause(bool paused) {
  speedPause_ = paused;
  ApplyPlaybackSpeed();
}

void MngrDataValue::SetAnimPause(bool paused) {
  animPause_ = paused;
  ApplyPlaybackSpeed();
}

void MngrDataValue::SetStill(float seconds) {
  still_ = seconds;
  ApplyPlaybackSpeed();
}

void MngrDataValue::SetStillReset(float seconds) {
  stillReset_ = seconds;
  ApplyPlaybackSpeed();
}

void MngrDataValue::Update() {
  if (still_ >= 0)
    SetStill(still_ - engine::Time::Delta());
  else if (stillReset_ >= 0)
    SetStillReset(stillReset_ - engine::Time::Delta());
}

void MngrDataValue::ApplyPlaybackSpeed() {
  if (!view_) return;
  const float afterHit = still_ > 0 ? kHitSlowDown : stillReset_ > 0 ? kCatchUp : 1;
  const float speed = Effective(speedAnim_ * afterHit);
  const auto animators = view_->GetAllInChildren<engine::Animator>();
  const bool followsMoveSpeed =
      IsMoveLabel(animLabel) && std::ranges::any_of(animators, [](const auto& each) { return each->RootMotion(); });
  // After a pause such an animator must start again, although at its own speed.
  const float animatorSpeed = followsMoveSpeed && speed > 0 ? speedMoveReal() * speedMoveRate_ : speed;
  for (const auto& animator : animators) animator->SetSpeed(animatorSpeed);
  for (const auto& particles : view_->GetAllInChildren<engine::ParticleSystem>()) particles->SetSpeed(speed);
}

}  // namespace Tolvane
