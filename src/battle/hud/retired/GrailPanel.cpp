#include "battle/hud/retired/GrailPanel.h"

#include "battle/hud/HudWindow.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

float Between(float from, float to) { return engine::Random::Shared().Float(from, to); }

// The core wobbles, and settles as the ball arrives.
void Fly(Ref<SceneObject> ball, Vec3 to) {
  constexpr double kRadiansPerSecond = 10;
  const float swing = Between(20, 100);
  ball->SetActive(true);
  engine::Tween::Move(ball, to, Between(0.3f, 0.7f)).OnUpdate([core = ball->Child(0), swing](float share) {
    const float offset = static_cast<float>(std::sin(kRadiansPerSecond * engine::Time::Now())) * swing * (1 - share);
    Hud::SetPosition(core, {offset, offset, 1});
  });
}

}  // namespace

void GrailPanel::Awake() {
  UIPanelSingle::Awake();
  for (const Ref<SceneObject>& ball : lightingBalls->Children()) ball->SetActive(false);
}

void GrailPanel::OpenPanel(UIDataPtr) {
  UIPanelSingle::OpenPanel(nullptr);
  const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(CurrentPlayer().Level());
  if (!level || !HeroEntity::instance) return;
  const auto health = static_cast<float>(HeroEntity::instance->GetProperty()->HP);
  blood->SetFillAmount(Hud::Ratio(health, static_cast<float>(level->core_instance_hp_cap)));
}

void GrailPanel::UpdateBloodValue(float value) const {
  blood->SetFillAmount(value);
  UtilLog::Log("{}", value);
}

// Each ball aims at where the target is when its own flight begins.
void GrailPanel::LightingBallMoveTo(Ref<SceneObject> target) const {
  constexpr float kStagger = 0.08f;
  lightingBalls->SetActive(true);
  for (float start = 0; const Ref<SceneObject>& ball : lightingBalls->Children()) {
    ball->SetLocalPosition({Between(-40, 40), Between(-20, 60), Between(-40, 40)});
    const float delay = std::max(std::exchange(start, start + kStagger) + Between(-0.02f, 0.2f), 0.0f);
    engine::Tween::Of(0.0f, 1.0f, delay, [](float) {}).Owner(ball).OnComplete([ball, target] {
      if (target) Fly(ball, target->Position());
    });
  }
}

void GrailPanel::Describe(engine::TypeInfo<GrailPanel>& type) {
  FIELDS(blood, lightingBalls);
  METHODS(OnClick, UpdateBloodValue, LightingBallMoveTo);
}

}  // namespace Tolvane::Mirel::View::Panel
