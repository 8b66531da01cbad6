#include "ui/widgets/text/CustomInput.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"

namespace Tolvane::Mirel::View::Common {

const std::string& CustomInput::GetText() const { return Input->Value(); }

void CustomInput::ClearInput() {
  Input->SetIsSelected(true);
  Label->SetText(DefaultText);
  Input->SetValue("");
  ShowClear(false);
}

void CustomInput::Start() {
  ShowFocus(false);
  ShowClear(false);
}

void CustomInput::Update() {
  if (Input->IsSelected() != isActive_) ShowFocus(!isActive_);
  // Pressing the clear button takes the focus from the field, and the button must stay until its click has come.
  const bool wanted = isActive_ ? !GetText().empty() : isShowClear_ && engine::UiEvents::Selected() == ButtonObj;
  if (wanted != isShowClear_) ShowClear(wanted);
}

void CustomInput::ShowFocus(bool focused) {
  isActive_ = focused;
  ActiveBG->Owner()->SetActive(focused);
  DisactiveBG->Owner()->SetActive(!focused);
}

void CustomInput::ShowClear(bool shown) {
  isShowClear_ = shown;
  ButtonObj->SetActive(shown);
}

void CustomInput::Describe(engine::TypeInfo<CustomInput>& type) {
  FIELDS(ActiveBG, DisactiveBG, Input, Label);
  OPTIONALS(Button);
  FIELDS(ButtonObj, DefaultText);
  METHODS(GetText, ClearInput, InputChanged);
}

}  // namespace Tolvane::Mirel::View::Common
