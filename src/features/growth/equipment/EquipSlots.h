// The six places for equipment that a servant's rank asks for.
#pragma once

#include <array>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class Article;

// Its id is the equipment's.
struct EquipSlotsItemData : UIDataBase {
  EquipSlotsItemData(int64_t id, bool isOwn, bool canForge, bool canUse)
      : UIDataBase(id), isOwn(isOwn), canForge(canForge), canUse(canUse) {}

  bool isOwn;     // the slot is filled
  bool canForge;  // now
  bool canUse;    // the bag holds it
};

// Its id is the servant's.
struct EquipSlotsData : UIDataBase {
  using Items = std::vector<std::shared_ptr<EquipSlotsItemData>>;
  EquipSlotsData(int64_t id, Items itemDataList) : UIDataBase(id), itemDataList(std::move(itemDataList)) {}

  Items itemDataList;  // six
};

class EquipSlotsItem : public UIPanelSingle {
 public:
  enum class TipsStates { Own, CanForge, CanUse, NoOne };

  void UpdatePanel() override;
  void OnClickSlot();

  int slotNO = 1;                // up to 6
  Ref<SceneObject> full, empty;  // the two faces
  Ref<Article> article;
  Ref<engine::Sprite> articleDark;
  Ref<engine::Label> tipLabel;
  Ref<SceneObject> selectObj;           // the child "Select"
  Ref<SceneObject> useMark, forgeMark;  // what can be done
  TipsStates tipsState = TipsStates::NoOne;
  std::shared_ptr<EquipSlotsItemData> equipSlotsItemData;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<EquipSlotsItem>& type);
};

class EquipSlots : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  std::vector<Ref<EquipSlotsItem>> equipSlotsItems;

  static void Describe(engine::TypeInfo<EquipSlots>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
