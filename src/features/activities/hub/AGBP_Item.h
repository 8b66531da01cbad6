// The row of a ranking: one player with his result.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

struct LDL_WeaponAndSVIconData;

// Its id is the player's role id.
struct AGBP_ItemData : UIDataBase {
  using Team = std::vector<std::shared_ptr<LDL_WeaponAndSVIconData>>;

  AGBP_ItemData(int64_t id, std::string name, int level, int64_t currency, int title, int index, int64_t headID,
                int64_t headBoxID, double ce, Team weaponAndSvDataList, float hp, int time);

  std::string name;
  int level;
  int64_t currency;  // what he is ranked by
  int title;
  int index;  // from 0
  int64_t headID, headBoxID;
  double ce;  // his team's strength
  Team weaponAndSvDataList;
  float hp;  // what he had left after the battle, from 0 to 1
  int time;  // that it took
};

class AGBP_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetBattleFormationActive(bool isActive);

  Ref<engine::Label> nameLabel, levelLabel, currencyLabel, titleLabel;
  Ref<engine::Sprite> headIcon, headBoxIcon;
  Ref<engine::Sprite> indexIcon;  // of the first three
  Ref<engine::Label> indexLabel;  // of the others
  Ref<ButtonEx> detailButton, battleFormationButton;

  static void Describe(engine::TypeInfo<AGBP_Item>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
