#pragma once

#include <string>
#include <string_view>

#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Label;

// A line of text that the player types. What is typed never counts as markup.
class TextInput : public Component, public UiHandler {
 public:
  const std::string& Value() const { return value_; }
  void SetValue(std::string_view value);
  bool IsSelected() const;
  void SetIsSelected(bool value);

  Ref<Label> label;
  std::string defaultText;  // shown while empty
  bool password = false;    // shows dots
  int limit = 0;            // characters; 0: any number
  EventList onChange, onSubmit;  // submit: Enter
  static Ref<TextInput> Current();

  void OnSelect(bool selected) override;
  void OnKey(KeyCode key) override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(TypeInfo<TextInput>& type);

 private:
  void Show();
  std::string value_;
  bool started_ = false;
};

}  // namespace engine
