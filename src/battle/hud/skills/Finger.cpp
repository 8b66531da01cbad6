#include "battle/hud/skills/Finger.h"

#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/ui/UiEvents.h"
#include "ui/framework/MngrUI.h"

namespace Tolvane {
namespace {

Vec2 ScreenPixels() { return Vec2(engine::Screen::Width(), engine::Screen::Height()); }
Vec2 UnitsPerPixel() { return Vec2(MngrUI::screenWidth(), MngrUI::screenHeight()) / ScreenPixels(); }
Vec2 CornerPixel() { return {ScreenPixels().x - MngrUI::iPhoneXCut(), 0}; }

}  // namespace

Vec3 Finger::ToCornerUnits(Vec2 pixel) { return {(pixel - CornerPixel()) * UnitsPerPixel(), 0}; }
Vec2 Finger::ToPixel(Vec3 cornerUnits) { return Vec2(cornerUnits) / UnitsPerPixel() + CornerPixel(); }

void Finger::FollowPress() { touchID_ = engine::UiEvents::Touch().id; }

Vec2 Finger::Position() const {
  const engine::Touch* touch = engine::Input::Find(touchID_);
  return touch ? touch->position : Vec2(0);
}

bool Finger::IsLifted() const {
  const engine::Touch* touch = engine::Input::Find(touchID_);
  return !touch || IsOver(*touch);
}

}  // namespace Tolvane
