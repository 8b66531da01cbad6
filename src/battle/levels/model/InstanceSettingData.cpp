#include "battle/levels/model/InstanceSettingData.h"

#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace Tolvane::Mirel::Level::Model {

using engine::TypeInfo;
namespace Text = engine::Text;

template <class T>
bool Optional<T>::Read(const engine::Json& json) {
  return engine::KindOf<T>().Read(&this->emplace(), json, "");
}

float NumberAt(const Numbers& numbers, size_t index, float fallback) {
  constexpr double kFarthest = 1e6;  // keeps the physics' arithmetic finite whatever the file says
  return index < numbers.size() ? static_cast<float>(std::clamp(numbers[index], -kFarthest, kFarthest)) : fallback;
}

Placement::Placement(const Numbers& PRS, float height)
    : position(NumberAt(PRS, 0), height, NumberAt(PRS, 1)),
      rotation(engine::Euler({0, NumberAt(PRS, 2), 0})),
      scale(NumberAt(PRS, 3, 1)) {}

void Placement::ApplyTo(SceneObject& object) const {
  object.SetLocalPosition(position);
  object.SetLocalRotation(rotation);
  object.SetLocalScale(scale);
}

bool IsAssetName(std::string_view name) {
  return !name.empty() && !name.starts_with('/') && name.find("..") == name.npos;
}

// Monster keys

int64_t MonsterInfo::MobId() const { return Text::ToInt64(statID.substr(0, statID.find('-'))).value_or(0); }

int MonsterInfo::MobType() const {
  const std::vector<std::string> parts = Text::Split(statID, "-");
  return parts.size() > 1 ? Text::ToInt(parts[1]).value_or(0) : 0;
}

std::string MonsterInfo::KindKey() const {
  const size_t afterId = statID.find('-');
  return afterId == statID.npos ? statID : statID.substr(0, statID.find('-', afterId + 1));
}

// The level

std::shared_ptr<InstanceSettingData> InstanceSettingData::Parse(std::string_view json) {
  const std::optional<engine::Json> document = engine::ParseJson(json, "the level file");
  if (!document || !document->is_object()) return nullptr;
  std::optional<InstanceSettingData> level = engine::FromJson<InstanceSettingData>(*document);
  return level ? std::make_shared<InstanceSettingData>(std::move(*level)) : nullptr;
}

int InstanceSettingData::getTotalWave(int areaIdx) const {
  if (areaIdx < 0 || areaIdx >= std::ssize(EnemyLayer.areas)) return -1;
  size_t total = 0;
  for (const Zone& zone : EnemyLayer.areas[areaIdx].zones) total += zone.waves.size();
  return static_cast<int>(total);
}

const Zone* InstanceSettingData::FindZone(int areaIdx, int zoneIdx) const {
  if (areaIdx < 0 || areaIdx >= std::ssize(EnemyLayer.areas)) return nullptr;
  const std::vector<Zone>& zones = EnemyLayer.areas[areaIdx].zones;
  return zoneIdx >= 0 && zoneIdx < std::ssize(zones) ? &zones[zoneIdx] : nullptr;
}

void InstanceSettingData::SetMonsterLevel(int level) {
  ForEachPlacement(EnemyLayer, NPCLayer, [level](MonsterInfo& placement) {
    if (placement.statID.find('-') == std::string::npos) return;
    placement.statID = fmt::format("{}-{}", placement.KindKey(), level);
  });
}

// The keys of the file

void QuestInfo::TriggerModel::Describe(TypeInfo<TriggerModel>& type) { FIELDS(type, param); }

void QuestInfo::Describe(TypeInfo<QuestInfo>& type) {
  FIELDS(code, optStr, sec, LevelObjectiveType, BonusType, BonusParam, Triggers, WinJudgement, LoseJudgement);
}

void MapInfo::Describe(TypeInfo<MapInfo>& type) {
  FIELDS(sceneName, globalBuff, servantInitialEnergyRate, levelInitialCameraRotation, isForceGuideMap);
}

void AIInfo::Describe(TypeInfo<AIInfo>& type) { FIELDS(ai_taunt_list_presets); }

void AIConfig::Describe(TypeInfo<AIConfig>& type) { FIELDS(taunt_list_index, can_be_taunt, follow_target); }

void MonsterInfo::Describe(TypeInfo<MonsterInfo>& type) {
  FIELDS(name, opName, givenName, statID, groupID, appearType, PRS, ai_config, tag);
}

void WaveTriggerModel::Describe(TypeInfo<WaveTriggerModel>& type) { FIELDS(type, param); }

void SubWave::Describe(TypeInfo<SubWave>& type) { FIELDS(spawnDelay, SpawnWaveForBossSkill, EntryTriggers, monsters); }

void Wave::Describe(TypeInfo<Wave>& type) {
  FIELDS(name, showMode, kill, sec, spawnDelay, NextWaveTriggers, monsters, SubWaves);
}

void WallInfo::Describe(TypeInfo<WallInfo>& type) { FIELDS(name, opName, canByPass, PRS); }

void ColliderTriggerInfo::Describe(TypeInfo<ColliderTriggerInfo>& type) {
  FIELDS(name, opName, allowSkillPenetration, triggerCameraFocusOnFirstMob, triggerCameraAnimationDurationInSec, PRS);
}

void Zone::Describe(TypeInfo<Zone>& type) { FIELDS(name, entryPR, navP, walls, triggers, waves); }

void Area::Describe(TypeInfo<Area>& type) { FIELDS(name, zones); }

void EnemyInfo::Describe(TypeInfo<EnemyInfo>& type) { FIELDS(levelID, lvMin, lvMax, areas); }

void ItemInfo::Describe(TypeInfo<ItemInfo>& type) { FIELDS(name, opName, PRS); }

void NPCInfo::Describe(TypeInfo<NPCInfo>& type) { FIELDS(npc_spawn_mode, npc_related_zoneIdx, npc_monster_info); }

void InteractiveObjInfo::Describe(TypeInfo<InteractiveObjInfo>& type) { FIELDS(name, type, param, PRS); }

void InstanceSettingData::Describe(TypeInfo<InstanceSettingData>& type) {
  FIELDS(QuestInfo, MapInfo, AIInfo, EnemyLayer, ItemLayer, NPCLayer, InteractiveObjLayer);
}

}  // namespace Tolvane::Mirel::Level::Model
