// How the tree of a level is made from its file.
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/levels/runtime/MonsterBornInfo.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "battle/units/AssetsUtils.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelTemplates.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {
namespace {

using Config = LevelDesignConfig;
using Node = HierarchyTool::Node;
using namespace Mirel::Level;
namespace Text = engine::Text;

using Triggers = std::vector<WaveTrigger>;

// The reader makes no triggers for a wave without monsters, since nobody could meet them in a battle. Here they wait
// for the monsters that a designer adds.
Triggers ReadTriggers(const std::vector<Model::WaveTriggerModel>& models) {
  static const std::vector<Model::MonsterInfo> kSomebody(1);
  Triggers triggers;
  if (!models.empty()) triggers = WaveTriggerManager::GenerateTriggersFromWaveInfo(models, kSomebody, true);
  return triggers;
}

void FillUp(Triggers& triggers) { triggers.resize(std::max<size_t>(triggers.size(), Config::DefaultTriggerCount)); }

void ReadTag(MonsterAttr& monster, const std::string& tag) {
  using Tags = MonsterBornInfo;
  constexpr float kCameraSeconds = 0.2f;
  monster.mobHPBarStyle = Tags::MOB_HPBAR_STYLE_DEFAULT;
  monster.mobTriggerCameraAni = false;
  if (tag.empty()) return;

  const std::vector<std::string> tags = Text::Split(tag, ";");
  const auto has = [&](const char* name) { return std::ranges::count(tags, name) > 0; };
  const auto camera = std::ranges::find_if(
      tags, [](const std::string& entry) { return entry.find(Tags::TAG_TRIGGER_CAMERA_ANIMATION) != entry.npos; });
  if (camera != tags.end()) {
    const size_t colon = camera->find(':');
    monster.mobTriggerCameraAni = true;
    monster.mobTriggerCameraDuration =
        colon == camera->npos ? kCameraSeconds : Text::ToFloat(camera->substr(colon + 1)).value_or(kCameraSeconds);
  }
  monster.mobTriggerBossWarningUI = has(Tags::TAG_TRIGGER_BOSS_WARNING);
  monster.mobHPBarStyle = has(Tags::TAG_HP_BAR_STYLE1) ? 1 : has(Tags::TAG_HP_BAR_STYLE2) ? 2 : 0;
}

}  // namespace

void HierarchyTool::RebuildLevelLayer(const Model::InstanceSettingData& levelSettingData) {
  const Model::EnemyInfo& enemyInfo = levelSettingData.EnemyLayer;
  Node root = engine::Find(Config::RootNodePath);
  if (!root) root = SceneObject::Create(Config::RootNodeName);
  root->SetLocalPosition({});  // a designer may have moved it
  root->SetLocalRotation(engine::Euler({}));
  root->SetLocalScale(Vec3(1));
  for (int i = root->ChildCount() - 1; i >= 0; --i) ClearNode(root->Child(i));
  missingTemplates.clear();

  const Node enemies = SceneObject::Create(Config::EnemyNodeName, root);
  const Ref<EnemyAttr> attr = enemies->Add<EnemyAttr>();
  attr->levelID = Text::ToInt64(enemyInfo.levelID).value_or(0);
  attr->lvMax = enemyInfo.lvMax;
  attr->lvMin = enemyInfo.lvMin;
  RebuildNPCs(levelSettingData, root);

  for (size_t a = 0; a < enemyInfo.areas.size(); ++a) {
    const Node area = SceneObject::Create(fmt::format("{}{}", Config::EnemyAreaPrefix, a), enemies);
    area->Add<AreaAttr>();
    const std::vector<Model::Zone>& zones = enemyInfo.areas[a].zones;
    for (size_t z = 0; z < zones.size(); ++z) {
      const Node zone = SceneObject::Create(fmt::format("{}{}", Config::EnemyZonePrefix, z), area);
      zone->Add<ZoneAttr>();
      RebuildZone(zones[z], zone, a == 0 && z == 0);
    }
  }
  RebuildItems(levelSettingData, root);
  UtilLog::Log(" <===== Rebuild Finished ====>");
  root->SetActive(true);
}

Node HierarchyTool::CopyNamed(std::string (*pathOf)(const std::string&), const std::string& opName,
                              const Node& parent) {
  const Node copy = CopyLevelTemplate(pathOf, opName, parent);
  if (!copy && !std::ranges::count(missingTemplates, opName)) missingTemplates.push_back(opName);
  return copy;
}

void HierarchyTool::RebuildNPCs(const Model::InstanceSettingData& level, const Node& root) {
  const Node layer = SceneObject::Create(Config::NPCNodeName, root);
  for (const Model::NPCInfo& npc : level.NPCLayer) {
    const Node node = RebuildMob(npc.npc_monster_info, layer);
    if (!node) continue;
    const Ref<MonsterAttr> monster = node->Get<MonsterAttr>();
    monster->npc_spawn_mode = npc.npc_spawn_mode;
    monster->npc_zoneIdx = npc.npc_related_zoneIdx;
  }
}

void HierarchyTool::RebuildZone(const Model::Zone& zone, const Node& node, bool isFirst) {
  RebuildMarkers(zone, node, isFirst);
  const Node waves = SceneObject::Create(Config::EnemyZoneWaves, node);
  waves->Add<WavesAttr>();
  const Node triggers = SceneObject::Create(Config::EnemyZoneTriggers, node);
  const Node walls = SceneObject::Create(Config::EnemyZoneWalls, node);
  for (size_t w = 0; w < zone.waves.size(); ++w)
    RebuildWave(zone.waves[w], SceneObject::Create(fmt::format("{}{}", Config::EnemyWavePrefix, w), waves));
  RebuildTriggersAndWalls(zone, triggers, walls);
}

void HierarchyTool::RebuildMarkers(const Model::Zone& zone, const Node& node, bool isFirst) {
  const auto place = [&](const char* name, Vec3 position, float heading) {
    const Node marker = CopyNamed(&AssetsUtils::GetTriggerPrefabURL, name, node);
    if (!marker) return;
    marker->SetName(name);
    marker->SetPosition(position);
    marker->SetEulerAngles({0, heading, 0});
  };
  const auto pointOf = [](const Model::Numbers& numbers) {
    return Vec3(Model::NumberAt(numbers, 0), Model::NumberAt(numbers, 1), Model::NumberAt(numbers, 2));
  };
  if (zone.entryPR.empty() && isFirst) UtilLog::LogError("关卡 json数据有误,首个area的首个zone必须含有 entryPR");
  if (zone.entryPR.size() == 4) {
    place(Config::EnemyZoneEntryMarkerName, pointOf(zone.entryPR), Model::NumberAt(zone.entryPR, 3));
    currentZoneLevelHeight = pointOf(zone.entryPR).y;
  }
  if (zone.navP.size() == 3) place(Config::EnemyZoneNavMarkerName, pointOf(zone.navP), 0);
}

void HierarchyTool::RebuildWave(const Model::Wave& wave, const Node& node) {
  FillWaveAttribute(*node->Add<WaveAttr>(), wave);
  for (const Model::MonsterInfo& monster : wave.monsters) RebuildMob(monster, node);
  int subWaves = 0, bossSkillWaves = 0;
  for (const Model::SubWave& subWave : wave.SubWaves) {
    const std::string name = subWave.SpawnWaveForBossSkill
                                 ? fmt::format("{}{}", Config::BossSkillWavePrefixA, bossSkillWaves++)
                                 : fmt::format("{}{}", Config::EnemySubWavePrefix, subWaves++);
    RebuildSubWave(subWave, SceneObject::Create(name, node));
  }
}

void HierarchyTool::RebuildSubWave(const Model::SubWave& subWave, const Node& node) {
  const Ref<SubWaveAttr> attr = node->Add<SubWaveAttr>();
  FillSubWaveAttribute(*attr, subWave);
  const std::vector<int>& ends = attr->SpawnGroupSpliterIndecies;
  auto end = ends.begin();
  for (int i = 0; i < std::ssize(subWave.monsters); ++i) {
    RebuildMob(subWave.monsters[i], node);
    if (!subWave.SpawnWaveForBossSkill || end == ends.end() || *end != i) continue;
    SceneObject::Create(Config::BossSkillWaveSpliter, node);
    ++end;
  }
}

void HierarchyTool::RebuildTriggersAndWalls(const Model::Zone& zone, const Node& triggers, const Node& walls) {
  for (const Model::WallInfo& wall : zone.walls) {
    const Node copy = CopyNamed(&AssetsUtils::GetDBlockPrefabURL, wall.opName, walls);
    engine::Log::Info("{}", wall.opName);
    if (!copy) continue;
    if (const auto attr = copy->Get<Trigger::AirWall>()) attr->canByPass = wall.canByPass;
    AssignPRS(*copy, wall.PRS, currentZoneLevelHeight);
  }
  for (const Model::ColliderTriggerInfo& trigger : zone.triggers) {
    const Node copy = CopyNamed(&AssetsUtils::GetTriggerPrefabURL, trigger.opName, triggers);
    if (!copy) continue;
    if (const auto attr = copy->Get<Trigger::ColliderTrigger>()) {
      attr->allowSkillPenetration = trigger.allowSkillPenetration;
      attr->TriggerCameraFocusOnFirstMob = trigger.triggerCameraFocusOnFirstMob;
      attr->TriggerCameraFocusOnFirstMobDuration =
          trigger.triggerCameraFocusOnFirstMob ? static_cast<float>(trigger.triggerCameraAnimationDurationInSec) : 0;
    }
    AssignPRS(*copy, trigger.PRS, currentZoneLevelHeight);
  }
}

void HierarchyTool::RebuildItems(const Model::InstanceSettingData& level, const Node& root) {
  const Node items = SceneObject::Create(Config::ItemNodeName, root);
  for (const Model::ItemInfo& item : level.ItemLayer) {
    if (const Node copy = CopyNamed(&AssetsUtils::GetDynItemPrefabURL, item.opName, items))
      AssignPRS(*copy, item.PRS, currentZoneLevelHeight);
  }
  const Node objects = SceneObject::Create(Config::InteractiveNodeName, root);
  objects->Add<InteractiveObjectsLayerAttr>();
  for (const Model::InteractiveObjInfo& object : level.InteractiveObjLayer) {
    if (!InteractiveObject::GenerateObjectFromJson(objects, object)) missingTemplates.push_back(object.name);
  }
}

Node HierarchyTool::RebuildMob(const Model::MonsterInfo& mInfo, Node tf_Wave) {
  const Node node = CopyNamed(&AssetsUtils::GetMobPrefabURL, mInfo.opName, tf_Wave);
  if (!node) return nullptr;
  node->SetName(mInfo.opName);
  const Ref<MonsterAttr> monster = node->GetOrAdd<MonsterAttr>();
  monster->SetAttrByStatID(mInfo.statID);
  monster->mName = mInfo.name;
  monster->givenName = mInfo.givenName;
  monster->groupID = mInfo.groupID;
  monster->campOption = mInfo.groupID / 100;
  monster->mobTypeID = mInfo.appearType != 0 ? mInfo.appearType : monster->mobType;
  ReadTag(*monster, mInfo.tag);
  AssignPRS(*node, mInfo.PRS, currentZoneLevelHeight);
  monster->ai_config_taunt_list_index = mInfo.ai_config ? mInfo.ai_config->taunt_list_index + 1 : 0;
  monster->ai_config_can_be_taunt = !mInfo.ai_config || mInfo.ai_config->can_be_taunt;
  monster->ai_config_follow_target = mInfo.ai_config ? mInfo.ai_config->follow_target : "";
  return node;
}

void HierarchyTool::FillWaveAttribute(WaveAttr& wAttr, const Model::Wave& waveInfo) {
  wAttr.showMode = static_cast<WaveShowMode>(waveInfo.showMode);
  wAttr.kill2NextWave = waveInfo.kill;
  if (waveInfo.NextWaveTriggers) {
    wAttr.SpawnDelay = static_cast<float>(waveInfo.spawnDelay);
    wAttr.NextWaveTriggers = ReadTriggers(*waveInfo.NextWaveTriggers);
  } else {  // an older file
    wAttr.NextWaveTriggers = {{.Type = WaveTriggerType::WaveClear}};
    if (waveInfo.sec != WaveAttr::kNone)
      wAttr.NextWaveTriggers.push_back(
          {.Type = WaveTriggerType::TimeLimit, .CountDownTime = static_cast<float>(waveInfo.sec)});
    if (waveInfo.kill != WaveAttr::kNone)
      wAttr.NextWaveTriggers.push_back({.Type = WaveTriggerType::KillCount, .KillCountTheshold = waveInfo.kill});
  }
  FillUp(wAttr.NextWaveTriggers);
}

void HierarchyTool::FillSubWaveAttribute(SubWaveAttr& swAttr, const Model::SubWave& subWaveInfo) {
  swAttr.SpawnDelay = static_cast<float>(subWaveInfo.spawnDelay);
  swAttr.SpawnWaveForBossSkill = subWaveInfo.SpawnWaveForBossSkill;
  if (!subWaveInfo.SpawnWaveForBossSkill) {
    swAttr.EntryTriggers = ReadTriggers(subWaveInfo.EntryTriggers);
    return FillUp(swAttr.EntryTriggers);
  }
  if (subWaveInfo.EntryTriggers.empty()) return;
  const std::vector<std::string> parts = Text::Split(subWaveInfo.EntryTriggers.front().param, ",");
  swAttr.RandomSpawn = Text::Lower(parts.front()) == "true";
  for (size_t i = 1; i < parts.size(); ++i) {
    if (const std::optional<int> end = Text::ToInt(parts[i])) swAttr.SpawnGroupSpliterIndecies.push_back(*end);
  }
}

void HierarchyTool::AssignPRS(SceneObject& tf_obj, const Model::Numbers& PRS, float floorHeight) {
  Model::Placement(PRS, floorHeight).ApplyTo(tf_obj);
}

}  // namespace Tolvane::LevelDesign
