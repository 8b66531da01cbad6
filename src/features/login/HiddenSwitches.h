// Unmarked spots of the sign-in screen that do something only when they are held long enough.
#pragma once

namespace Tolvane {
class UIButtonLongPressTick;
}

namespace Tolvane::Mirel::View::Panel {

class HiddenSwitch : public engine::Component {
 public:
  void onTickTrigger(int tickDelta);
  void onTickDone();

  Ref<UIButtonLongPressTick> tickComp;  // the spot

  void Start() override;

 protected:
  explicit HiddenSwitch(int neededTicks) : neededTicks_(neededTicks) {}
  virtual void Reveal() = 0;

 private:
  const int neededTicks_;
  int tickSum_ = 0;  // of the press under way
};

// Two ticks of half a second reveal the developers' check boxes.
class HiddenOption : public HiddenSwitch {
 public:
  HiddenOption() : HiddenSwitch(2) {}

  // For the boxes that only this switch shows.
  void OnDebugSelectionChanged();   // the log's window
  void OnNetLogSelectionChanged();  // whether the log is written, which holds every request and reply

  Ref<SceneObject> connRemoteBox, debugBox, netLogBox;
  Ref<SceneObject> skipGuideBox;  // stays hidden

  static void Describe(engine::TypeInfo<HiddenOption>& type);

 private:
  void Reveal() override;
};

// Three ticks reveal the question whether to forget the accounts of this device.
class HiddenResetBtn : public HiddenSwitch {
 public:
  HiddenResetBtn() : HiddenSwitch(3) {}

  Ref<SceneObject> ResetConfirmPanel;

  static void Describe(engine::TypeInfo<HiddenResetBtn>& type);

 private:
  void Reveal() override;
};

}  // namespace Tolvane::Mirel::View::Panel
