// The tag "CreateMob": summons a monster that fights for the caster's side.
#pragma once

#include <cstdint>
#include <string>

#include "battle/skills/script/Phase.h"

namespace Tolvane {

class CreateMobPhase : public SkillPhase {
 public:
  void OnInit(const ScriptNode& node) override;

  // Summons the monster of the record `key`. With `limit` of its id alive, the one of the caster's camp that has the
  // least life left dies first. Returns null when there is no record, no model or no master.
  static Ref<Entity> CreateMob(const std::string& key, int64_t monsterID, Vec3 position, Ref<Entity> caster, int layer,
                               int limit);
  static Ref<Entity> FindRealMaster(Ref<Entity> unit);  // the hero or monster behind an agent

  // How many of each summon a battle should expect, by the id of its row in the summon table.
  static const OrderedMap<std::string, int>& createMobDic();
  static void StatAllMobCount();  // fills the table, once until it is cleared
  static void StatMobCount(const std::string& id, int count);
  static void ClearMobCount();

 private:
  void Apply(Skill& skill, ScriptRun& run) const override;

  Param maxNum_{this, "MobMaxNum"}, mobID_{this, "MobID"}, mobType_{this, "MobType"};
  Param layerType_{this, "LayerType"}, prefab_{this, "MobPrefab"};
};

}  // namespace Tolvane
