#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Widget;

// Shows a share of 0..1.
class ProgressBar : public Component {
 public:
  float Value() const { return value_; }
  void SetValue(float value);  // held to 0..1 and to the steps
  float Alpha() const;
  void SetAlpha(float value);
  int Steps() const { return steps_; }  // number of values it can take; below 2: any
  void SetSteps(int value);

  Ref<Widget> foreground;      // filled if it can be, else sized
  Ref<Widget> thumb;           // moves along
  EventList onChange;
  static Ref<ProgressBar> Current();

  void Start() override;
  static void Describe(TypeInfo<ProgressBar>& type);

 protected:
  virtual void Show();
  bool IsVertical() const;

 private:
  float value_ = 0;
  int steps_ = 0;
};

// A progress bar that is set by hand.
class Slider : public ProgressBar, public UiHandler {
 public:
  static Ref<Slider> Current();
  void OnPress(bool down) override;
  void OnDrag(Vec2 pixels) override;
  static void Describe(TypeInfo<Slider>& type);
};

// A slider whose foreground is as long as the visible share of something larger.
class ScrollBar : public Slider {
 public:
  static Ref<ScrollBar> Current();
  float BarSize() const { return barSize_; }  // 0..1
  void SetBarSize(float value);
  static void Describe(TypeInfo<ScrollBar>& type);

 protected:
  void Show() override;

 private:
  float barSize_ = 1;
};

}  // namespace engine
