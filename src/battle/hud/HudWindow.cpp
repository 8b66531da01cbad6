#include "battle/hud/HudWindow.h"

#include "assets/AtlasPool.h"
#include "battle/hud/BattleUI.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvMob.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "ui/framework/RunningLesson.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

Vec3 Hud::PositionOf(const Ref<SceneObject>& object) { return object ? object->LocalPosition() : Vec3(0); }

void Hud::SetPosition(const Ref<SceneObject>& object, Vec3 position) {
  if (object) object->SetLocalPosition(position);
}

void Hud::SetX(const Ref<SceneObject>& object, float x) {
  if (object && object->LocalPosition().x != x) object->SetLocalPosition({x, object->LocalPosition().y, 0});
}

void Hud::SetAngle(const Ref<SceneObject>& object, float degrees) {
  if (object) object->SetLocalEulerAngles({0, 0, degrees});
}

void Hud::SetIcon(const Ref<engine::Sprite>& sprite, const std::string& name, int outfit) {
  if (!sprite) return;
  if (!name.empty()) sprite->SetSheet(AtlasPool::getInstance().getAtlast(name, outfit));
  sprite->SetSpriteName(name);
}

void Hud::SetMobPortrait(const Ref<engine::Sprite>& sprite, int64_t mobID) {
  const TypeCsvMob* row = GameTables().GetMob(mobID);
  if (!row) UtilLog::LogError("The monster {} has no row", mobID);
  SetIcon(sprite, row ? row->icon : "");
}

void Hud::EaseFill(const Ref<engine::Sprite>& sprite, float amount, float share) {
  if (sprite) sprite->SetFillAmount(std::lerp(sprite->FillAmount(), amount, std::min(share, 1.0f)));
}

void Hud::NotifyLessonOfDrag(const Ref<SceneObject>& control) {
  const Ref<ButtonEx> button = control ? control->GetInChildren<ButtonEx>() : nullptr;
  if (button && RunningLesson::Get())
    Framework::Event::EventEngine::FireEvent_UIGuide(Mirel::Guide::Event::BtnDragFinishUIEvent(&*button));
}

void Hud::Replay(const Ref<SceneObject>& effect) {
  Show(effect, false);
  Show(effect, true);
}

float Hud::Ratio(float value, float maximum) {
  const float ratio = maximum > 0 ? value / maximum : 0;
  return std::isfinite(ratio) ? ratio : 0;
}

void HudWindow::HangAtTopLeft(Vec3 position) {
  Owner()->SetParent(anchorTopLeft(), false);
  Owner()->SetLayer(anchorTopLeft()->Layer(), true);
  Owner()->SetLocalPosition(position);
}

void HudWindow::StayHiddenWithHud() {
  if (const Ref<BattleScreenPanel> screen = BattleUI::Screen(); screen && screen->isHide()) screen->HideUI();
}

void HudWindow::Describe(engine::TypeInfo<HudWindow>& type) { METHODS(show, hide); }

}  // namespace Tolvane
