#include "tools/leveleditor/HierarchyTool.h"

#include "battle/levels/model/LevelCfg.h"
#include "battle/units/AssetsUtils.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelTemplates.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobDesignStat.h"
#include "tools/leveleditor/tables/MobFilterDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using Config = LevelDesignConfig;
using Mirel::Level::WaveTriggerType;
using Node = HierarchyTool::Node;

template <class Attr>
Node MakeNode(const std::string& name, const Node& parent) {
  const Node node = SceneObject::Create(name, parent);
  node->Add<Attr>();
  return node;
}

Node FindOrMake(const Node& root, const char* name) {
  const Node present = root->FindChild(name);
  return present ? present : SceneObject::Create(name, root);
}

std::string Numbered(const char* prefix, int number) { return fmt::format("{}{}", prefix, number); }

int NumberOf(int asked, const Node& parent) {
  return asked == HierarchyTool::kNextFree ? parent->ChildCount() + 1 : asked;
}

std::vector<Mirel::Level::WaveTrigger> TriggersBeginningWith(WaveTriggerType first) {
  std::vector<Mirel::Level::WaveTrigger> triggers(Config::DefaultTriggerCount);
  triggers.front().Type = first;
  return triggers;
}

// Visits the children, of which each visit may remove its own.
void ForEachChild(const Node& node, const std::function<void(const Node& child)>& visit) {
  for (const Node& child : node->Children()) visit(child);
}

}  // namespace

HierarchyTool& HierarchyTool::GetInstance() { return engine::Services::Get<HierarchyTool>(); }

HierarchyTool::HierarchyTool() : mobStat(MobDesignStat::GetInstance()) {}

std::string& HierarchyTool::checkLevelResultMsg() {
  struct Message {
    std::string text;
  };
  return engine::Services::Get<Message>().text;
}

Node HierarchyTool::SearchLevelLayer(std::string_view nodeName) const {
  const Node root = engine::Find(Config::RootNodePath);
  return root ? root->FindChild(nodeName) : nullptr;
}

// A new level

bool HierarchyTool::TryInitLevelStruct(int64_t levelID, MobLvRange rng) {
  ClearNode(SearchLevelLayer(Config::EnemyNodeName));
  GenerateLevel(levelID, rng, 1, 4, 3);
  return true;
}

void HierarchyTool::GenerateLevel(int64_t levelID, MobLvRange rng, int areaNum, int zoneNum, int wavePerZoneNum) {
  Node root = engine::Find(Config::RootNodePath);
  if (!root) root = SceneObject::Create(Config::RootNodeName);
  const Node enemies = FindOrMake(root, Config::EnemyNodeName);
  const Ref<EnemyAttr> attr = enemies->GetOrAdd<EnemyAttr>();
  attr->levelID = levelID;
  attr->lvMin = rng.min;
  attr->lvMax = rng.max;
  FindOrMake(root, Config::ItemNodeName);
  FindOrMake(root, Config::NPCNodeName);
  FindOrMake(root, Config::InteractiveNodeName)->GetOrAdd<InteractiveObjectsLayerAttr>();
  for (int i = 1; i <= areaNum; ++i) {
    const Node area = MakeNode<AreaAttr>(Numbered(Config::EnemyAreaPrefix, i), enemies);
    for (int zone = 0; zone < zoneNum; ++zone) AppendZone(area, wavePerZoneNum, zone);
  }
}

Node HierarchyTool::AppendZone(Node tf_areaNode, int wavePerZoneNum, int zoneIdx) {
  const Node zone = MakeNode<ZoneAttr>(Numbered(Config::EnemyZonePrefix, NumberOf(zoneIdx, tf_areaNode)), tf_areaNode);
  AppendWaves(zone, wavePerZoneNum);
  SceneObject::Create(Config::EnemyZoneTriggers, zone);
  SceneObject::Create(Config::EnemyZoneWalls, zone);
  return zone;
}

Node HierarchyTool::AppendWaves(Node tf_zoneNode, int wavePerZoneNum) {
  const Node waves = MakeNode<WavesAttr>(Config::EnemyZoneWaves, tf_zoneNode);
  for (int i = 0; i < wavePerZoneNum; ++i) AppendWave(waves, i);
  return waves;
}

Node HierarchyTool::AppendWave(Node tf_wavesNode, int waveIdx) {
  const Node wave =
      MakeNode<WaveAttr>(Numbered(Config::EnemyWavePrefix, NumberOf(waveIdx, tf_wavesNode)), tf_wavesNode);
  wave->Get<WaveAttr>()->NextWaveTriggers = TriggersBeginningWith(WaveTriggerType::WaveClear);
  return wave;
}

Node HierarchyTool::AppendSubWave(Node tf_waveNode, bool isBossSkillWave, int swIdx) {
  const char* prefix = isBossSkillWave ? Config::BossSkillWavePrefixA : Config::EnemySubWavePrefix;
  if (swIdx == kNextFree) {
    swIdx = 0;
    while (tf_waveNode->FindChild(Numbered(prefix, swIdx))) ++swIdx;
  }
  const Node subWave = MakeNode<SubWaveAttr>(Numbered(prefix, swIdx), tf_waveNode);
  const Ref<SubWaveAttr> attr = subWave->Get<SubWaveAttr>();
  attr->SpawnWaveForBossSkill = isBossSkillWave;
  if (!isBossSkillWave) attr->EntryTriggers = TriggersBeginningWith(WaveTriggerType::EnemyKill);
  return subWave;
}

Node HierarchyTool::InsertZoneEntryMarker(Node tf_zoneNode) {
  const Node marker =
      CopyLevelTemplate(&AssetsUtils::GetTriggerPrefabURL, Config::EnemyZoneEntryMarkerName, tf_zoneNode);
  if (!marker) return nullptr;
  Vec3 sum;
  const Node triggers = tf_zoneNode->FindChild(Config::EnemyZoneTriggers);
  if (triggers) ForEachChild(triggers, [&](const Node& trigger) { sum += trigger->Position(); });

  auto& random = engine::Random::Shared();
  const auto draw = [&] { return random.Float(0, 0.5f); };
  marker->SetPosition(sum == Vec3() ? Vec3(draw(), draw(), draw()) : sum / static_cast<float>(triggers->ChildCount()));
  marker->SetRotation(engine::Euler({0, 0, 0}));
  marker->SetSiblingIndex(0);
  marker->SetName(Config::EnemyZoneEntryMarkerName);
  return marker;
}

Node HierarchyTool::InsertGroupEnd(Node tf_monster) {
  const Node separator = SceneObject::Create(Config::BossSkillWaveSpliter, tf_monster->Parent());
  separator->SetSiblingIndex(tf_monster->SiblingIndex() + 1);
  return separator;
}

// Monsters

void HierarchyTool::LoadMobsFromMobFilterList() {
  LoadMarked(Config::EnemyNodeName, MonsterAttr::DEFAULT_CAMP_FOR_MONSTER);
}

void HierarchyTool::LoadNPCFromMobFilterList() {
  LoadMarked(Config::NPCNodeName, MonsterAttr::DEFAULT_CAMP_FOR_FRIENDLY_NPC);
}

void HierarchyTool::LoadMarked(const char* layerName, int camp) {
  const Node layer = SearchLevelLayer(layerName);
  if (!layer) return;
  for (const MobDataRow& row : MobFilterDataModel::GetInstance().mobDataList) {
    if (!row.isSelected) continue;
    UtilLog::Log("b4 load mob,  lv={} ", row.currLv);
    if (const Node monster = LoadMobAssetIntoHierarchy(layer, row.modelName, row))
      monster->Get<MonsterAttr>()->campOption = camp;
  }
}

Node HierarchyTool::LoadMobAssetIntoHierarchy(Node parentNode, const std::string& mobModelName, const MobDataRow& dr) {
  const Node monster = CopyLevelTemplate(&AssetsUtils::GetMobPrefabURL, mobModelName, parentNode);
  if (!monster) {
    UtilLog::LogError("模型：{} 不存在，可能尚未完成。如需确认请联系前台开发人员", mobModelName);
    return nullptr;
  }
  monster->SetName(Mirel::NameUtil::GetOPName(*monster));
  if (monster->Get<MonsterAttr>())
    engine::Log::Warning("模型：{} 提前添加了 MonsterAttr组件，这是不对的，请联系前台开发人员予以消除", mobModelName);
  monster->GetOrAdd<MonsterAttr>()->CloneDataRow(dr);
  return monster;
}

// Counting

bool HierarchyTool::RecountMob(const Node& node) {
  const Ref<MonsterAttr> monster = MonsterAttr::Of(*node);
  if (monster) mobStat.AddValid(monster);
  return bool(monster);
}

bool HierarchyTool::RecountInvalidMob(const Node& node) {
  const Ref<MonsterAttr> monster = MonsterAttr::Of(*node);
  if (monster) mobStat.AddInvalid(monster);
  return bool(monster);
}

void HierarchyTool::ScanMobs() {
  const Node enemies = SearchLevelLayer(Config::EnemyNodeName);
  if (!enemies) return;
  mobStat.Clear();
  if (const Node npcs = SearchLevelLayer(Config::NPCNodeName))
    ForEachChild(npcs, [this](const Node& npc) { RecountMob(npc); });

  const auto scanWave = [this](const Node& wave) {
    if (RecountInvalidMob(wave)) return;
    ForEachChild(wave, [this](const Node& node) {
      if (node->Name().starts_with(Config::EnemySubWavePrefix))
        ForEachChild(node, [this](const Node& monster) { RecountMob(monster); });
      else
        RecountMob(node);
    });
  };
  ForEachChild(enemies, [&](const Node& area) {
    if (RecountInvalidMob(area)) return;
    ForEachChild(area, [&](const Node& zone) {
      ForEachChild(zone, [&](const Node& group) {
        if (!RecountInvalidMob(group) && group->Name().starts_with(Config::EnemyZoneWaves))
          ForEachChild(group, scanWave);
      });
    });
  });
  mobStat.ShowCount();
}

void HierarchyTool::ScanMobsAndLimitMobLevel(MobLvRange lvRng) {
  const Node enemies = SearchLevelLayer(Config::EnemyNodeName);
  if (!enemies) return;
  mobDict.clear();
  if (const Ref<EnemyAttr> attr = enemies->Get<EnemyAttr>()) {
    attr->lvMax = lvRng.max;
    attr->lvMin = lvRng.min;
  }
  ForEachChild(enemies, [&](const Node& area) {
    if (RecountMob(area)) return;
    ForEachChild(area, [&](const Node& zone) {
      if (RecountMob(zone)) return;
      ForEachChild(zone, [&](const Node& node) {
        if (!RecountMob(node)) return;
        int& level = node->Get<MonsterAttr>()->currLv;
        level = level > lvRng.max ? lvRng.max : std::max(level, lvRng.min);
      });
    });
  });
}

void HierarchyTool::ClearMobs(const std::string& name) {
  const Node enemies = SearchLevelLayer(Config::EnemyNodeName);
  if (!enemies) return;
  const auto clears = [&](const Node& node) {
    if (node->Name() != name) return false;
    ClearNode(node);
    return true;
  };
  ForEachChild(enemies, [&](const Node& area) {
    if (clears(area)) return;
    ForEachChild(area, [&](const Node& zone) {
      if (!clears(zone)) ForEachChild(zone, clears);
    });
  });
}

void HierarchyTool::ClearNode(Node node) {
  if (node) engine::DestroyNow(node);
}

bool HierarchyTool::CheckZone(const Node& tf_zone) {
  for (const Node& waves : tf_zone->Children()) {
    if (waves->Name() != Config::EnemyZoneWaves) continue;
    for (const Node& wave : waves->Children()) {
      if (wave->Name().starts_with(Config::EnemyWavePrefix)) continue;
      checkLevelResultMsg() = fmt::format("{}中存在不合法的节点{}，关卡不能导出!!", tf_zone->Name(), wave->Name());
      return false;
    }
  }
  return true;
}

}  // namespace Tolvane::LevelDesign
