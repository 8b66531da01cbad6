// What a unit does on each animation event. An event whose number does not parse is dropped.
#include <algorithm>

#include "audio/AudioManager.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/MngrSharder.h"
#include "battle/units/Entity.h"
#include "battle/units/GroundMath.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

constexpr float kDefaultDashSeconds = 0.2f;
constexpr float kDashFollowRange = 2;  // metres; a dash does not follow a target that has moved farther

constexpr float kDefaultFlashSeconds = 0.33f;
constexpr float kFlashLoopSeconds = 1.0f / 3;
constexpr float kHitFlashSeconds = 7.0f / 30;

std::optional<float> Number(std::string_view text) {
  const std::optional<float> number = engine::Text::ToFloat(text);
  return number && std::isfinite(*number) ? number : std::nullopt;
}

// "id", or "id|id|..." of which one is drawn.
void PlaySound(std::string_view ids) {
  while (ids.ends_with('|')) ids.remove_suffix(1);
  const int count = static_cast<int>(std::ranges::count(ids, '|')) + 1;
  for (int skipped = count > 1 ? engine::Random::Shared().Int(0, count) : 0; skipped > 0; --skipped)
    ids.remove_prefix(ids.find('|') + 1);
  if (const auto id = engine::Text::ToInt64(ids.substr(0, ids.find('|'))))
    Mirel::Core::Manager::Audio::AudioManager::PlaySound(*id);
}

// "flash_a", or "flash_a_seconds_..." with whole seconds.
void Flash(Ref<SceneObject> model, std::string_view evtName) {
  const std::vector<std::string> parts = engine::Text::Split(evtName, "_");
  if (parts.size() < 2 || parts[1] != "a") return;
  float seconds = kDefaultFlashSeconds;
  if (parts.size() >= 4) {
    const std::optional<int> given = engine::Text::ToInt(parts[2]);
    if (!given) return;
    seconds = static_cast<float>(*given);
  }
  MngrSharder::playFlash(model, {1, 1, 1, 0.5f}, {0, 0, 0, 0.5f}, {0.5f, 0.5f, 0.5f, 0.5f}, seconds, true);
}

}  // namespace

void CharacterBase::onEvent(std::string_view evtName, Ref<SceneObject> raisedBy) {
  if (HandleEventWithArgument(evtName)) return;
  if (evtName == "atk" || evtName == "skill") return CallCast();
  if (evtName == "dash_start") return CallDashMovingStart({});
  if (evtName == "dash_end") return CallAndExecDashEnd();
  if (evtName == "step_end" && stateMngr.Is(CLState::Attacked)) return CallActionEnd();
  if (evtName == "spawn_end") return CallSpawnEnd();
  if (evtName == "free_play") return CallFreePlay();
  if (evtName == "autodestruct") return CallAutodestruct(raisedBy);
  if (evtName == "relife") {
    CallDeadEnd();
    CallRelife();
  }
}

// Returns whether the name has one of the prefixes.
bool CharacterBase::HandleEventWithArgument(std::string_view evtName) {
  std::string_view argument;
  const auto begins = [&](std::string_view prefix) {
    if (!evtName.starts_with(prefix)) return false;
    argument = evtName.substr(prefix.size());
    return true;
  };

  if (begins("snd:")) {
    PlaySound(argument);
  } else if (begins("flash")) {
    Flash(Owner(), evtName);
  } else if (begins("spawn_end_")) {
    if (const auto extraTime = Number(argument)) {
      CallSpawnImmuEnd(*extraTime);
      CallSpawn();
    }
  } else if (begins("eff_")) {
    if (effectsBander) effectsBander->OnEffEvent(evtName);
  } else if (begins("dsh_")) {
    CallDashMovingStart(evtName);
  } else if (begins("mov:")) {
    if (const auto seconds = Number(argument)) moveModifier_.emplace(*seconds);
  } else if (begins("rot:")) {
    if (const auto seconds = Number(argument)) rotationModifier_.emplace(*seconds);
  } else if (begins("action_end")) {
    CallActionEnd();
    if (argument.starts_with("_standup")) stateMngr.stateMngrOOC.animDone();
  } else {
    return false;
  }
  return true;
}

void CharacterBase::CallDashMovingStart(std::string_view dashEvent) {
  if (stateMngr.IsInOOC()) return UtilLog::Log("{} IsInOOC give up dash", Owner()->Name());
  if (stateMngr.IsImprisoned()) return;
  if (IsMonster() && !dashTarget && currentTarget) {  // no script has aimed this dash
    dashTarget = currentTarget;
    dashTargetPos = currentTarget->Owner()->Position();
  }
  if (dashEvent.empty()) {
    const float distance = GetDashAbsDist();
    UtilLog::LogError(
        "ExecRushForward ................... AUTO this.ExecRushForward(0.2f, GetDashAbsDist()); GetDashAbsDist() = {}",
        distance);
    return ExecRushForward(kDefaultDashSeconds, distance);
  }

  const std::vector<std::string> parts = engine::Text::Split(dashEvent, "_");
  const std::optional<float> seconds = parts.size() > 1 ? Number(parts[1]) : 0.0f;
  const bool namesDistance = parts.size() > 2;
  const std::optional<float> distance = namesDistance ? Number(parts[2]) : std::nullopt;
  if (!seconds || (namesDistance && !distance)) return;
  FollowDashTarget();
  ExecRushForward(*seconds, distance ? *distance : GetDashAbsDist());
}

void CharacterBase::FollowDashTarget() {
  if (!dashTarget) return;
  const Vec3 position = dashTarget->Owner()->Position();
  if (glm::distance(position, dashTargetPos) < kDashFollowRange)
    dashTargetPos = position;
  else
    UtilLog::Log("{}  在被dash时有大幅移动", dashTarget->ToString());
}

void CharacterBase::CallFreePlay() {
  if (animatorController && !isDead()) animatorController->FreePlay();
}

void CharacterBase::ExecFlashLoop() { MngrSharder::playFlashLoop(Owner(), kFlashLoopSeconds); }
void CharacterBase::ExecFlashLoopEnd() { MngrSharder::stopFlashLoop(Owner()); }
void CharacterBase::ExecFlashWhite() { MngrSharder::playFlashWhite(Owner(), kHitFlashSeconds); }

}  // namespace Tolvane
