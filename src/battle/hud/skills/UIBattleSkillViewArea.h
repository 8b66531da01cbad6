// The shapes on the ground that show where an aimed skill will reach.
#pragma once

#include <array>
#include <optional>

namespace Tolvane {

struct SkillProperty;

// The shapes point along their local x axis, and their materials give them their sizes.
class UIBattleSkillViewArea {
 public:
  static constexpr Color kAimColor{0, 1, 1, 1};

  UIBattleSkillViewArea();
  ~UIBattleSkillViewArea();
  UIBattleSkillViewArea(const UIBattleSkillViewArea&) = delete;

  void SetColor(Color color);
  // `aim` is the stick's deflection, of length 1 at its rim: x to the right of the screen, z away from the camera.
  void draw(const SkillProperty& skill, Vec3 heroFeet, Vec3 aim);
  void hide();
  bool isShow() const { return view_ && view_->ActiveSelf(); }
  std::optional<Vec3> releaseData(const SkillProperty& skill) const;  // the aimed point, if that kind of range has one

 private:
  enum Shape { kLane, kRange, kSpot, kSector, kShapeCount };

  static bool IsShown(Shape shape, int rangeKind);
  void drawViewHide(int rangeKind);
  void LayAimedShape(const SkillProperty& skill, Vec3 aim) const;
  void SetNumber(Shape shape, const char* property, float value) const;

  Ref<SceneObject> view_;
  std::array<Ref<SceneObject>, kShapeCount> shapes_;
  Color color_ = kAimColor;
  bool viewChange_ = true;  // visibility and tint have to be applied again
};

}  // namespace Tolvane
