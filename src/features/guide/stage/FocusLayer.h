// Points the player at one control: darkness with a hole around it, a pointer and a tip.
#pragma once

#include <string>

#include "features/guide/Stage.h"

namespace engine {
class Anchor;
}

namespace Tolvane::Mirel::Guide::Content {

// Positions are in the units of the interface's root; offsets move only the pointer and the tip.
class FocusLayer : public engine::Component {
 public:
  using FocusStyle = Stage::FocusStyle;
  struct Region {  // its top left corner and size
    float x = 0, y = 0, w = 0, h = 0;
  };

  void FocusOnUIWidget(Ref<SceneObject> widgetObj, FocusStyle style, int focusOffsetX, int focusOffsetY);
  void FocusOnCollider(Ref<SceneObject> colliderObj, FocusStyle style, int focusOffsetX, int focusOffsetY);
  // They keep the focus on a target that moves, and never end by themselves.
  engine::Routine AutoFocusOnUIWidget(Ref<SceneObject> widgetObj, FocusStyle style, int focusOffsetX, int focusOffsetY);
  engine::Routine AutoFocusOnCollider(Ref<SceneObject> colliderObj, FocusStyle style, int focusOffsetX,
                                      int focusOffsetY);
  void ShowTip(const std::string& word, int focusOffsetX, int focusOffsetY);
  void Reset();

  void SetFocusOnLottery(bool val) { isFocusOnLotteryScene_ = val; }  // targets are seen by the draw scene's camera
  bool GetFocusOnLottery() const { return isFocusOnLotteryScene_; }
  Region ReCaculateWidget(Ref<SceneObject> widgetObj) const;

  bool isHiding = false;                                 // since the last reset: hole and pointer are not placed
  float focusX = 0, focusY = 0, focusW = 0, focusH = 0;  // the hole, as a Region
  float tipOffsetRight = 60, tipOffsetLeft = 40;         // from the pointer to a tip on that side of it

  // Set by the template
  Ref<SceneObject> dynamicMask;
  Ref<SceneObject> topMask, rightMask, bottomMask, leftMask;  // each reaches outwards from a corner of the hole
  Ref<SceneObject> clickPoint;
  Ref<SceneObject> focusAni;  // may be absent
  Ref<SceneObject> tipObj;
  Ref<engine::Widget> tipBg;
  Ref<engine::Anchor> tipTail;
  Ref<engine::Label> tipText;

  static void Describe(engine::TypeInfo<FocusLayer>& type);

 private:
  using Place = void (FocusLayer::*)(Ref<SceneObject>, FocusStyle, int, int);

  engine::Routine AutoFocus(Ref<SceneObject> target, Place place, FocusStyle style, int focusOffsetX, int focusOffsetY);
  static void BringIntoView(const SceneObject& target);
  Region ReCaculatWidgetInLottery(Ref<SceneObject> widgetObj);
  static Region ReCaculatBoxCollider(Ref<SceneObject> colliderObj);
  void SetFocusRegion(const Region& target);
  void RelocateDynamicMask();
  void RelocateClickPoint(FocusStyle style, int focusOffsetX, int focusOffsetY);
  void ShowDragHand(Vec3 position);
  Vec3 PointerPosition(int focusOffsetX, int focusOffsetY) const;
  void AutoAdjustTipPosAndDirection(int focusOffsetX, int focusOffsetY);
  float WayPastTarget(float pointerY, bool isRight, bool isBelow) const;
  Ref<engine::Camera> LotteryCamera();

  bool isFocusOnLotteryScene_ = false;
  Ref<engine::Camera> lotteryCam_;
  Ref<SceneObject> dragAni_;  // made on first use
};

}  // namespace Tolvane::Mirel::Guide::Content
