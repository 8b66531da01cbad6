// The lead character's own life: small moves while she stands about, and her answers to the player's touches.
#pragma once

#include <string>
#include <vector>

#include "ui/widgets/touch/GestureListener.h"

namespace Tolvane {

// A higher one overrides the answer to a lower one.
enum class GestureSequenceTypes { None = 0, Once = 1000, Sequence = 2000, Mult = 3000 };

// Which gesture has which answer.
struct HeroInteractionTriggerCFG {
  int64_t id = 0;  // of the character interaction, which the player must have unlocked
  GestureSequenceTypes gestureSequenceType = GestureSequenceTypes::None;
  std::string desc;
  std::string anim;    // a state of the animator
  std::string sound;   // the id of what she says to it, or empty
  int clickCount = 0;  // below 1: any
  GestureResult::GestureTypes gestureType = GestureResult::GestureTypes::Unknown;                   // Unknown: any
  GestureResult::SwipeDirectionTypes swipeDirection = GestureResult::SwipeDirectionTypes::Unknown;  // Unknown: any
  std::vector<std::string> clickColls;  // the names of the touched regions, in their order; empty: any

  bool Answers(const GestureResult& result, GestureSequenceTypes sequence) const;
  static void Describe(engine::TypeInfo<HeroInteractionTriggerCFG>& type);
};

// On a template of its own.
class HeroInteractionCfgList : public engine::Component {
 public:
  std::vector<HeroInteractionTriggerCFG> list;  // the first that answers is taken

  static void Describe(engine::TypeInfo<HeroInteractionCfgList>& type);
};

// On the container of her model. The animator's parameters "playState" (at home) and "idleState" (in the close-up)
// choose her next small move; it begins only while "canGotoPlay" or "canGotoIdle" holds.
class HeroInteraction : public engine::Component {
 public:
  static constexpr const char* HERO_INTERACTION_CFG_PATH = "UI/Data/RoleInteraction/Hero";
  static constexpr int MULT_THRESHOLD_COUNT = 3;  // the same gesture so many times in a row
  static constexpr int IDLE_STATE_COUNT = 3;      // the highest numbers that are drawn
  static constexpr int PLAY_STATE_COUNT = 2;

  bool MouseEnabled() const { return mouseEnabled_; }
  void SetMouseEnabled(bool enabled);  // switches the touch regions below this object

  void Init();  // forgets the gestures
  void GotoIdleState();
  void GotoPlayState();
  void PlayIdleAnim();
  void PlayPlayStateAnim();

  bool TryPlay(const GestureResult& result, GestureSequenceTypes gestureSequenceType);
  void OnBegan(Vec2 position);
  void OnGetGesture(const GestureResult& result);
  void OnEnded(const GestureResult& result);

  Ref<engine::Label> debugText;  // names the last answer

  void Awake() override;
  void OnEnable() override { Init(); }
  static void Describe(engine::TypeInfo<HeroInteraction>& type);

 private:
  Ref<engine::Animator> Anim();
  GestureSequenceTypes SequenceOf() const;
  void CallSoon(const char* method);
  void ShowDebug(const std::string& text, const GestureResult& result);

  std::vector<HeroInteractionTriggerCFG> triggerCfgList_;
  GestureSequenceTypes prevGestureSequenceType_ = GestureSequenceTypes::None;  // of the answer that is playing
  std::vector<GestureResult::GestureTypes> gestureList_;
  Ref<engine::Animator> anim_;
  bool mouseEnabled_ = true;
};

// Beside her animator: tells the interaction which of the two resting states has begun.
class HeroInteractionSMB : public engine::Component {
 public:
  void Awake() override;
  void OnStateEnter(const std::string& state);
};

}  // namespace Tolvane
