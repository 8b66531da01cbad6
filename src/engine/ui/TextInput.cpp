#include "engine/ui/TextInput.h"

#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/math/Shapes.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

constexpr float kFirstRepeat = 0.4f, kRepeat = 0.05f;  // of a held key, in seconds
constexpr double kBlink = 0.5;
constexpr char32_t kDot = 0x2022;

Ref<TextInput> currentInput;

// In pixels, for the window in which an input method offers its letters.
Rect FieldOnScreen(const Ref<Label>& label) {
  Ref<Camera> camera = UiEvents::View();
  if (!label || !camera) return {};
  auto corners = label->WorldCorners();
  Vec3 low = camera->WorldToScreen(corners[0]), high = camera->WorldToScreen(corners[2]);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

Ref<TextInput> TextInput::Current() { return currentInput; }

void TextInput::SetValue(std::string_view value) {
  std::string allowed = Allowed(value);
  if (allowed == value_) return;
  value_ = std::move(allowed);
  Show();
  RunAs(currentInput, this, onChange);
}

std::string TextInput::Allowed(std::string_view value) const {
  std::string line(value);
  std::erase_if(line, [](char c) { return static_cast<unsigned char>(c) < 32; });
  return limit > 0 ? Text::Slice16(line, 0, limit) : line;
}

void TextInput::TakeValue(std::string_view value) {
  if (awake_)
    SetValue(value);
  else
    value_ = value;
}

void TextInput::SetDefaultText(const std::string& text) {
  defaultText_ = text;
  if (awake_) Show();
}

bool TextInput::IsSelected() const { return UiEvents::Selected() == Owner(); }

void TextInput::SetIsSelected(bool value) {
  if (value != IsSelected()) UiEvents::Select(value ? Owner() : nullptr);
}

// The player may have put the on-screen keyboard away since he chose the field.
void TextInput::OnPress(bool down) {
  if (down && ActiveAndEnabled() && IsSelected()) Input::BeginText(FieldOnScreen(label));
}

void TextInput::OnSelect(bool selected) {
  if (!ActiveAndEnabled() && selected) return;
  if (selected)
    Input::BeginText(FieldOnScreen(label));
  else
    Input::EndText();
  Show();
}

void TextInput::OnKey(KeyCode key) {
  if (!ActiveAndEnabled()) return;
  if (key == KeyCode::Return || key == KeyCode::KpEnter) {
    TakeTyped();
    RunAs(currentInput, this, onSubmit);
  }
  if (key != KeyCode::Backspace) return;
  EraseLast();
  eraseIn_ = kFirstRepeat;
}

void TextInput::Update() {
  if (!IsSelected()) return;
  TakeTyped();
  if (Input::Key(KeyCode::Backspace) && (eraseIn_ -= Time::UnscaledDelta()) <= 0) {
    EraseLast();
    eraseIn_ += kRepeat;
  }
  Show();
}

void TextInput::TakeTyped() {
  if (Input::TypedText().empty() || std::exchange(typedFrame_, Time::Frame()) == Time::Frame()) return;
  SetValue(value_ + Input::TypedText());
}

void TextInput::EraseLast() {
  std::u32string letters = Text::Points(value_);
  if (letters.empty()) return;
  letters.pop_back();
  SetValue(Text::FromPoints(letters));
}

void TextInput::Show() {
  if (focusMark) focusMark->SetAlpha(IsSelected() ? 1 : 0);
  if (!label) return;
  std::u32string letters = Text::Points(value_);
  if (password) letters.assign(letters.size(), kDot);
  std::string caret;
  if (IsSelected()) {
    letters += Text::Points(Input::Composition());
    caret = std::fmod(Time::UnscaledNow(), 2 * kBlink) < kBlink ? "|" : "[00000000]|[-]";
  }
  if (defaultColor.a > 0) label->SetTint(letters.empty() ? defaultColor : textColor);
  if (letters.empty()) return label->SetText(caret + defaultText_);
  label->SetText(TextLayout::Escape(LastFitting(letters)) + caret);
}

// A label that leaves out what does not fit shows the end, where the player types.
std::string TextInput::LastFitting(const std::u32string& letters) const {
  auto from = [&](size_t first) { return Text::FromPoints(std::u32string_view(letters).substr(first)); };
  size_t first = 0, end = letters.size();
  if (label->OverflowMethod() != Overflow::Clamp) return from(0);
  TextStyle style = label->GetTextStyle();
  while (first < end) {  // the smallest number of letters to leave out
    size_t middle = (first + end) / 2;
    if (TextLayout::Wrap(TextLayout::Escape(from(middle)) + "|", style).all)
      end = middle;
    else
      first = middle + 1;
  }
  return from(first);
}

void TextInput::Awake() { awake_ = true; }

void TextInput::Start() {
  if (label) label->SetMarkup(true);  // for the caret; what is typed is escaped
  value_ = Allowed(value_);
  Show();
}

void TextInput::OnDisable() {
  if (!IsSelected()) return;
  SetIsSelected(false);
  Input::EndText();  // a destroyed one is not told
}

void TextInput::Describe(TypeInfo<TextInput>& type) {
  type.Property("value", &TextInput::Value, &TextInput::TakeValue);
  type.Property("isSelected", &TextInput::IsSelected, nullptr);
  type.Property("defaultText", &TextInput::DefaultText, &TextInput::SetDefaultText);
  FIELDS(label, password, focusMark, textColor, defaultColor, limit, onChange, onSubmit);
  METHODS(SetIsSelected);
  type.Property("Current", &TextInput::Current, nullptr);
}

}  // namespace engine
