// The button of one weapon: in the growth and weapon screens to choose it, elsewhere to show a team.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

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
  void UpdatePanel() override;
  Ref<ButtonEx> Button() const;

  Ref<engine::Sprite> weaponIcon, lockIcon, mask, weaponTypeIcon, weaponQulityBg, rare;
  Ref<SceneObject> emptyIcon, redPoint;
  Ref<SceneObject> detailContainer;                  // the child "Base"
  std::shared_ptr<WeaponButtonItemData> weaponData;  // that it showed last
  Delegate<void(int64_t)> OnClickEvent;              // takes the weapon's id

  void Awake() override;
  static void Describe(engine::TypeInfo<WeaponButtonItem>& type);

 private:
  void Draw(const WeaponButtonItemData& weapon);
};

}  // namespace Tolvane::Mirel::View::Panel
