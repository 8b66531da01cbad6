// What the spawner prepares during a load-in: pool sizes, groups and templates.
#include <unordered_set>

#include "assets/AssetsManager.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvSound.h"
#include "core/UtilLog.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Level {
namespace {

using KindCounts = MonsterManager::KindCounts;
using Model::MonsterInfo;

const Vec3 kFaraway{-10000, 0, -10000};

// Summon counts multiply along a chain; broken data must not make the load-in build pools without end.
constexpr int64_t kLargestPool = 1000;

int PoolSize(int64_t count) { return static_cast<int>(std::clamp<int64_t>(count, 0, kLargestPool)); }

void KeepLarger(KindCounts& counts, const KindCounts& others) {
  for (const auto& [kind, count] : others) counts[kind] = std::max(counts[kind], count);
}

// `chain` holds the kinds that lead to this record. One that comes up again is counted, but not followed further.
void CalculateSummonMonsterAppearance(const MonsterVO& record, int parentCount, KindCounts& counts,
                                      std::vector<std::string>& chain) {
  const std::pair<int64_t, int> slots[] = {{record.SummonMob1, record.SummonNum1},
                                           {record.SummonMob2, record.SummonNum2},
                                           {record.SummonMob3, record.SummonNum3}};
  for (const auto& [mobId, each] : slots) {
    if (mobId == 0) continue;
    const std::string kind = fmt::format("{}-{}", mobId, static_cast<int>(record.monsterType));
    const int count = PoolSize(int64_t{parentCount} * each);
    counts[kind] = PoolSize(int64_t{counts[kind]} + count);
    if (std::ranges::count(chain, kind) > 0) continue;

    const auto summoned = BattleDataStore::GetInstance().__GetMob__(kind);
    if (!summoned) continue;
    chain.push_back(kind);
    CalculateSummonMonsterAppearance(*summoned, count, counts, chain);
    chain.pop_back();
  }
}

void CountMonsterAppearance(const MonsterInfo& placement, KindCounts& counts) {
  std::vector<std::string> chain{placement.KindKey()};
  const int parentCount = ++counts[chain.front()];
  const auto record = BattleDataStore::GetInstance().__GetMob__(placement.statID);
  if (!record) return;
  KindCounts summons;
  CalculateSummonMonsterAppearance(*record, parentCount, summons, chain);
  KeepLarger(counts, summons);
}

// "mob_417" is found at "prefab/3d/characters/unit_417/mob/mob_417".
std::string TemplatePath(const std::string& name) {
  const std::vector<std::string> parts = engine::Text::Split(name, "_");
  return fmt::format("{}unit_{}/mob/{}", Config::LevelCfg::MonsterPrefabPath, parts.size() > 1 ? parts[1] : "", name);
}

void PreloadClipSounds(const engine::AnimationClip& clip) {
  constexpr std::string_view kPrefix = "snd:";
  for (const engine::ClipEvent& event : clip.Events()) {
    if (!event.text.starts_with(kPrefix)) continue;
    const std::optional<int64_t> id = engine::Text::ToInt64(event.text.substr(kPrefix.size()));
    if (const TypeCsvSound* sound = id ? ManagerCsv::GetInstance().GetSound(*id) : nullptr)
      AssetsManager::loadAudio(sound->sound_name);
  }
}

}  // namespace

// Pool sizes

void MonsterManager::ResetAITree(const Model::EnemyInfo& eInfo, const NPCs& npcInfo) {
  BattleDataStore::GetInstance().InitBTTreePool(CalculateMobMaxAppearance(eInfo, npcInfo));
}

// Zones fight one after another, so they share their trees; NPCs come on top.
KindCounts MonsterManager::CalculateMobMaxAppearance(const Model::EnemyInfo& eInfo, const NPCs& npcInfo) {
  KindCounts counts;
  for (const Model::Area& area : eInfo.areas) {
    for (const Model::Zone& zone : area.zones) KeepLarger(counts, CalculateMobMaxAppearanceInBattleZone(zone));
  }
  for (const Model::NPCInfo& npc : npcInfo) CountMonsterAppearance(npc.npc_monster_info, counts);
  return counts;
}

KindCounts MonsterManager::CalculateMobMaxAppearanceInBattleZone(const Model::Zone& battleZone) {
  KindCounts counts;
  Model::ForEachPlacement(battleZone, [&](const MonsterInfo& placement) { CountMonsterAppearance(placement, counts); });
  return counts;
}

// Groups and templates

MonsterManager::Placements MonsterManager::GetAllMonsterInfos(const Model::EnemyInfo& eInfo, const NPCs& npcInfo) {
  Placements all;
  Model::ForEachPlacement(eInfo, npcInfo, [&](const MonsterInfo& placement) { all.push_back(placement); });
  return all;
}

void MonsterManager::ResetGroups(const Model::EnemyInfo& eInfo, const NPCs& npcInfo) {
  mobIdxWhenShowInFlow.clear();
  groupStateDict.Clear();
  groupStateDict.Set(0, {});  // the default group counts one more than its placements
  Model::ForEachPlacement(eInfo, npcInfo, [&](const MonsterInfo& placement) {
    if (GroupState* group = groupStateDict.Find(placement.groupID))
      ++group->totalNum;
    else
      groupStateDict.Set(placement.groupID, {});
  });
  if (const ISavedLevel* saved = ISavedLevel::Current()) saved->PatchMonsterGroupState(groupStateDict);
}

engine::Routine MonsterManager::ResetEnemysPrefabSetting2(std::shared_ptr<const Model::InstanceSettingData> level) {
  ResetGroups(level->EnemyLayer, level->NPCLayer);
  prefabCache.clear();

  std::vector<std::string> names;
  std::unordered_set<std::string> known;
  const auto add = [&](const std::string& name) {
    if (known.insert(name).second) names.push_back(name);
  };
  Model::ForEachPlacement(level->EnemyLayer, level->NPCLayer, [&](const MonsterInfo& placement) {
    add(placement.opName);
    if (placement.opName == "mob_417") add("mob_405");  // this monster always brings the other along
  });

  for (const std::string& name : names) {
    LoadMonsterPrefab(name, kFaraway);
    co_await engine::NextFrame();
  }
  isResetEnemysFinished = true;
}

// One far-away copy and the sounds of its clips make the first real spawn cheap.
void MonsterManager::LoadMonsterPrefab(const std::string& opn, Vec3 faraway) {
  const std::string path = TemplatePath(opn);
  const Ref<SceneObject> prefab =
      Model::IsAssetName(opn) ? AssetsManager::LoadResources(path, AssetsManager::AssetsType::Mob) : nullptr;
  if (!prefab) return UtilLog::LogError("怪物未找到，请检查资源：{}", path);
  prefabCache[opn] = prefab;

  const auto animator = prefab->Get<engine::Animator>();
  if (animator && animator->Controller()) {
    for (const auto& clip : animator->Controller()->Clips()) PreloadClipSounds(*clip);
  }
  dustbin_.push_back(engine::Instantiate(prefab, faraway, prefab->LocalRotation()));
}

void MonsterManager::Clear() { BattleDataStore::GetInstance().ClearData(); }

}  // namespace Tolvane::Mirel::Level
