#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Widget;

// A switch. In a group only one is on.
class Toggle : public Component, public UiHandler {
 public:
  bool Value() const { return value_; }
  void SetValue(bool value);  // switches the others of its group off first

  int group = 0;              // 0: stands alone
  bool canBeNone = false;     // the one that is on may be switched off by hand
  Ref<Widget> mark;           // shown while on
  EventList onChange;
  static Ref<Toggle> Current();

  void OnClick() override;
  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Toggle>& type);

 private:
  void Show();
  bool value_ = false;
  bool started_ = false;
};

}  // namespace engine
