// The weapon box under each servant of the team, and the chooser that it opens.
#pragma once

#include <vector>

namespace Tolvane::Mirel::Data::Entity {
class ObservableServantWeapon;
}

namespace Tolvane {

class ButtonEx;

// One weapon, drawn wide.
class WeaponWidePrefabInfo : public engine::Component {
 public:
  static Ref<WeaponWidePrefabInfo> Under(Ref<SceneObject> parent);  // made on first use; null without its template

  void SetNull();
  void SetInfo(int64_t _wid, int _wpLv, int _wpPromote);  // from the table alone
  // Null empties the cell. `canAcitonSelect` marks the weapon if the team carries it.
  void SetInfo(const Mirel::Data::Entity::ObservableServantWeapon* weapon, bool UnLock, bool canAcitonSelect);

  Ref<SceneObject> exsitType, nullType;  // the filled face and the empty one
  Ref<SceneObject> selectIcon, useIcon, lockIcon;
  Ref<engine::Sprite> type, rune, icon;
  Ref<engine::Label> nameLabel;

  static void Describe(engine::TypeInfo<WeaponWidePrefabInfo>& type);

 private:
  void Draw(int64_t weaponID, int promoteLevel, int skin);
};

class WeaponInfos : public engine::Component {
 public:
  // `_rid` is a mercenary's owner. Only a trial servant comes with a weapon level.
  void SetInfo(int64_t _servantID, int64_t _weaponID, int64_t _rid, int _wpLv, int _wpPromote);
  void SelectWeapon(int64_t _weapon) { SetInfo(servant, _weapon, 0, 0, 0); }
  void OnClick();
  bool IsMercenaryWp() const;

  int64_t servant = 0, weapon = 0;
  int index = 0;  // its place; found when it is clicked
  Ref<engine::Label> lv;
  Ref<SceneObject> nullIcon;

  void Awake() override;
  static void Describe(engine::TypeInfo<WeaponInfos>& type);

 private:
  std::optional<int> DrawCell(WeaponWidePrefabInfo& cell, int64_t rid, int trialLevel, int trialPromote) const;
};

// A button of the chooser.
class SelectWeaponSingle : public engine::Component {
 public:
  void SetId(int64_t _wp, int _index, int _weaponBoxIndex, bool _unlock);
  void SetNull() { SetId(0, index, weaponBoxIndex, false); }
  void SwitchWeapon();

  Ref<ButtonEx> weaponBtn;
  int64_t wp = 0;
  int index = 0;           // in the servant's weapons
  int weaponBoxIndex = 0;  // the place in the team
  bool unlock = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectWeaponSingle>& type);
};

class SelectWeaponControl : public engine::Component {
 public:
  void OpenSelectView(int64_t _sv, int64_t _wp, int _index);
  void SetInfo();
  void Close() { Owner()->SetActive(false); }

  Ref<WeaponWidePrefabInfo> weaponClone;  // the present weapon
  Ref<ButtonEx> closeFrameBg;
  std::vector<Ref<SelectWeaponSingle>> wpWidgets;
  Ref<SceneObject> weapon;  // the body, which moves to the clicked place
  int index = 0;
  int64_t sv = 0, wp = 0;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<SelectWeaponControl>& type);
};

}  // namespace Tolvane
