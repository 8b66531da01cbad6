// A text field with a background for its focus and a button that clears it. The kit's part is "clearInput".
#pragma once

#include <string>

namespace Tolvane::Mirel::View::Common {

class CustomInput : public engine::Component {
 public:
  const std::string& GetText() const;
  void ClearInput();  // leaves the focus in the field
  void InputChanged() {}

  Ref<engine::Sprite> ActiveBG;
  Ref<engine::Sprite> DisactiveBG;
  Ref<engine::TextInput> Input;
  Ref<engine::Label> Label;  // shows the placeholder
  Ref<engine::Button> Button;
  Ref<SceneObject> ButtonObj;  // the clear button
  std::string DefaultText;     // the placeholder that a clear restores

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<CustomInput>& type);

 private:
  void ShowFocus(bool focused);
  void ShowClear(bool shown);

  bool isActive_ = false;
  bool isShowClear_ = false;
};

}  // namespace Tolvane::Mirel::View::Common
