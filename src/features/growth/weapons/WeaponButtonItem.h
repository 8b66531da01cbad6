// The button of one weapon: in the growth and weapon screens to choose it, elsewhere to show a team.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;
struct SingleWeaponInfo;

// Its id is the weapon's.
struct WeaponButtonItemData : UIDataBase {
  WeaponButtonItemData(int64_t weapon, bool isUnlock, bool isAwake, bool canCompound, int skinIndex, bool canAwake);

  bool isUnlock;
  bool isAwake;
  bool canCompound;  // now
  bool byCompound;   // at all
  int skinIndex;     // 1, or 2 once it is awakened
  bool canAwake;
};

// Without a record it shows an empty place.
class WeaponButtonItem : public UIPanelSingle {
 public:
  using Clicked = Delegate<void(int64_t)>;  // takes the weapon's id
  // The buttons of a servant's weapons. The chosen one is in its normal state, the others are disabled.
  static void ShowRow(UIPanelSingleContainer& row, const std::vector<std::shared_ptr<SingleWeaponInfo>>& weapons,
                      int64_t chosen, const Clicked& onClick);

  void UpdatePanel() override;
  Ref<ButtonEx> Button() const;

  Ref<engine::Sprite> weaponIcon, lockIcon, mask, weaponTypeIcon, weaponQulityBg, rare;
  Ref<SceneObject> emptyIcon, redPoint;
  Ref<SceneObject> detailContainer;                  // the child "Base"
  std::shared_ptr<WeaponButtonItemData> weaponData;  // that it showed last
  Clicked OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<WeaponButtonItem>& type);

 private:
  void Draw(const WeaponButtonItemData& weapon);
};

}  // namespace Tolvane::Mirel::View::Panel
