#include "ui/framework/layers/UIMixWidget.h"

#include "assets/AssetsManager.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using engine::Material;
using engine::Renderer;

// Each renderer belongs to the nearest component of the owner's class above it.
template <class Owner>
void PlaceOwnedRenderers(const Owner& owner, int sortingOrder, int queue) {
  const SceneObject& top = *owner.Owner();
  for (const Ref<Renderer>& renderer : top.GetAllInChildren<Renderer>(true)) {
    if (renderer->Owner()->GetInParents<Owner>().Get() != &owner) continue;
    renderer->SetSortingOrder(sortingOrder);
    for (const Asset<Material>& material : renderer->Materials()) {
      if (material) material->SetQueue(queue);
    }
  }
}

// Touches the materials only when the queue has changed.
void FollowQueue(SceneObject& object, int queue, std::optional<int>& applied) {
  if (std::exchange(applied, queue) != queue) object.GetOrAdd<UIMixDepthControl>()->UpdateChildrenDepth(queue);
}

Asset<Material> CopyOfMaterial(const char* path) {
  const Asset<Material> shared = AssetsManager::LoadResources<Material>(path, AssetsManager::AssetsType::UIPrefab);
  return shared ? shared->Copy() : nullptr;
}

bool HasComponentNamed(const SceneObject& object, std::string_view className) {
  return std::ranges::any_of(object.Components(), [className](const Ref<engine::Component>& each) {
    const engine::Type* type = engine::TypeRegistry::Instance().Of(typeid(*each));
    return type && type->Name().ends_with(className);
  });
}

}  // namespace

void UIMixDepthControl::UpdateChildrenDepth(int rq) { PlaceOwnedRenderers(*this, 0, rq); }

void UIMixPanel::OnEnable() {
  engine::Panel::OnEnable();
  UpdateChildrenDepth();
}

void UIMixPanel::Update() { FollowQueue(*Owner(), StartQueue(), cacheFinalRQ_); }

void UIMixPanel::Describe(engine::TypeInfo<UIMixPanel>& type) {
  type.Require<UIMixDepthControl>();
  METHODS(UpdateChildrenDepth);
}

void UIEmptyWidget::Awake() {
  m_EmptyMat = CopyOfMaterial(MaterialPath());
  SetDrawMaterial(m_EmptyMat);
  OnRender += {this, [this](Material&) {
                 SetDrawMaterial(m_EmptyMat);  // it takes no other
                 OnQueueKnown(FinalQueue());
               }};
}

void UIMixWidget::UpdateChildrenDepth(bool isRefreshNow) {
  cacheFinalRQ_.reset();
  if (isRefreshNow && FinalQueue() >= 0) OnQueueKnown(FinalQueue());
}

void UIMixWidget::OnEnable() {
  UIEmptyWidget::OnEnable();
  UpdateChildrenDepth(false);
}

void UIMixWidget::OnQueueKnown(int queue) { FollowQueue(*Owner(), queue, cacheFinalRQ_); }

void UIMixWidget::Describe(engine::TypeInfo<UIMixWidget>& type) {
  type.Require<UIMixDepthControl>();
  METHODS(UpdateChildrenDepth);
}

const char* UIStencilWidget::MaterialPath() const {
  return m_Kind == Kinds::AddMask ? "UI/Mat/UIStencilAddMask" : "UI/Mat/UIStencilClearMask";
}

void UIStencilWidget::OnQueueKnown(int queue) {
  if (m_EmptyMat) m_EmptyMat->SetQueue(queue);
}

void UIStencilWidget::OnEnable() {
  UIEmptyWidget::OnEnable();
  if (m_Kind == Kinds::ClearMask && !HasComponentNamed(*Owner(), "UIScreenAutoSize"))
    engine::Log::Error("未全屏清除模版测试信息");
}

void UIStencilWidget::Describe(engine::TypeInfo<UIStencilWidget>& type) { FIELDS(m_Kind); }

void UIClearDepth::SetState(bool fullScreen) {
  SetDrawMaterial(CopyOfMaterial(fullScreen ? "UI/Mat/UIClearDepthFullScreen" : "UI/Mat/UIClearDepth"));
  isFullScreen = fullScreen;
}

void UIClearDepth::Describe(engine::TypeInfo<UIClearDepth>& type) {
  FIELDS(isFullScreen);
  METHODS(SetState);
}

void UIEffectSortOrder::Start() { engine::Log::Error("废弃!  name:{}", Owner()->Name()); }

void UIEffectSortOrder::Update() {
  if (std::exchange(cacheDepthOffset_, depthOffset) == depthOffset) return;
  const Ref<engine::Panel> panel = Owner()->GetInParents<engine::Panel>();
  if (panel)
    PlaceOwnedRenderers(*this, panel->SortingOrder() + depthOffset,
                        panel->StartQueue() + panel->DrawCalls() + depthOffset);
}

void UIEffectSortOrder::Describe(engine::TypeInfo<UIEffectSortOrder>& type) { FIELDS(depthOffset); }

void UIRenderQueueModify::Awake() {
  const Ref<Renderer> renderer = Owner()->Get<Renderer>();
  if (!renderer) return;
  for (const Asset<Material>& material : isSharedMat ? renderer->SharedMaterials() : renderer->Materials()) {
    if (material) material->SetQueue(renderQueue);
  }
}

void UIRenderQueueModify::Describe(engine::TypeInfo<UIRenderQueueModify>& type) { FIELDS(isSharedMat, renderQueue); }

void UIDirty::Update() {
  if (rect_) rect_->MarkChanged();
}

}  // namespace Tolvane::Mirel::View::Panel
