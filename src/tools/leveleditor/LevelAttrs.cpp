#include "tools/leveleditor/LevelAttrs.h"

#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {

void EnemyAttr::Describe(engine::TypeInfo<EnemyAttr>& type) { FIELDS(levelID, lvMin, lvMax); }

std::vector<Ref<MonsterAttr>> WaveAttr::GetAllMonstersInThisWave(bool includeSubWave) const {
  std::vector<Ref<MonsterAttr>> monsters = MonsterAttr::ChildrenOf(*Owner());
  if (!includeSubWave) return monsters;
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    if (!child->Name().starts_with(LevelDesignConfig::EnemySubWavePrefix) || !child->Get<SubWaveAttr>()) continue;
    for (const Ref<SceneObject>& placed : child->Children()) {
      if (const Ref<MonsterAttr> monster = placed->Get<MonsterAttr>()) monsters.push_back(monster);
    }
  }
  return monsters;
}

void WaveAttr::Describe(engine::TypeInfo<WaveAttr>& type) {
  FIELDS(showMode, SpawnDelay, NextWaveTriggers, kill2NextWave, sec2NextWave);
}

std::vector<Ref<MonsterAttr>> SubWaveAttr::GetAllMonstersInThisSubWave() const {
  return MonsterAttr::ChildrenOf(*Owner());
}

void SubWaveAttr::Describe(engine::TypeInfo<SubWaveAttr>& type) {
  FIELDS(SpawnDelay, EntryTriggers, SpawnWaveForBossSkill, RandomSpawn, SplitedGroupDataForBossSkill);
}

}  // namespace Tolvane::LevelDesign
