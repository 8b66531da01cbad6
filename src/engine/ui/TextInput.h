#pragma once

#include <string>
#include <string_view>

#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Label;
class Widget;

// A line of text that the player types. It never counts as markup.
class TextInput : public Component, public UiHandler {
 public:
  const std::string& Value() const { return value_; }
  void SetValue(std::string_view value);
  bool IsSelected() const;
  void SetIsSelected(bool value);
  const std::string& DefaultText() const { return defaultText_; }
  void SetDefaultText(const std::string& text);  // shown while the input is empty

  Ref<Label> label;
  Ref<Widget> focusMark;  // shown while the player types
  Color textColor{1, 1, 1, 1};
  Color defaultColor{0, 0, 0, 0};  // of the default text; while it is transparent the label keeps its own colour
  bool password = false;           // shows dots
  int limit = 0;                   // characters; 0: any number
  EventList onChange, onSubmit;    // submit: Enter
  static Ref<TextInput> Current();

  void OnPress(bool down) override;
  void OnSelect(bool selected) override;
  void OnKey(KeyCode key) override;
  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  static void Describe(TypeInfo<TextInput>& type);

 private:
  void TakeValue(std::string_view value);  // For templates: before Awake it notifies nobody.
  std::string Allowed(std::string_view value) const;
  void TakeTyped();
  void EraseLast();
  void Show();
  std::string LastFitting(const std::u32string& letters) const;

  std::string value_, defaultText_;
  bool awake_ = false;
  int typedFrame_ = -1;  // The last frame whose typed text it has consumed.
  float eraseIn_ = 0;    // Seconds until a held backspace erases the next character.
};

}  // namespace engine
