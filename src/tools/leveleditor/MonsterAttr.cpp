/*
 * Carries a monster's identity between its separate fields and the joined stat id, and draws its
 * marker. SetAttrByStatID and CloneDataRow each fill id, type and level together with idStr and
 * isDataInited, while statID reads only the three numbers. Neither of them sets mobTypeID, which
 * alone picks the marker's colours.
 */
#include "tools/leveleditor/MonsterAttr.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "tools/leveleditor/Gizmos.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {

namespace Text = engine::Text;

Ref<MonsterAttr> MonsterAttr::Of(const SceneObject& node) {
  return node.Name().starts_with("mob") ? node.Get<MonsterAttr>() : nullptr;
}

std::vector<Ref<MonsterAttr>> MonsterAttr::ChildrenOf(const SceneObject& node) {
  std::vector<Ref<MonsterAttr>> monsters;
  for (const Ref<SceneObject>& child : node.Children()) {
    if (const Ref<MonsterAttr> monster = Of(*child)) monsters.push_back(monster);
  }
  return monsters;
}

std::string MonsterAttr::statID() const { return LevelDesignConfig::CombineStatID(id, mobType, currLv); }

// What is missing or no number reads as 0.
void MonsterAttr::SetAttrByStatID(const std::string& statID) {
  std::vector<std::string> parts = Text::Split(statID, std::string(1, LevelDesignConfig::StatIDSpliter));
  // Pads with empty parts so that the indexes below exist, and drops whatever follows the third.
  // "5001-1" thus gives id 5001, type 1 and level 0.
  parts.resize(3);
  // Keeps the text as written, even where the id itself reads as 0.
  idStr = parts[0];
  id = Text::ToInt64(idStr).value_or(0);
  mobType = Text::ToInt(parts[1]).value_or(0);
  currLv = Text::ToInt(parts[2]).value_or(0);
  isDataInited = true;
}

void MonsterAttr::CloneDataRow(const MobDataRow& mobDataRow) {
  mobType = mobDataRow.mobType;
  currLv = mobDataRow.currLv;
  id = mobDataRow.id;
  UtilLog::Log("in clone mob datarow,  lv={}", currLv);
  idStr = Text::Of(id);
  if (id == 0) UtilLog::LogError("id error in clone");
  isDataInited = true;
}

// A class without colours of its own keeps those set last.
void MonsterAttr::OnDrawGizmos(Gizmos& gizmos) const {
  const auto choose = [&](Color normal, Color elite, Color boss) {
    // The range check guards the array index: 1 picks normal, 3 picks boss.
    if (mobTypeID >= 1 && mobTypeID <= 3) gizmos.color = std::array{normal, elite, boss}[mobTypeID - 1];
  };
  choose(normalCol, eliteCol, bossCol);
  gizmos.DrawSphere(iconPos, iconRadius);
  choose(normalCol2, eliteCol2, bossCol2);
  gizmos.DrawWireSphere(iconPos, iconRadius);
}

void MonsterAttr::Describe(engine::TypeInfo<MonsterAttr>& type) {
  // idStr, isDataInited and groupID are not in this list.
  FIELDS(mName, givenName, id, mobType, currLv, mobTypeID, campOption, npc_spawn_mode, npc_zoneIdx,
         ai_config_taunt_list_index, ai_config_can_be_taunt, ai_config_follow_target, mobHPBarStyle,
         mobTriggerCameraAni, mobTriggerCameraDuration, mobTriggerBossWarningUI, normalCol, normalCol2, eliteCol,
         eliteCol2, bossCol, bossCol2, iconPos, iconRadius);
}

}  // namespace Tolvane::LevelDesign
