#include "battle/hud/status/UIBattleSkillUnAnim.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvSpell.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

void Slide(const Ref<SceneObject>& banner, float seconds, Vec3 position, Vec3 scale, const engine::Curve& curve) {
  if (!banner) return;
  engine::TweenPosition::Begin(banner, seconds, position)->curve = curve;
  engine::TweenScale::Begin(banner, seconds, scale)->curve = curve;
}

}  // namespace

void UIBattleSkillUnAnim::Start() {
  constexpr int kPlaces = 4;
  HudWindow::Start();
  for (int i = 0; i < kPlaces; ++i) {
    const Ref<SceneObject> place = Part(fmt::format("TopLeft/offset/skillView{}", i));
    Hud::Show(place, false);
    if (place) skillViewBase_.push_back(place);
  }
}

void UIBattleSkillUnAnim::showSkill(int64_t servantID) {
  if (isDestroy_ || skillViewBase_.empty()) return;
  const TypeCsvServant* servant = GameTables().GetServant(servantID);
  const TypeCsvServantClient* client = servant ? GameTables().GetServantClient(servant->client_id) : nullptr;
  if (!client) return;
  const TypeCsvSpell* spell = GameTables().GetSpell(servant->spell_active);

  const Ref<SceneObject> banner = TakeBanner();
  Hud::SetIcon(Hud::Child<engine::Sprite>(banner, "icon"), client->wide_icon);
  Hud::SetText(Hud::Child<engine::Label>(banner, "labelName"), spell ? GameTables().GetName(spell->spell_name) : "");
  StartRoutine(Animate(banner));
}

Ref<SceneObject> UIBattleSkillUnAnim::TakeBanner() {
  newestPlace_ = newest_ ? (newestPlace_ + 1) % skillViewBase_.size() : 0;
  newest_ = cloneObject(skillViewBase_[newestPlace_], std::to_string(newestPlace_));
  return newest_;
}

engine::Routine UIBattleSkillUnAnim::Animate(Ref<SceneObject> banner) {
  constexpr float kInSeconds = 0.146f, kLeavesAfter = 0.5f, kOutSeconds = 0.3f, kLifeSeconds = 1;
  constexpr Vec3 kAside{-200, 0, 0}, kFlat{1, 0, 1};
  static const engine::Curve kShowCurve{{{0, 0, 0, 0}, {0.6f, 0.9f, 0.9f, 0.9f}, {1, 1, 1, 1}}};
  static const engine::Curve kHideCurve{{{0, 0, 0, 0}, {0.3f, -0.1f, -0.1f, -0.1f}, {1, 1, 1, 1}}};

  const Vec3 place = banner->LocalPosition();
  banner->SetLocalPosition(place + kAside);
  banner->SetLocalScale(kFlat);
  Slide(banner, kInSeconds, place, Vec3(1), kShowCurve);
  engine::Destroy(banner, kLifeSeconds);
  co_await engine::Seconds(kLeavesAfter);
  Slide(banner, kOutSeconds, place + kAside, kFlat, kHideCurve);
}

}  // namespace Tolvane
