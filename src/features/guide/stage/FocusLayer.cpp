#include "features/guide/stage/FocusLayer.h"

#include "assets/AssetsManager.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTween.h"
#include "ui/widgets/layout/UIFocusHelper.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using engine::Box2;
using engine::Side;
using Region = FocusLayer::Region;

Region RegionOf(const Box2& box) { return {box.min.x, box.max.y, box.Size().x, box.Size().y}; }

// Around the widget's corners, each brought into the units of the interface's root.
template <class Convert>
Region RegionOf(const Ref<SceneObject>& widgetObj, Convert toRoot) {
  const auto corners = widgetObj->Get<engine::Widget>()->WorldCorners();
  Box2 box{toRoot(corners[0]), toRoot(corners[0])};
  for (const Vec3& corner : corners) box.Add(Vec2(toRoot(corner)));
  return RegionOf(box);
}

// Of all its rows. A label that is too low for them shrinks its letters.
float HeightOf(const engine::Label& label) {
  engine::TextStyle style = label.GetTextStyle();
  style.height = 0;
  return engine::TextLayout::Size(engine::TextLayout::Wrap(label.Text(), style).text, style).y;
}

Ref<SceneObject> GridOf(const engine::ScrollView& view) {
  const SceneObject& content = *view.Owner();
  for (int i = 0; i < content.ChildCount(); ++i) {
    const Ref<SceneObject> child = content.Child(i);
    if (child->ActiveInHierarchy() && child->Get<engine::Grid>()) return child;
  }
  return nullptr;
}

}  // namespace

// Following a target

engine::Routine FocusLayer::AutoFocusOnUIWidget(Ref<SceneObject> widgetObj, FocusStyle style, int focusOffsetX,
                                                int focusOffsetY) {
  return AutoFocus(widgetObj, &FocusLayer::FocusOnUIWidget, style, focusOffsetX, focusOffsetY);
}

engine::Routine FocusLayer::AutoFocusOnCollider(Ref<SceneObject> colliderObj, FocusStyle style, int focusOffsetX,
                                                int focusOffsetY) {
  return AutoFocus(colliderObj, &FocusLayer::FocusOnCollider, style, focusOffsetX, focusOffsetY);
}

engine::Routine FocusLayer::AutoFocus(Ref<SceneObject> target, Place place, FocusStyle style, int focusOffsetX,
                                      int focusOffsetY) {
  while (true) {
    co_await engine::NextFrame();
    if (!target) continue;
    BringIntoView(*target);
    if (!isHiding) (this->*place)(target, style, focusOffsetX, focusOffsetY);
    if (tipObj->ActiveSelf()) AutoAdjustTipPosAndDirection(focusOffsetX, focusOffsetY);
  }
}

void FocusLayer::BringIntoView(const SceneObject& target) {
  const Ref<engine::DragScrollView> item = target.Get<engine::DragScrollView>();
  const Ref<engine::ScrollView> view = item ? item->View() : nullptr;
  const Ref<SceneObject> grid = view ? GridOf(*view) : nullptr;
  if (grid) Stage::GetInstance()->LocateItemInScrollView(view, grid->ToLocal(target.Position()), grid);
}

// Its place

FocusLayer::Region FocusLayer::ReCaculateWidget(Ref<SceneObject> widgetObj) const {
  return RegionOf(widgetObj, UIFocusHelper::GetUIRoot_localPosByWorldPos);
}

FocusLayer::Region FocusLayer::ReCaculatWidgetInLottery(Ref<SceneObject> widgetObj) {
  const Ref<engine::Camera> camera = LotteryCamera();
  if (!camera) return ReCaculateWidget(widgetObj);
  return RegionOf(widgetObj, [&camera](Vec3 corner) {
    return UIFocusHelper::GetUIRoot_localPosByScreenPos(camera->WorldToScreen(corner));
  });
}

Ref<engine::Camera> FocusLayer::LotteryCamera() {
  if (lotteryCam_) return lotteryCam_;
  for (const Ref<engine::Camera>& camera : engine::FindAll<engine::Camera>()) {
    const Ref<SceneObject> parent = camera->Owner()->Parent();
    if (parent && parent->Name() == "Kismet") lotteryCam_ = camera;
  }
  if (!lotteryCam_) engine::Log::Error("cant find target lottery cam");
  return lotteryCam_;
}

FocusLayer::Region FocusLayer::ReCaculatBoxCollider(Ref<SceneObject> colliderObj) {
  const engine::Bounds bounds = colliderObj->Get<engine::BoxCollider>()->WorldBounds();
  return RegionOf({UIFocusHelper::GetUIRoot_localPosByWorldPos(bounds.min),
                   UIFocusHelper::GetUIRoot_localPosByWorldPos(bounds.max)});
}

void FocusLayer::SetFocusRegion(const Region& target) {
  constexpr float kMargin = 8;
  focusX = target.x - kMargin;
  focusY = target.y + kMargin;
  focusW = target.w + 2 * kMargin;
  focusH = target.h + 2 * kMargin;
}

void FocusLayer::FocusOnUIWidget(Ref<SceneObject> widgetObj, FocusStyle style, int focusOffsetX, int focusOffsetY) {
  if (style != FocusStyle::Invisible)
    SetFocusRegion(isFocusOnLotteryScene_ ? ReCaculatWidgetInLottery(widgetObj) : ReCaculateWidget(widgetObj));
  if (style == FocusStyle::Default) RelocateDynamicMask();
  RelocateClickPoint(style, focusOffsetX, focusOffsetY);
}

void FocusLayer::FocusOnCollider(Ref<SceneObject> colliderObj, FocusStyle style, int focusOffsetX, int focusOffsetY) {
  using enum FocusStyle;
  if (style != Invisible) SetFocusRegion(ReCaculatBoxCollider(colliderObj));
  if (style == Default || style == DragHand || style == ClickFocus) RelocateDynamicMask();
  RelocateClickPoint(style, focusOffsetX, focusOffsetY);
}

// What the player sees

void FocusLayer::RelocateDynamicMask() {
  const float right = focusX + focusW, bottom = focusY - focusH;
  dynamicMask->SetActive(true);
  topMask->SetLocalPosition({focusX, focusY, 0});
  rightMask->SetLocalPosition({right, focusY, 0});
  bottomMask->SetLocalPosition({right, bottom, 0});
  leftMask->SetLocalPosition({focusX, bottom, 0});
}

Vec3 FocusLayer::PointerPosition(int focusOffsetX, int focusOffsetY) const {
  return {focusOffsetX + focusX + focusW / 2, focusOffsetY + focusY - focusH / 2, 0};
}

void FocusLayer::RelocateClickPoint(FocusStyle style, int focusOffsetX, int focusOffsetY) {
  using enum FocusStyle;
  if (style == None) return;
  const bool isPointing = style == Default || style == ClickFocus || style == InvisibleMaskButShowClick;
  clickPoint->SetActive(isPointing);
  if (isPointing) clickPoint->SetLocalPosition(PointerPosition(focusOffsetX, focusOffsetY));
  if (style == DragHand) ShowDragHand(PointerPosition(focusOffsetX, focusOffsetY));
}

void FocusLayer::ShowDragHand(Vec3 position) {
  if (!dragAni_) {
    const auto hand = AssetsManager::LoadResources("prefab/parts/DragAnim/DragAnim", AssetsManager::AssetsType::Mob);
    if (!hand) return;
    dragAni_ = engine::AddChild(clickPoint->Parent(), hand);
  }
  dragAni_->SetActive(true);
  dragAni_->SetLocalPosition(position);
}

void FocusLayer::ShowTip(const std::string& word, int focusOffsetX, int focusOffsetY) {
  tipText->SetText(word);
  tipObj->SetActive(true);
  AutoAdjustTipPosAndDirection(focusOffsetX, focusOffsetY);
  const Ref<engine::TweenScale> pop = tipObj->Get<engine::TweenScale>();
  pop->ResetToBeginning();
  pop->PlayForward();
}

// The tip stands towards the middle of the screen, and its tail at the corner that is nearest to the target.
void FocusLayer::AutoAdjustTipPosAndDirection(int focusOffsetX, int focusOffsetY) {
  constexpr Side kCorners[2][2] = {{Side::TopLeft, Side::TopRight}, {Side::BottomLeft, Side::BottomRight}};
  constexpr float kTextMargins = 44, kOverlap = 8;
  const Vec3 target = PointerPosition(focusOffsetX, focusOffsetY);
  const bool isRight = target.x > 0, isBelow = target.y < 0;
  const float distance = isRight ? tipOffsetLeft : tipOffsetRight;
  const Vec2 inwards(isRight ? -1 : 1, isBelow ? 1 : -1);
  tipObj->SetLocalPosition(target + Vec3(inwards * distance, 0));

  const float way = std::max(distance, WayPastTarget(target.y, isRight, isBelow));
  tipBg->Owner()->SetLocalPosition({inwards.x * (kOverlap - distance), inwards.y * (way - distance), 0});
  tipBg->SetPivot(kCorners[isBelow][isRight]);
  tipBg->SetHeight(static_cast<int>(HeightOf(*tipText) + kTextMargins));
  tipTail->SetCorner(kCorners[isBelow][isRight]);
  tipTail->SetPixelOffset(glm::abs(tipTail->PixelOffset()) * Vec2(inwards.x, -inwards.y));
  tipTail->Owner()->SetLocalScale({1, inwards.y, 1});
}

// How far from the pointer's tip a bubble covers neither the hole nor the pointer, which reaches to the lower right.
float FocusLayer::WayPastTarget(float pointerY, bool isRight, bool isBelow) const {
  constexpr float kTail = 26, kPointer = 104;
  const float edge = isBelow ? focusY - pointerY : pointerY - (focusY - focusH);
  const float hole = focusH > 0 ? edge + kTail : 0;
  return isRight || isBelow ? hole : std::max(hole, kPointer);
}

void FocusLayer::Reset() {
  isHiding = true;
  if (dragAni_) dragAni_->SetActive(false);
  if (focusAni) focusAni->SetActive(false);
  for (const Ref<SceneObject>& part : {dynamicMask, clickPoint, tipObj}) part->SetActive(false);
  focusX = focusY = focusW = focusH = 0;
}

void FocusLayer::Describe(engine::TypeInfo<FocusLayer>& type) {
  FIELDS(tipOffsetRight, tipOffsetLeft, dynamicMask, topMask, rightMask, bottomMask, leftMask, clickPoint, tipObj,
         tipBg, tipTail, tipText);
  OPTIONALS(focusAni);
}

}  // namespace Tolvane::Mirel::Guide::Content
