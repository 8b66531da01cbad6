#pragma once

#include <memory>

#include "engine/base/Signal.h"
#include "engine/ui/UiRect.h"

namespace engine {

struct PanelContent;

enum class Clipping { None, Soft, ConstrainOnly };

// Draws the widgets below it, down to the next panel, at one place in the drawing order. Disabled, it draws nothing.
class Panel : public UiRect {
 public:
  Panel();
  ~Panel() override;
  static Ref<Panel> Of(Ref<SceneObject> object);  // Returns the nearest one above, adding one if there is none.

  int Depth() const { return depth_; }  // 0 takes that of the panel around it, and so lies directly above it
  void SetDepth(int value);
  int FinalDepth() const;
  int SortingOrder() const { return sortingOrder_; }
  void SetSortingOrder(int value);
  int StartQueue() const;  // of the latest layout
  int DrawCalls() const;

  Clipping ClipMode() const { return clipMode_; }
  void SetClipMode(Clipping value) { clipMode_ = value; }
  Vec4 BaseRegion() const { return baseRegion_; }  // centre x, y, width, height; width 0 is the whole screen
  void SetBaseRegion(Vec4 value) { baseRegion_ = value; }
  Vec2 ClipOffset() const { return clipOffset_; }
  void SetClipOffset(Vec2 value) { clipOffset_ = value; }
  Vec2 Softness() const { return softness_; }  // width of the faded edge
  void SetSoftness(Vec2 value) { softness_ = value; }
  Vec4 FinalRegion() const;  // without clipping the whole screen
  float Width() const { return FinalRegion().z; }
  float Height() const { return FinalRegion().w; }

  // How far a box of the panel's space must move to lie inside the region, short of its soft edge. A larger one has to
  // cover it.
  Vec3 ConstrainOffset(Vec2 min, Vec2 max) const;
  bool Constrain(Ref<SceneObject> node, bool now);  // Moves or springs the node inside; false if it already is.

  Box2 LocalArea() const override;
  void MarkChanged() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  static void Describe(TypeInfo<Panel>& type);

 protected:
  void SetLocalArea(const Box2& area) override;

 private:
  friend class UiLayout;
  friend class UiPointer;
  int depth_ = 0, sortingOrder_ = 0;
  Clipping clipMode_ = Clipping::None;
  Vec4 baseRegion_{0, 0, 0, 0};
  Vec2 clipOffset_, softness_;
  std::unique_ptr<PanelContent> content_;  // its widgets and draw calls
};

// Pulls a panel's object to a place, and its clip the other way, so that the clip stands still.
class PanelSpring : public Component {
 public:
  static Ref<PanelSpring> Begin(Ref<SceneObject> panel, Vec3 to, float strength);

  Vec3 target;
  float strength = 10;
  bool ve = false;  // the last step went upwards
  Signal<> OnFinished;

  void Update() override;
  static void Describe(TypeInfo<PanelSpring>& type);
};

}  // namespace engine
