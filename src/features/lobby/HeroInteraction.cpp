#include "features/lobby/HeroInteraction.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane {
namespace {

using engine::Random;
using Mirel::Core::Manager::Audio::AudioManager;

constexpr int kShortestRest = 3;  // seconds
constexpr int kLongestRest = 4;

int DrawUpTo(int highest) { return Random::Shared().Int(0, highest + 1); }

}  // namespace

// What she answers to

bool HeroInteractionTriggerCFG::Answers(const GestureResult& result, GestureSequenceTypes sequence) const {
  using Gesture = GestureResult::GestureTypes;
  using Direction = GestureResult::SwipeDirectionTypes;
  const auto nameOf = [](const Ref<engine::Collider>& region) { return region ? region->Owner()->Name() : ""; };
  return gestureSequenceType == sequence && (gestureType == Gesture::Unknown || gestureType == result.gestureTypes) &&
         (swipeDirection == Direction::Unknown || swipeDirection == result.swipeDirection) &&
         (clickCount < 1 || clickCount == result.clickCount) &&
         (clickColls.empty() || std::ranges::equal(clickColls, *result.clickColls, {}, {}, nameOf));
}

bool HeroInteraction::TryPlay(const GestureResult& result, GestureSequenceTypes gestureSequenceType) {
  const auto row = std::ranges::find_if(
      triggerCfgList_, [&](const auto& trigger) { return trigger.Answers(result, gestureSequenceType); });
  if (row == triggerCfgList_.end() || !Anim()) return false;
  const auto* interaction = CurrentPlayer().GetActionById(row->id);
  if (!interaction || !interaction->Unlock) return false;
  Anim()->Play(row->anim);
  if (const auto sound = engine::Text::ToInt64(row->sound)) AudioManager::PlaySound(*sound);
  UtilLog::Log("播放动作:{}", row->anim);
  ShowDebug(row->desc, result);
  return true;
}

// Gestures

void HeroInteraction::OnBegan(Vec2) {
  if (Anim()) Anim()->SetBool("canGotoIdle", false);
}

void HeroInteraction::OnEnded(const GestureResult&) {
  if (Anim()) Anim()->SetBool("canGotoIdle", true);
}

void HeroInteraction::OnGetGesture(const GestureResult& result) {
  if (result.gestureTypes == GestureResult::GestureTypes::Unknown || result.clickColls->empty()) return Init();
  gestureList_.push_back(result.gestureTypes);
  const GestureSequenceTypes sequence = SequenceOf();
  if (sequence == GestureSequenceTypes::Mult) gestureList_.clear();
  if (prevGestureSequenceType_ >= sequence) return;
  if (!TryPlay(result, sequence)) return GotoIdleState();
  UtilLog::Log("覆盖之前动作  prev:{}  current:{}", static_cast<int>(prevGestureSequenceType_),
               static_cast<int>(sequence));
  prevGestureSequenceType_ = sequence;
}

GestureSequenceTypes HeroInteraction::SequenceOf() const {
  if (gestureList_.size() == 1) return GestureSequenceTypes::Once;
  // The first run clears the list, so a run always ends with the latest gesture.
  const auto run = std::ranges::search_n(gestureList_, MULT_THRESHOLD_COUNT, gestureList_.back());
  return run.empty() ? GestureSequenceTypes::None : GestureSequenceTypes::Mult;
}

void HeroInteraction::Init() {
  gestureList_.clear();
  prevGestureSequenceType_ = GestureSequenceTypes::None;
}

void HeroInteraction::SetMouseEnabled(bool enabled) {
  mouseEnabled_ = enabled;
  for (const Ref<engine::Collider>& region : Owner()->GetAllInChildren<engine::Collider>(true))
    region->SetEnabled(enabled);
}

// Small moves

void HeroInteraction::GotoIdleState() {
  Init();
  CallSoon("PlayIdleAnim");
  if (debugText) debugText->SetText("");
}

void HeroInteraction::GotoPlayState() {
  if (Anim()) Anim()->SetBool("canGotoPlay", true);
  CallSoon("PlayPlayStateAnim");
}

void HeroInteraction::CallSoon(const char* method) {
  CancelCalls();
  CallLater(method, static_cast<float>(Random::Shared().Int(kShortestRest, kLongestRest + 1)));
}

void HeroInteraction::PlayIdleAnim() {
  if (Anim()) Anim()->SetInt("idleState", DrawUpTo(IDLE_STATE_COUNT));
}

void HeroInteraction::PlayPlayStateAnim() {
  if (Anim()) Anim()->SetInt("playState", DrawUpTo(PLAY_STATE_COUNT));
}

// Setting up

void HeroInteraction::Awake() {
  const auto source = AssetsManager::LoadResources(HERO_INTERACTION_CFG_PATH, AssetsManager::AssetsType::UIPrefab);
  if (const auto rows = source ? source->Get<HeroInteractionCfgList>() : nullptr) triggerCfgList_ = rows->list;
  const Ref<GestureListener> gestures = Owner()->Get<GestureListener>();
  gestures->OnBegan += {this, &HeroInteraction::OnBegan};
  gestures->OnGetGesture += {this, &HeroInteraction::OnGetGesture};
  gestures->OnEnded += {this, &HeroInteraction::OnEnded};
}

// Another outfit brings another animator.
Ref<engine::Animator> HeroInteraction::Anim() {
  if (!anim_) anim_ = Owner()->GetInChildren<engine::Animator>(true);
  return anim_;
}

void HeroInteraction::ShowDebug(const std::string& text, const GestureResult& result) {
  if (debugText) debugText->SetText(text + "\n\t\n\t" + result.ToString());
}

void HeroInteractionSMB::Awake() {
  if (const auto animator = Owner()->Get<engine::Animator>())
    animator->OnState += {this, &HeroInteractionSMB::OnStateEnter};
}

void HeroInteractionSMB::OnStateEnter(const std::string& state) {
  const Ref<HeroInteraction> interaction = Owner()->GetInParents<HeroInteraction>();
  if (!interaction) return UtilLog::LogError("查找不到HeroInteraction组件！");
  if (state == "Idle") interaction->GotoIdleState();
  if (state == "standby") interaction->GotoPlayState();
}

void HeroInteractionTriggerCFG::Describe(engine::TypeInfo<HeroInteractionTriggerCFG>& type) {
  FIELDS(id, gestureSequenceType, desc, anim, sound, clickCount, gestureType, swipeDirection, clickColls);
}

void HeroInteractionCfgList::Describe(engine::TypeInfo<HeroInteractionCfgList>& type) { FIELDS(list); }

void HeroInteraction::Describe(engine::TypeInfo<HeroInteraction>& type) {
  type.Require<GestureListener>();
  OPTIONALS(debugText);
  METHODS(PlayIdleAnim, PlayPlayStateAnim);
}

}  // namespace Tolvane
