// The base of the HUD's windows, and what they use to fill their templates.
#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

// A template may lack any control, so all of these accept null and then do nothing.
namespace Hud {

using ScreenTools::Child;
using ScreenTools::FadeIn;
using ScreenTools::SetAlpha;
using ScreenTools::SetFill;
using ScreenTools::SetSpriteName;
using ScreenTools::SetText;
using ScreenTools::SetTint;
using ScreenTools::Show;

Vec3 PositionOf(const Ref<SceneObject>& object);  // local
void SetPosition(const Ref<SceneObject>& object, Vec3 position);
void SetX(const Ref<SceneObject>& object, float x);
void SetAngle(const Ref<SceneObject>& object, float degrees);  // counter-clockwise on the screen

// Allocates nothing while the text stays the same, so it may run in every frame.
template <class... T>
void FormatText(const Ref<engine::Label>& label, fmt::format_string<T...> format, T&&... values) {
  fmt::memory_buffer text;
  fmt::format_to(fmt::appender(text), format, std::forward<T>(values)...);
  SetText(label, {text.data(), text.size()});
}
void SetIcon(const Ref<engine::Sprite>& sprite, const std::string& name, int outfit = 1);  // also picks its atlas
void SetMobPortrait(const Ref<engine::Sprite>& sprite, int64_t mobID);  // empty, with an error line, without a row
void EaseFill(const Ref<engine::Sprite>& sprite, float amount, float share);  // that share of the way to `amount`

void NotifyLessonOfDrag(const Ref<SceneObject>& control);  // that a drag on its button has ended
void Replay(const Ref<SceneObject>& effect);               // shows it from its beginning

float Ratio(float value, float maximum);  // 0 without a positive maximum or a finite result

}  // namespace Hud

// `show` and `hide` here switch an open window. GUtilUISuper::show<T> opens one.
class HudWindow : public GUtilUISuper {
 public:
  virtual void show() { Owner()->SetActive(true); }
  virtual void hide() { Owner()->SetActive(false); }

  static void Describe(engine::TypeInfo<HudWindow>& type);

 protected:
  void HangAtTopLeft(Vec3 position);
  void StayHiddenWithHud();  // for a window that may open while the HUD is hidden
  Ref<SceneObject> Part(std::string_view path) const { return Owner()->FindChild(path); }
  template <class T>
  Ref<T> Part(std::string_view path) const {
    return Hud::Child<T>(Owner(), path);
  }
};

}  // namespace Tolvane
