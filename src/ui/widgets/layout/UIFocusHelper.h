// Converts positions to the space of the interface's root, for frames that point at something.
#pragma once

#include "engine/input/Screen.h"
#include "ui/widgets/UIStyle.h"

namespace Tolvane {

// Both follow the window's present size.
struct UIFocusHelper {
  static constexpr float ConstrainScreenW = Mirel::View::Panel::UIConstant::SCREEN_EDITOR_WIDTH;
  static constexpr float ConstrainScreenH = Mirel::View::Panel::UIConstant::SCREEN_EDITOR_HEIGHT;
  static constexpr float ConstrainScreenRatio = ConstrainScreenW / ConstrainScreenH;
  static constexpr Vec3 UIRoot_offset{1000, 0, 0};  // the lobby's root in the world

  static float CurrentScreenRatio() { return static_cast<float>(engine::Screen::Width()) / engine::Screen::Height(); }
  static Vec3 ScreenCenter() { return {engine::Screen::Width() / 2, engine::Screen::Height() / 2, 0}; }

  // The interface is two world units high. That of a battle stands elsewhere than the lobby's.
  static Vec3 GetUIRoot_localPosByWorldPos(Vec3 targetWorldPos) {
    const Ref<SceneObject> root = engine::Find("/UI Root (3D)");
    return (targetWorldPos - (root ? root->Position() : UIRoot_offset)) * (HeightInUnits() / 2);
  }

  static Vec3 GetUIRoot_localPosByScreenPos(Vec3 screenPos) {
    return Vec3(Vec2(screenPos - ScreenCenter()) * (HeightInUnits() / engine::Screen::Height()), 0);
  }

 private:
  static float HeightInUnits() { return std::max(ConstrainScreenH, ConstrainScreenW / CurrentScreenRatio()); }
};

}  // namespace Tolvane
