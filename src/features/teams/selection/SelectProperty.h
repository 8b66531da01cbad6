// The team screen's window with the attributes of the hero and the whole team, and the attack of each weapon.
#pragma once

#include <span>
#include <vector>

#include "rules/TeamProperty.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class ButtonEx;
class ServantPropertyInfo;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class SelectProperty : public UIPanelBase {
 public:
  using Ids = std::span<const int64_t>;  // one for each place of the team, 0 where there is none

  void SetInfo(Ids servants, Ids weapons, Ids rids);  // a role id marks a mercenary
  void GetValue(Ids servants, Ids weapons, Ids rids);
  static ServantPropertyInfo GetProperty(int64_t servant, int64_t weapon);
  static ServantPropertyInfo GetMercenaryProperty(int64_t _sid, int64_t _wid, int64_t _rid);
  void SetWeaponInfo(int64_t rid, int64_t servant, int64_t weapon, int index);
  Function BackAction() override { return {this, &SelectProperty::Close}; }

  // What team and outfit add, in the order of the attribute kinds 1 to 13
  int HP = 0, PATK = 0, MATK = 0, PDEF = 0, MDEF = 0;
  int HV = 0, DV = 0;                        // hit and dodge
  int IPDV = 0, IMDV = 0;                    // how much of the defences is ignored
  int PCV = 0, MCV = 0, PCMV = 0, MCMV = 0;  // critical values and their multipliers

  // A label whose name ends in _1 after a number shows the rate beside that number.
  Ref<engine::Label> foundation_0, foundation_1, foundation_2, foundation_3, foundation_3_1, foundation_4,
      foundation_4_1;
  Ref<engine::Label> physics_1, physics_2, physics_3, physics_3_1, physics_4, physics_5;
  Ref<engine::Label> magic_1, magic_2, magic_3, magic_3_1, magic_4, magic_5;
  Ref<ButtonEx> ClosePanelBtn;

  // By place
  std::vector<Ref<SceneObject>> bgIcon;  // what an empty one shows
  std::vector<Ref<engine::Sprite>> weaponIcon, weaponType, weaponRune;
  std::vector<Ref<engine::Label>> weaponPhysics, weaponMagic;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectProperty>& type);

 private:
  void Close() { ClosePanel({}); }
  void ShowSums();

  TeamProperty strength_;
};

}  // namespace Tolvane::Mirel::View::Panel
