// A monster that a designer has placed in a level.
#pragma once

#include "config/MobDataRow.h"

namespace Tolvane::LevelDesign {

class Gizmos;

// Its object is a copy of the monster's template and named after it.
class MonsterAttr : public engine::Component {
 public:
  static constexpr int DEFAULT_CAMP_FOR_HERO = 0, DEFAULT_CAMP_FOR_MONSTER = 1, DEFAULT_CAMP_FOR_FRIENDLY_NPC = 2;
  static constexpr int DefaultGroupID = 1;

  // Null unless the node is a monster: it carries this component, and its name begins with "mob".
  static Ref<MonsterAttr> Of(const SceneObject& node);
  static std::vector<Ref<MonsterAttr>> ChildrenOf(const SceneObject& node);  // in their order

  std::string statID() const;  // "5001-1-10": id, type and level
  void SetAttrByStatID(const std::string& statID);
  void CloneDataRow(const MobDataRow& mobDataRow);

  // The marker over its head
  Color normalCol{0.5f, 0.5f, 0.5f, 0.5f}, normalCol2{0.5f, 0.5f, 0.5f, 1};
  Color eliteCol{0.6f, 0.8f, 0.1f, 0.5f}, eliteCol2{0.6f, 0.8f, 0.1f, 1};
  Color bossCol{0.9f, 0.2f, 0.1f, 0.5f}, bossCol2{0.9f, 0.2f, 0.1f, 1};
  Vec3 iconPos{0, 2, 0};
  float iconRadius = 0.15f;

  std::string mName;      // by which wave triggers know it
  std::string givenName;  // may be empty
  int mobType = 0;        // parts of the stat id
  int mobTypeID = 1;      // 1 normal, 2 elite, 3 boss
  int currLv = 0;
  int64_t id = 0;
  std::string idStr;
  bool isDataInited = false;  // id, type and level are set

  int campOption = DEFAULT_CAMP_FOR_MONSTER;
  int npc_spawn_mode = 0;  // these two only of a friendly NPC
  int npc_zoneIdx = 0;

  int ai_config_taunt_list_index = 0;  // counts from 1 in the level's presets; 0 for none
  bool ai_config_can_be_taunt = true;
  std::string ai_config_follow_target;
  int groupID = DefaultGroupID;  // as read from a level file; written while it fits the camp

  int mobHPBarStyle = 0;               // 0 is the default
  float mobTriggerCameraDuration = 0;  // seconds
  bool mobTriggerCameraAni = false;    // these two when it spawns
  bool mobTriggerBossWarningUI = false;

  void OnDrawGizmos(Gizmos& gizmos) const;
  static void Describe(engine::TypeInfo<MonsterAttr>& type);
};

}  // namespace Tolvane::LevelDesign
