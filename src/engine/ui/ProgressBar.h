#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "engine/ui/Box2.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Widget;

// Shows a share of 0..1, from the left, or from the bottom when it is higher than wide.
class ProgressBar : public Component {
 public:
  float Value() const { return value_; }
  void SetValue(float value);  // Clamps to 0..1 and rounds to the steps.
  float Alpha() const;
  void SetAlpha(float value);           // of the rect on its object, else of its parts
  int Steps() const { return steps_; }  // number of values it can take; below 2: any
  void SetSteps(int value);

  Ref<Widget> foreground;  // filled if it can be, else sized: by its anchors, when both its ends have one
  Ref<Widget> thumb;       // moves along
  EventList onChange;
  static Ref<ProgressBar> Current();

  void Awake() override;
  void Start() override;
  static void Describe(TypeInfo<ProgressBar>& type);

 protected:
  virtual void Show();
  void ShowPart(float from, float to);  // the foreground, as shares of the way
  void ShowThumb(float share);
  std::optional<float> TouchedShare();  // how far along the way the finger points
  bool IsVertical();

 private:
  void TakeValue(float value);  // For templates: before Awake it notifies nobody.
  float Held(float value) const;
  void Measure();
  Ref<SceneObject> Place() const;  // whose space the track is in

  float value_ = 0;
  int steps_ = 0;
  bool awake_ = false;
  Box2 track_;  // the whole way; without size until measured
};

// A progress bar that the player drags.
class Slider : public ProgressBar, public UiHandler {
 public:
  static Ref<Slider> Current();
  void OnPress(bool down) override;
  void OnDrag(Vec2 pixels) override;
  void Start() override;
  static void Describe(TypeInfo<Slider>& type);

 protected:
  virtual float ValueAt(float share) { return share; }  // for a finger that far along the way

 private:
  void FollowFinger();
};

// A slider whose foreground is as long as the visible share of something larger. A vertical one begins at the top.
class ScrollBar : public Slider {
 public:
  static Ref<ScrollBar> Current();
  float BarSize() const { return barSize_; }  // 0..1
  void SetBarSize(float value);
  static void Describe(TypeInfo<ScrollBar>& type);

 protected:
  void Show() override;
  float ValueAt(float share) override;

 private:
  float barSize_ = 1;
};

}  // namespace engine
