#include "features/growth/equipment/UseEquipEffect.h"

#include <fmt/format.h>

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantEquip.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using engine::Ease;
using engine::Tween;

namespace {

constexpr const char* kLabel = "UI/Prefab/Growing/VGUS_UseEquipEffectItem";

// By kind, in the order in which they first come.
OrderedMap<int, int> GainsOf(const std::vector<int64_t>& equips) {
  constexpr int kAttributes = 5;
  OrderedMap<int, int> gains;
  for (int64_t id : equips) {
    const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id);
    for (int i = 1; equip && i <= kAttributes; ++i) {
      if (equip->attribute_type(i) != 0) gains[equip->attribute_type(i)] += equip->attribute_value(i);
    }
  }
  return gains;
}

}  // namespace

void VGUS_UseEquipEffect::OpenPanel(const std::vector<int64_t>& equips) {
  UIPanelSingle::OpenPanel(UIDataPtr());
  const Ref<SceneObject> source = AssetsManager::LoadResources(kLabel, AssetsType::UIPrefab);
  if (!source) return;
  float after = startDelay;
  for (const auto& [kind, value] : GainsOf(equips)) {
    const auto label = engine::AddChild(propEffect, source)->Get<VGUS_UseEquipEffectItem>();
    label->SetData(std::make_shared<VGUS_UseEquipEffectItemData>(kind, value));
    Hide(label);
    Raise(label, after);
    after += delay;
  }
}

// It fades on the last third of its way.
void VGUS_UseEquipEffect::Raise(Ref<VGUS_UseEquipEffectItem> label, float after) {
  constexpr float kClear = 0.66f, kFading = 0.33f;
  const Ref<SceneObject> object = label->Owner();
  const Vec3 start = object->LocalPosition();
  Tween::LocalMove(object, start + Vec3(0, toY * 0.5f, 0), duration * kClear)
      .By(Ease::Linear)
      .Delay(after)
      .OnStart([object] { Show(object); });
  Tween::LocalMove(object, start + Vec3(0, toY, 0), duration * kFading)
      .By(Ease::Linear)
      .Delay(after + duration * kClear)
      .OnUpdate([label, curve = alphaCurve](float share) {
        SetAlpha(label->propLabel, curve.keys.empty() ? 1 - share : curve.At(0.5f + 0.5f * share));
      })
      .OnComplete([object] { engine::Destroy(object); });
}

void VGUS_UseEquipEffect::Describe(engine::TypeInfo<VGUS_UseEquipEffect>& type) {
  FIELDS(propEffect, delay, duration, toY, startDelay, alphaCurve);
}

void VGUS_UseEquipEffectItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (const auto gain = DataAs<VGUS_UseEquipEffectItemData>())
    SetText(propLabel, StaticText("{0}+{1}", UITool::GetAttributeIext(gain->id), gain->value));
}

void VGUS_UseEquipEffectItem::Describe(engine::TypeInfo<VGUS_UseEquipEffectItem>& type) { FIELDS(propLabel); }

}  // namespace Tolvane::Mirel::View::Panel
