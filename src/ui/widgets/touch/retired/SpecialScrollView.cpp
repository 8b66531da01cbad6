#include "ui/widgets/touch/retired/SpecialScrollView.h"

#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"

namespace Tolvane {
namespace {

constexpr float kTopMargin = 20;   // units at the content's top that stay out of view
constexpr float kSpringLead = 30;  // units by which the bar is ahead of a spring

}  // namespace

void SpecialScrollView::SetDragAmount(float x, float y, bool updateBars) {
  ScrollView::SetDragAmount(x, y, false);
  const Vec3 size = ContentBounds().Size();
  const Ref<engine::Panel> panel = Owner()->Get<engine::Panel>();
  if (size.x == 0 || size.y == 0) return;
  if (panel->ClipMode() == engine::Clipping::Soft && CanMoveVertically()) {
    const Vec2 way(0, kTopMargin * (1 - y));
    Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(way, 0));
    panel->SetClipOffset(panel->ClipOffset() - way);
  }
  if (updateBars) UpdateBars(!IsDragging());
}

void SpecialScrollView::UpdateBars(bool recalculate) {
  if (!horizontalBar && !verticalBar) {
    ScrollView::UpdateBars(recalculate);
    return;
  }
  const engine::Bounds content = ContentBounds();
  const Ref<engine::Panel> panel = Owner()->Get<engine::Panel>();
  const engine::Vec4 region = panel->FinalRegion();
  Vec2 centre(region);
  if (const auto spring = Owner()->Get<engine::PanelSpring>()) centre.y += spring->ve ? kSpringLead : -kSpringLead;
  Vec2 half(engine::RoundEven(region.z) / 2, engine::RoundEven(region.w) / 2);
  if (panel->ClipMode() == engine::Clipping::Soft) half -= panel->Softness();

  const Vec2 before = centre - half - Vec2(content.min);
  const Vec2 after = Vec2(content.max) - (centre + half);
  SetBar(verticalBar, before.y, after.y - kTopMargin, content.Size().y, 2 * half.y, true);
  SetBar(horizontalBar, before.x, after.x, content.Size().x, 2 * half.x, false);
}

}  // namespace Tolvane
