// Feeds material to the weapons of a servant: what is chosen is shown as it would become, and then submitted at once.
#pragma once

#include <map>

#include "features/growth/development/SuccessPanel.h"
#include "features/growth/weapons/IntensifyLootItem.h"
#include "features/growth/weapons/WeaponPanel.h"

namespace Tolvane::Mirel::Data::Entity {
struct WeaponDevelopInfo;
struct WeaponExpItemInfo;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane::Mirel::View::Panel {

class BarBase;
class LoadUIPanelSingle;
class UIResSpriteExGrid;
class WeaponButtonItem;

// An attribute now, and with what is chosen.
struct IntensifyPropItemData : UIDataBase {
  IntensifyPropItemData(int64_t attribute, double prevValue, double nextValue);

  std::string name, icon;
  double prevValue, nextValue;
};

class IntensifyPropItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> propName, prevValue, nextValue;
  Ref<engine::Sprite> icon;

  static void Describe(engine::TypeInfo<IntensifyPropItem>& type);
};

class IntensifyPanel : public WeaponPanel {
 public:
  static inline Ref<IntensifyPanel> current;
  using WeaponExpItemInfo = Data::Entity::WeaponExpItemInfo;

  void OpenPanel(UIDataPtr) override { WeaponPanel::OpenPanel(nullptr); }
  Function BackAction() override { return {this, &IntensifyPanel::Close}; }
  void UpdatePanel() override;  // drops the choice
  void BindView();
  void Refresh();

  void ItemIncrease(Ref<IntensifyLootItem> item, int count);
  void ItemDecrease(Ref<IntensifyLootItem> item, int count);
  void ItemIncreaseFresh(Ref<IntensifyLootItem> item, WeaponExpItemInfo& food);  // after a question about the last one
  void OnButtonClick(Ref<SceneObject> button);
  static double GetWeaponAttackModulus(int64_t servant, int weaponLevel);

  Ref<UIResSpriteExGrid> itemContainer;
  Ref<WeaponButtonItem> weaponItem;
  Ref<BarBase> expBar;
  Ref<engine::Label> currentLevelLabel, goldLabel, limitLevelLabel, atkPrevLabel, atkNextLabel;
  Ref<SceneObject> newLevelContainer, emptyTips;
  Ref<SceneObject> limitNote;        // the words before limitLevelLabel
  Ref<SceneObject> valuesContainer;  // what would become of the values
  Ref<IntensifyPropItem> prop, prop2;
  Ref<ButtonEx> intensifyButton, closeButton, bgCloseButton, helpButton;
  Ref<LoadUIPanelSingle> intensifySuccLoader;

  int64_t servantId = 0, weaponId = 0;
  int64_t weaponDegreeId = 0;             // the weapon's own rows of levels begin with it
  std::map<int64_t, int> selectLootDict;  // how many of what is chosen
  std::vector<UIDataPtr> lootDataList;
  int currentLevel = 0, nextLevel = 0, maxLevel = 0;
  int64_t currentExp = 0;
  int gold = 0;
  std::shared_ptr<Data::Entity::WeaponDevelopInfo> weaponDevelopInfo;

  void Awake() override;
  static void Describe(engine::TypeInfo<IntensifyPanel>& type);

 private:
  void Close() { ClosePanel({}); }
  void ListMaterials();
  void FillBar();
  void ShowValues();
  void ShowChosen(Ref<IntensifyLootItem> item, const WeaponExpItemInfo& food, int64_t sound);
  void Submit();

  int64_t lastPicked_ = 0;
};

class WeaponIntensifySuccessfulPanel : public SuccessPanel {
 public:
  using SuccessPanel::OpenPanel;
  void OpenPanel(int64_t weaponId, int level, int prevLevel, int64_t atk, int64_t prevAtk, int64_t matk,
                 int64_t prevMatk, Function onClose);

  Ref<engine::Label> currentLevelLabel, prevLevelLabel, atkLabel, prevAtkLabel, matkLabel, prevMatkLabel;

  static void Describe(engine::TypeInfo<WeaponIntensifySuccessfulPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
