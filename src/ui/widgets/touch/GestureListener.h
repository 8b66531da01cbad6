// Recognises one gesture for each touch that no control takes.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/SceneFinger.h"

namespace Tolvane {

struct GestureResult {
  enum class GestureTypes { Unknown = -1, Click, LongPress, Swipe, Knead };
  enum class SwipeDirectionTypes { Unknown = -1, Up, Down, Left, Right };
  using Points = std::vector<Vec2>;  // in screen pixels
  using Colliders = std::vector<Ref<engine::Collider>>;

  GestureResult(std::string name, GestureTypes gestureTypes, std::shared_ptr<const Points> trackPoints,
                std::shared_ptr<const Colliders> clickColls);
  std::string ToString() const;

  GestureTypes gestureTypes;
  std::string name;
  int clickCount;
  // The listener's own lists, which its next touch clears.
  std::shared_ptr<const Points> trackPoints;
  std::shared_ptr<const Colliders> clickColls;
  Vec2 swipeVector{};  // of length 1 for a swipe
  SwipeDirectionTypes swipeDirection = SwipeDirectionTypes::Unknown;
};

// A gesture is decided at the release, or as soon as the touch has lasted LONG_PRESS_THRESHOLD.
class GestureListener : public engine::Component {
 public:
  // Pixels
  static constexpr float SAMPLE_DISTANCE = 10;  // between two recorded points
  static constexpr float CLICK_DISTANCE_TOLERANCE = 8;
  static constexpr float SWIPE_DISTANCE_THRESHOLD = 50;
  static constexpr float KNEAD_DISTANCE_MIN = 12;
  static constexpr float KNEAD_DISTANCE_MAX = 300;
  // Seconds
  static constexpr float LONG_PRESS_THRESHOLD = 0.8f;

  Ref<engine::Collider> GetCollByPosition(Vec2 mousePos) const;  // the nearest one, if it has `eventTag`
  void CheckGesture();

  Ref<engine::Camera> cam;
  uint32_t eventMask = ~0u;  // layers
  std::string eventTag;
  Signal<Vec2> OnBegan;
  Signal<Vec2> OnMoved;  // in every frame of the touch
  Signal<const GestureResult&> OnGetGesture;
  Signal<const GestureResult&> OnEnded;

  void OnDisable() override { finger_ = {}; }
  void Update() override;
  static void Describe(engine::TypeInfo<GestureListener>& type);

 private:
  void Begin(Vec2 pointer);
  void Track(Vec2 pointer);
  void End();
  bool IsLong() const;
  bool Reached(float least, float below) const;
  GestureResult::GestureTypes Classify() const;

  std::shared_ptr<GestureResult::Points> trackPoints_ = std::make_shared<GestureResult::Points>();
  std::shared_ptr<GestureResult::Colliders> clickColls_ = std::make_shared<GestureResult::Colliders>();
  Vec2 prevPos_{};
  double startTime_ = 0;
  std::optional<GestureResult> result_;  // of this touch, once it is decided
  engine::SceneFinger finger_;
};

}  // namespace Tolvane
