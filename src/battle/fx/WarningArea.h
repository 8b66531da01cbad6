// The shapes on the ground that fill up while a skill charges. RendererUtil creates them.
#pragma once

#include "battle/fx/RendererUtil.h"

namespace Tolvane {

// Turns from orange to red while it fills, holds, fades and destroys itself.
class WarningArea : public BaseRenderer {
 public:
  void reset();  // applies the size and starts again
  void refresh();
  void OnBreak();  // the master's cast was broken: skips to the fade
  void Remove() { engine::Destroy(Owner()); }

  void Start() override;
  void Update() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<WarningArea>& type);

  float afterdelay = 0;                              // seconds for which it holds when full
  bool limitByBlock = false;                         // it ends before obstacles
  PauseType _PauseType = PauseType::SkillAndButton;  // without a master
  Color tintColor{0.5f, 0.25f, 0, 0.5f};

 protected:
  virtual void ApplySize() {}
  virtual void setColor(Color tint) {}
  virtual void SetFill(float share) {}

 private:
  float timer_ = 0;
  float runingTime_ = 0;  // since the interruption
};

// A sector ahead of its object, or a full circle.
class WarningAreaCircle : public WarningArea {
 public:
  static constexpr float DEF_RADIUS = 6;  // of the disc's mesh

  WarningAreaCircle() { limitByBlock = true; }
  static void Describe(engine::TypeInfo<WarningAreaCircle>& type);

  float halfSideAngles = 180;
  float radius = 0;
  Ref<engine::Renderer> round;
  Ref<SceneObject> leftLine, rightLine;  // for a disc that does not draw the sector's edges itself

 private:
  void ApplySize() override;
  void PlaceEdge(const Ref<SceneObject>& line, float side) const;
  void setColor(Color tint) override;
  void SetFill(float share) override;

  float clipRadius_ = 0;  // in the disc's texture coordinates
};

// A lane ahead of its object.
class WarningAreaSqr : public WarningArea {
 public:
  static constexpr float DEF_WIDTH = 12, DEF_HEIGHT = 12;  // the units of the shader's clip values

  static void Describe(engine::TypeInfo<WarningAreaSqr>& type);

  float width = 0, height = 0;
  Ref<engine::Renderer> sqr;

 private:
  void ApplySize() override;
  void setColor(Color tint) override;
  void SetFill(float share) override;

  float clipHeight_ = 0;
};

}  // namespace Tolvane
