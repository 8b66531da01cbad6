#pragma once

#include <vector>

#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Widget;

// A switch. Within a group one toggle is on; the toggles of a hidden screen form groups of their own.
class Toggle : public Component, public UiHandler {
 public:
  bool Value() const { return value_; }
  void SetValue(bool value);  // switches the others of its group off first

  int group = 0;                      // 0: stands alone
  bool canBeNone = false;             // the one of a group that is on may be switched off, too
  Ref<Widget> mark;                   // shown while on
  std::vector<Ref<Widget>> captions;  // take one of these colours
  Color onCaption{1, 1, 1, 1}, offCaption{1, 1, 1, 1};
  EventList onChange;
  static Ref<Toggle> Current();

  void OnClick() override;
  void Awake() override;
  void Start() override;
  void OnDestroy() override;
  static void Describe(TypeInfo<Toggle>& type);

 private:
  void TakeValue(bool value);  // For templates: before Awake it notifies nobody.
  void Change(bool value);
  void Show();
  void SwitchOthersOff();
  bool value_ = false, awake_ = false;
};

}  // namespace engine
