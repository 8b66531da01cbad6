// The row of a ranking: one player with his result.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class LDL_Item;
struct LDL_ItemData;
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
  Ref<engine::Sprite> indexIcon;                      // of the first three
  Ref<engine::Label> indexLabel;                      // of the others
  Ref<ButtonEx> detailButton, battleFormationButton;  // the former shows the team

  void Awake() override;
  static void Describe(engine::TypeInfo<AGBP_Item>& type);
};

// The team of a ranked player, and how it has fought.
class ActivityBillboardRankingDetailPanel : public UIPanelSingle {
 public:
  static inline Ref<ActivityBillboardRankingDetailPanel> s_Current;
  static Ref<ActivityBillboardRankingDetailPanel> GetInstance();  // null without its template

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::shared_ptr<LDL_ItemData>& player);
  Function BackAction() override { return {this, &ActivityBillboardRankingDetailPanel::Leave}; }

  Ref<ButtonEx> closeButton;
  Ref<LDL_Item> detail;

  void Awake() override;
  static void Describe(engine::TypeInfo<ActivityBillboardRankingDetailPanel>& type);

 private:
  void Leave() { ClosePanel({}); }
};

}  // namespace Tolvane::Mirel::View::Panel
