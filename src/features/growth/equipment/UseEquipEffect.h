// Tells what new equipment brings: one label for each attribute rises and fades.
#pragma once

#include <vector>

#include "engine/core/Services.h"
#include "engine/math/Curve.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Its id is the attribute's kind.
struct VGUS_UseEquipEffectItemData : UIDataBase {
  VGUS_UseEquipEffectItemData(int64_t kind, int value) : UIDataBase(kind), value(value) {}

  int value;
};

class VGUS_UseEquipEffectItem : public UIPanelSingle {
 public:
  // The equipment of the last command. Whoever puts some on sets it before.
  static std::vector<int64_t>& cacheEquip() { return engine::Services::Get<Cache>().equip; }
  void UpdatePanel() override;

  Ref<engine::Label> propLabel;

  static void Describe(engine::TypeInfo<VGUS_UseEquipEffectItem>& type);

 private:
  struct Cache {
    std::vector<int64_t> equip;
  };
};

class VGUS_UseEquipEffect : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::vector<int64_t>& equips);

  Ref<SceneObject> propEffect;  // holds the labels
  float delay = 1.5f;           // seconds from one to the next
  float duration = 3;           // of each
  float toY = 50;               // how far it rises
  float startDelay = 0;
  engine::Curve alphaCurve;  // over the share of its way

  static void Describe(engine::TypeInfo<VGUS_UseEquipEffect>& type);

 private:
  void Raise(Ref<VGUS_UseEquipEffectItem> label, float after);
};

}  // namespace Tolvane::Mirel::View::Panel
