// What the two pause windows share: the level's name, their questions and the way their buttons come and go.
#pragma once

#include <span>

#include "battle/hud/HudWindow.h"
#include "config/RowTypes.h"
#include "core/Function.h"
#include "engine/math/Curve.h"

namespace Tolvane {

class UIAlert;

class PauseWindow : public HudWindow {
 public:
  static void StoreLayout(const std::vector<std::string>& sArg);  // the skill buttons' layout of that number
  static engine::Curve Overshoot() { return {{{0, 0, 0, 0}, {0.7f, 1.2f, 0.8f, 0.8f}, {1, 1, 1, 1}}}; }
  static engine::Curve SwingBack() { return {{{0, 0, 0, 0}, {0.3f, -0.1f, -0.1f, 0.1f}, {1, 1, 1, 1}}}; }

 protected:
  using Paths = std::span<const char* const>;
  static constexpr float kStagger = 0.0682f;  // seconds between two buttons
  static constexpr float kQuick = 0.24f, kSlow = 0.48f;
  static constexpr float kDrop = 200;

  static const TypeCsvInstance* CurrentLevel();                 // null without a play mode or its row
  static Ref<UIAlert> AskToRestart(Function yes, Function no);  // both return null without the alert's template
  static Ref<UIAlert> AskToQuit(Function yes, Function no);
  static void Restart();
  static bool CanQuit();  // the battle is not decided yet
  static void Quit();

  void ShowLevelName(std::string_view label) const;

  // Each moves a group of buttons, one after the other.
  void RiseIn(Paths buttons, float distance, float seconds) const;
  void RiseOut(Paths buttons) const;
  void DropOut(Paths buttons) const;
  // Fades the name and then `last`, for as long as that many buttons take, and destroys the window.
  void FadeOut(std::string_view name, Ref<SceneObject> last, size_t buttons);

  static void Slide(const Ref<SceneObject>& object, float up, float seconds, size_t turn, engine::Curve curve = {});
};

}  // namespace Tolvane
