#include "ui/widgets/layout/ScreenAdapters.h"

#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiCamera.h"
#include "ui/framework/MngrUI.h"
#include "ui/widgets/UIStyle.h"

namespace Tolvane {
namespace {

float AspectRatio() { return static_cast<float>(engine::Screen::Width()) / engine::Screen::Height(); }

// Where the screen's shape lies between two aspect ratios, as 0..1.
float ShareOfAspect(float from, float to) { return std::clamp((AspectRatio() - from) / (to - from), 0.0f, 1.0f); }

// Even sizes keep centred widgets on whole pixels.
int EvenAbove(float size) {
  const int whole = static_cast<int>(size);
  return whole + (whole & 1);
}

template <class Records, class T>
void RecordOnce(Records& records, const Ref<T>& rect, Vec2 size) {
  if (std::ranges::any_of(records, [&](const auto& record) { return record.first == rect; })) return;
  records.push_back({rect, {rect->Owner()->LocalPosition(), size}});
}

}  // namespace

void UIScreenAutoSizeBase::OnEnable() {
  ResizeAll();
  SetEnabled(false);
}

Vec2 UIScreenAutoSizeBase::AdaptedSize(Vec2 initSize) const {
  const Vec2 gain = Vec2(MngrUI::screenWidth(), MngrUI::screenHeight()) - _screenSize;
  Vec2 size = glm::ceil(initSize + gain * Vec2(_autoWidth, _autoHeight));
  if (_autoSizeScale && (_autoWidth || _autoHeight) && initSize.x > 0 && initSize.y > 0) {
    size.x = std::max(size.x, std::floor(size.y * initSize.x / initSize.y));
    size.y = std::max(size.y, std::floor(size.x * initSize.y / initSize.x));
  }
  return size;
}

void UIScreenAutoSizeBase::Describe(engine::TypeInfo<UIScreenAutoSizeBase>& type) {
  FIELDS(_screenSize, _autoSizeScale, _autoWidth, _autoHeight);
}

void UIScreenAutoSize::initData() {
  for (const auto& widget : Owner()->GetAllInChildren<engine::Widget>())
    RecordOnce(initDataWidget_, widget, Vec2(widget->Width(), widget->Height()));
}

void UIScreenAutoSize::resize(Ref<engine::Widget> widget, const UIScreenAutoSizeWidget& data) const {
  if (!widget) return;
  const Vec2 size = AdaptedSize(data.initSize);
  widget->SetWidth(EvenAbove(size.x));
  widget->SetHeight(EvenAbove(size.y));
}

void UIScreenAutoSize::ResizeAll() {
  for (const auto& [widget, data] : initDataWidget_) resize(widget, data);
}

void UIScreenAutoSize4Panel::initData() {
  for (const auto& panel : Owner()->GetAll<engine::Panel>()) {
    const engine::Vec4 region = panel->BaseRegion();
    if (panel->ClipMode() == engine::Clipping::Soft) RecordOnce(initDataPanel_, panel, {region.z, region.w});
  }
}

void UIScreenAutoSize4Panel::resize(Ref<engine::Panel> panel, const UIScreenAutoSizeWidget& data) const {
  if (!panel) return;
  const Vec2 size = AdaptedSize(data.initSize);
  Vec2 centre(panel->BaseRegion());
  if (_autoPivot == engine::Side::TopLeft) centre = {size.x / 2, -size.y / 2};
  if (_autoPivot == engine::Side::BottomLeft) centre = size / 2.0f;
  panel->SetBaseRegion({centre, size});
}

void UIScreenAutoSize4Panel::ResizeAll() {
  for (const auto& [panel, data] : initDataPanel_) resize(panel, data);
}

void UIScreenAutoSize4Panel::Describe(engine::TypeInfo<UIScreenAutoSize4Panel>& type) { FIELDS(_autoPivot); }

namespace Mirel::View::Panel {
namespace {

constexpr float kDesignRatio = UIConstant::SCREEN_ASPECT_RATIO_EDITOR;
constexpr float kWidestRatio = UIConstant::SCREEN_ASPECT_RATIO_FROM;
constexpr float kNarrowestRatio = UIConstant::SCREEN_ASPECT_RATIO_TO;

}  // namespace

void UIScaleAdaptive::Update() {
  const bool isWide = AspectRatio() >= kDesignRatio;
  const float share = ShareOfAspect(kDesignRatio, isWide ? kWidestRatio : kNarrowestRatio);
  const float scale = glm::mix(editorScale_, isWide ? fromScale : toScale, share);
  Owner()->SetLocalScale({scale, scale, 1});
}

void UIScaleAdaptive::Describe(engine::TypeInfo<UIScaleAdaptive>& type) { FIELDS(fromScale, toScale); }

void UIScaleParticles::Start() {
  for (const auto& particles : Owner()->GetAllInChildren<engine::ParticleSystem>())
    particles->SetScaleWithParents(true);
  cacheInitScale_ = Owner()->LocalScale().x;
}

void UIScaleParticles::LateUpdate() {
  const float factor = glm::mix(SIZE_FROM, SIZE_TO, ShareOfAspect(kWidestRatio, kNarrowestRatio));
  Owner()->SetLocalScale(Vec3(cacheInitScale_ * factor));
}

void UIClipPlaneWidget::Resize() {
  if (!cam) return;
  MoveToViewCentre();
  Owner()->SetRotation(cam->Owner()->Rotation());
  Owner()->SetLocalScale(Vec3(1));

  const float height = 2 * std::tan(glm::radians(cam->FieldOfView()) / 2) * dist;
  const float usedPixels = engine::Screen::Width() - (isSideCut ? 2 * MngrUI::iPhoneXCut() : 0);
  const Vec2 unit(Owner()->WorldScale());
  if (unit.x == 0 || unit.y == 0) return;
  SetWidth(engine::Truncate(height * usedPixels / engine::Screen::Height() / unit.x));
  SetHeight(engine::Truncate(height / unit.y));
}

void UIClipPlaneWidget::MoveToViewCentre() {
  dist = glm::distance(cam->Owner()->Position(), Owner()->Position());
  Owner()->SetPosition(cam->ViewportToWorld({0.5f, 0.5f, dist}));
}

void UIClipPlaneWidget::Update() {
  if (!runOnlyOnce)
    Resize();
  else if (cam)
    MoveToViewCentre();
}

void UIClipPlaneWidget::Describe(engine::TypeInfo<UIClipPlaneWidget>& type) {
  OPTIONALS(cam);
  FIELDS(runOnlyOnce, isSideCut);
  METHODS(Resize);
}

void UIScaleWhenOffsetZ::Start() {
  const auto& cameras = engine::UiCamera::All();
  if (!uiCam && !cameras.empty()) uiCam = cameras.front()->Owner()->Get<engine::Camera>();
  cachePos = Owner()->Position();
}

void UIScaleWhenOffsetZ::Describe(engine::TypeInfo<UIScaleWhenOffsetZ>& type) { FIELDS(offsetZ); }

void UIScreenAdapting::Describe(engine::TypeInfo<UIScreenAdapting>& type) { FIELDS(pivot, size); }

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
