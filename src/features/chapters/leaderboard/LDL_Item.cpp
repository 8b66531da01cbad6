#include "features/chapters/leaderboard/LDL_Item.h"

#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/ui/TextLayout.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

LDL_WeaponAndSVIconData::LDL_WeaponAndSVIconData(int64_t id, std::shared_ptr<WeaponButtonItemData> weapon,
                                                 std::shared_ptr<WDP_SvIconData> servant, bool isHire)
    : UIDataBase(id), weapon(std::move(weapon)), servant(std::move(servant)), isHire(isHire) {}

LDL_ItemData::LDL_ItemData(int64_t id, double ce, Team weaponAndSvDataList, int level, std::string name, float hp,
                           int time, int index)
    : UIDataBase(id),
      ce(ce),
      weaponAndSvDataList(std::move(weaponAndSvDataList)),
      level(level),
      name(std::move(name)),
      hp(hp),
      time(time),
      index(index) {}

void LDL_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto player = DataAs<LDL_ItemData>();
  if (!player) return;
  SetText(ceLabel, Grouped(engine::Truncate(player->ce)));
  SetText(hpLabel, engine::Text::Fixed(player->hp * 100, 1) + "%");
  SetText(timeLabel, UITool::GetTimeSpanStr(player->time));
  Show(timeLabel, player->time > 0);
  SetText(nameLabel, engine::TextLayout::Escape(player->name));
  SetText(levelLabel, "LV." + std::to_string(player->level));
  SetSpriteName(indexIcon, "Ranking_NO_" + std::to_string(player->index + 1));
  weaponAndSvContainer->Create(player->weaponAndSvDataList);
}

void LDL_Item::Describe(engine::TypeInfo<LDL_Item>& type) {
  FIELDS(ceLabel, hpLabel, timeLabel, levelLabel, nameLabel, indexIcon, weaponAndSvContainer);
}

// The icons are only looked at, and leave touches to the list.
void LDL_WeaponAndSVIcon::Start() {
  UIPanelSingle::Start();
  for (const auto& collider : Owner()->GetAllInChildren<engine::Collider>(true)) collider->SetEnabled(false);
}

void LDL_WeaponAndSVIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto pair = DataAs<LDL_WeaponAndSVIconData>();
  if (!pair) return;
  weapon->SetData(pair->weapon);
  servant->SetData(pair->servant);
  Show(hireLabel, pair->isHire);
}

void LDL_WeaponAndSVIcon::Describe(engine::TypeInfo<LDL_WeaponAndSVIcon>& type) { FIELDS(weapon, servant, hireLabel); }

}  // namespace Tolvane::Mirel::View::Panel
