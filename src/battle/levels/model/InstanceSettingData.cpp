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

void QuestInfo::TriggerModel::Describe(TypeInfo<TriggerModel>& type) {
  type.Field("type", &TriggerModel::type).Field("param", &TriggerModel::param);
}

void QuestInfo::Describe(TypeInfo<QuestInfo>& type) {
  type.Field("code", &QuestInfo::code).Field("optStr", &QuestInfo::optStr).Field("sec", &QuestInfo::sec);
  type.Field("LevelObjectiveType", &QuestInfo::LevelObjectiveType);
  type.Field("BonusType", &QuestInfo::BonusType).Field("BonusParam", &QuestInfo::BonusParam);
  type.Field("Triggers", &QuestInfo::Triggers);
  type.Field("WinJudgement", &QuestInfo::WinJudgement).Field("LoseJudgement", &QuestInfo::LoseJudgement);
}

void MapInfo::Describe(TypeInfo<MapInfo>& type) {
  type.Field("sceneName", &MapInfo::sceneName).Field("globalBuff", &MapInfo::globalBuff);
  type.Field("servantInitialEnergyRate", &MapInfo::servantInitialEnergyRate);
  type.Field("levelInitialCameraRotation", &MapInfo::levelInitialCameraRotation);
  type.Field("isForceGuideMap", &MapInfo::isForceGuideMap);
}

void AIInfo::Describe(TypeInfo<AIInfo>& type) { type.Field("ai_taunt_list_presets", &AIInfo::ai_taunt_list_presets); }

void AIConfig::Describe(TypeInfo<AIConfig>& type) {
  type.Field("taunt_list_index", &AIConfig::taunt_list_index).Field("can_be_taunt", &AIConfig::can_be_taunt);
  type.Field("follow_target", &AIConfig::follow_target);
}

void MonsterInfo::Describe(TypeInfo<MonsterInfo>& type) {
  type.Field("name", &MonsterInfo::name).Field("opName", &MonsterInfo::opName);
  type.Field("givenName", &MonsterInfo::givenName).Field("statID", &MonsterInfo::statID);
  type.Field("groupID", &MonsterInfo::groupID).Field("appearType", &MonsterInfo::appearType);
  type.Field("PRS", &MonsterInfo::PRS).Field("ai_config", &MonsterInfo::ai_config).Field("tag", &MonsterInfo::tag);
}

void WaveTriggerModel::Describe(TypeInfo<WaveTriggerModel>& type) {
  type.Field("type", &WaveTriggerModel::type).Field("param", &WaveTriggerModel::param);
}

void SubWave::Describe(TypeInfo<SubWave>& type) {
  type.Field("spawnDelay", &SubWave::spawnDelay).Field("SpawnWaveForBossSkill", &SubWave::SpawnWaveForBossSkill);
  type.Field("EntryTriggers", &SubWave::EntryTriggers).Field("monsters", &SubWave::monsters);
}

void Wave::Describe(TypeInfo<Wave>& type) {
  type.Field("name", &Wave::name).Field("showMode", &Wave::showMode).Field("kill", &Wave::kill);
  type.Field("sec", &Wave::sec).Field("spawnDelay", &Wave::spawnDelay);
  type.Field("NextWaveTriggers", &Wave::NextWaveTriggers);
  type.Field("monsters", &Wave::monsters).Field("SubWaves", &Wave::SubWaves);
}

void WallInfo::Describe(TypeInfo<WallInfo>& type) {
  type.Field("name", &WallInfo::name).Field("opName", &WallInfo::opName);
  type.Field("canByPass", &WallInfo::canByPass).Field("PRS", &WallInfo::PRS);
}

void ColliderTriggerInfo::Describe(TypeInfo<ColliderTriggerInfo>& type) {
  using Info = ColliderTriggerInfo;
  type.Field("name", &Info::name).Field("opName", &Info::opName);
  type.Field("allowSkillPenetration", &Info::allowSkillPenetration);
  type.Field("triggerCameraFocusOnFirstMob", &Info::triggerCameraFocusOnFirstMob);
  type.Field("triggerCameraAnimationDurationInSec", &Info::triggerCameraAnimationDurationInSec);
  type.Field("PRS", &Info::PRS);
}

void Zone::Describe(TypeInfo<Zone>& type) {
  type.Field("name", &Zone::name).Field("entryPR", &Zone::entryPR).Field("navP", &Zone::navP);
  type.Field("walls", &Zone::walls).Field("triggers", &Zone::triggers).Field("waves", &Zone::waves);
}

void Area::Describe(TypeInfo<Area>& type) { type.Field("name", &Area::name).Field("zones", &Area::zones); }

void EnemyInfo::Describe(TypeInfo<EnemyInfo>& type) {
  type.Field("levelID", &EnemyInfo::levelID).Field("lvMin", &EnemyInfo::lvMin).Field("lvMax", &EnemyInfo::lvMax);
  type.Field("areas", &EnemyInfo::areas);
}

void ItemInfo::Describe(TypeInfo<ItemInfo>& type) {
  type.Field("name", &ItemInfo::name).Field("opName", &ItemInfo::opName).Field("PRS", &ItemInfo::PRS);
}

void NPCInfo::Describe(TypeInfo<NPCInfo>& type) {
  type.Field("npc_spawn_mode", &NPCInfo::npc_spawn_mode).Field("npc_related_zoneIdx", &NPCInfo::npc_related_zoneIdx);
  type.Field("npc_monster_info", &NPCInfo::npc_monster_info);
}

void InteractiveObjInfo::Describe(TypeInfo<InteractiveObjInfo>& type) {
  type.Field("name", &InteractiveObjInfo::name).Field("type", &InteractiveObjInfo::type);
  type.Field("param", &InteractiveObjInfo::param).Field("PRS", &InteractiveObjInfo::PRS);
}

void InstanceSettingData::Describe(TypeInfo<InstanceSettingData>& type) {
  using Data = InstanceSettingData;
  type.Field("QuestInfo", &Data::QuestInfo).Field("MapInfo", &Data::MapInfo).Field("AIInfo", &Data::AIInfo);
  type.Field("EnemyLayer", &Data::EnemyLayer).Field("ItemLayer", &Data::ItemLayer);
  type.Field("NPCLayer", &Data::NPCLayer).Field("InteractiveObjLayer", &Data::InteractiveObjLayer);
}

}  // namespace Tolvane::Mirel::Level::Model
