/*
 * Follows one touch by its finger number and converts between screen pixels and interface units
 * counted from a corner of the screen. FollowNewest chooses the touch; Position and IsLifted then
 * search the current touch list on each call, so no pointer to a touch is kept.
 */
#include "ui/hud/skills/Finger.h"

#include <ranges>

#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "ui/framework/MngrUI.h"

namespace Tolvane {
namespace {

using engine::TouchPhase;

Vec2 ScreenPixels() { return Vec2(engine::Screen::Width(), engine::Screen::Height()); }
Vec2 UnitsPerPixel() { return Vec2(MngrUI::screenWidth(), MngrUI::screenHeight()) / ScreenPixels(); }
Vec2 CornerPixel() { return {ScreenPixels().x - MngrUI::iPhoneXCut(), 0}; }

}  // namespace

Vec3 Finger::ToCornerUnits(Vec2 pixel) { return {(pixel - CornerPixel()) * UnitsPerPixel(), 0}; }
// Undoes ToCornerUnits: at 0.5 units per pixel and a corner at x 1900, pixel 1800 becomes -50
// units, and -50 / 0.5 + 1900 is 1800 again.
Vec2 Finger::ToPixel(Vec3 cornerUnits) { return Vec2(cornerUnits) / UnitsPerPixel() + CornerPixel(); }

bool Finger::FollowNewest() {
  // Of several touches begun together the last in the list wins; if none began, the former finger
  // stays chosen.
  for (const engine::Touch& touch : engine::Input::Touches() | std::views::reverse) {
    if (touch.phase != TouchPhase::Began) continue;
    _touchID = touch.finger;
    return true;
  }
  return false;
}

// A finger that is gone also gives zero, so ask IsLifted before relying on the position.
Vec2 Finger::Position() const {
  const engine::Touch* touch = Find();
  return touch ? touch->position : Vec2(0);
}

bool Finger::IsLifted() const {
  const engine::Touch* touch = Find();
  return !touch || touch->phase == TouchPhase::Ended || touch->phase == TouchPhase::Canceled;
}

const engine::Touch* Finger::Find() const {
  const auto touches = engine::Input::Touches();
  const auto touch = std::ranges::find(touches, _touchID, &engine::Touch::finger);
  return touch == touches.end() ? nullptr : &*touch;
}

}  // namespace Tolvane
