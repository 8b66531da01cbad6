// The rows of all leaderboards: a player, how he fought, and the team that he fought with.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

struct WDP_SvIconData;
struct WeaponButtonItemData;
class UIPanelSingleContainer;
class WDP_SvIcon;
class WeaponButtonItem;

struct LDL_WeaponAndSVIconData : UIDataBase {
  LDL_WeaponAndSVIconData(int64_t id, std::shared_ptr<WeaponButtonItemData> weapon,
                          std::shared_ptr<WDP_SvIconData> servant, bool isHire);

  std::shared_ptr<WeaponButtonItemData> weapon;
  std::shared_ptr<WDP_SvIconData> servant;
  bool isHire;
};

struct LDL_ItemData : UIDataBase {
  using Team = std::vector<std::shared_ptr<LDL_WeaponAndSVIconData>>;
  LDL_ItemData(int64_t id, double ce, Team weaponAndSvDataList, int level, std::string name, float hp, int time,
               int index);

  double ce;  // combat power
  Team weaponAndSvDataList;
  int level;
  std::string name;
  float hp;   // the share that was left
  int time;   // seconds; 0 if it does not count
  int index;  // from 0
};

class LDL_Item : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> ceLabel, hpLabel, timeLabel, levelLabel, nameLabel;
  Ref<engine::Sprite> indexIcon;
  Ref<UIPanelSingleContainer> weaponAndSvContainer;

  static void Describe(engine::TypeInfo<LDL_Item>& type);
};

// A servant with its weapon.
class LDL_WeaponAndSVIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<WeaponButtonItem> weapon;
  Ref<WDP_SvIcon> servant;
  Ref<engine::Label> hireLabel;

  void Start() override;
  static void Describe(engine::TypeInfo<LDL_WeaponAndSVIcon>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
