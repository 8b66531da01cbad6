#include "battle/hud/status/UIMonsterOutScreen.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "battle/hud/BattleUI.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/Entity.h"
#include "battle/units/StepOrder.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Sprite.h"
#include "ui/framework/MngrUI.h"

namespace Tolvane {

void UIMonsterOutScreen::PointAt(Ref<Entity> monster) {
  if (!BattleUI::getInstance()) return;
  if (const auto arrow = showNew<UIMonsterOutScreen>("UIMonsterOutScreen")) arrow->entity = monster;
}

void UIMonsterOutScreen::Start() {
  GUtilUISuper::Start();
  view_ = createSprite(Owner(), "UI/FormalAtlas/BattleUI/PausePanel", "Enemy_Arrow");
  view_->SetEnabled(false);
}

void UIMonsterOutScreen::LateUpdate() {
  const bool isGone = !entity || (entity->isDead() && !entity->WillRevive());
  if (isGone || Mirel::Playmode::PlayModeMngr::IsBattleDecided()) return destroy();
  eventPosition();
}

// On a tall screen only the band of the design's proportions counts as the view.
void UIMonsterOutScreen::eventPosition() {
  constexpr float kDesignAspect = 750.0f / 1334;
  constexpr float kMargin = 10;
  const Ref<engine::Camera> camera = MngrUI::cameraMain();
  if (!camera) return;
  const Vec2 screen(screenWidth(), screenHeight());
  const Vec2 halfView = Vec2(screen.x, std::min(screen.x * kDesignAspect, screen.y)) / 2.0f;

  const Vec3 pixel = camera->WorldToScreen(entity->centerPosition());
  const bool isBehindCamera = pixel.z < 0;  // the projection mirrors such points
  const Vec2 share = Vec2(pixel) / Vec2(engine::Screen::Width(), engine::Screen::Height());
  const Vec2 offset = (share - 0.5f) * screen * (isBehindCamera ? -1.0f : 1.0f);
  const Vec2 distance = glm::abs(offset);
  const bool isInView = !isBehindCamera && distance.x <= halfView.x + kMargin && distance.y <= halfView.y + kMargin;
  view_->SetEnabled(!isInView);
  if (isInView) return;

  const Vec2 reach = distance / (halfView - kMargin);
  const Vec2 onEdge = offset / std::max({reach.x, reach.y, 1e-6f});
  view_->Owner()->SetLocalPosition({onEdge.x + screen.x / 2, onEdge.y - screen.y / 2, 0});
  view_->Owner()->SetLocalEulerAngles({0, 0, glm::degrees(std::atan2(offset.y, offset.x))});
}

void UIMonsterOutScreen::Describe(engine::TypeInfo<UIMonsterOutScreen>& type) { type.Order(StepOrder::kDisplays); }

}  // namespace Tolvane
