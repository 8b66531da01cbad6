#include "tools/leveleditor/FileTool.h"

#include <nlohmann/json.hpp>

#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/levels/runtime/MonsterBornInfo.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {
namespace {

using Config = LevelDesignConfig;
using Json = FileTool::Json;
using Mirel::NameUtil;
using namespace Mirel::Level;
namespace Text = engine::Text;

Json Trimmed(std::initializer_list<float> numbers) {
  Json array = Json::array();
  for (float number : numbers) array.push_back(FileTool::trimFloat(number));
  return array;
}

// From 0 to below 360, also where rounding has reached the full turn.
float HeadingOf(const SceneObject& node) {
  const float heading = node.EulerAngles().y;
  return heading < 359.9999f ? heading : 0;
}

// Without a height: the zone's ground has it.
Json WritePRS(const SceneObject& node) {
  const Vec3 place = node.Position();
  return Trimmed({place.x, place.z, HeadingOf(node), node.LocalScale().y});
}

Json WritePRSWithHeight(const SceneObject& node) {
  const Vec3 place = node.Position(), scale = node.LocalScale();
  return Trimmed({place.x, place.y, place.z, HeadingOf(node), scale.x, scale.y, scale.z});
}

// One entry for each child that `write` has something to say about.
template <class Write>
Json WriteChildren(const Ref<SceneObject>& node, Write write) {
  Json array = Json::array();
  if (!node) return array;
  for (const Ref<SceneObject>& child : node->Children()) {
    if (Json entry = write(*child); !entry.is_null()) array.push_back(std::move(entry));
  }
  return array;
}

// The sections that a designer edits beside the tree

Json WriteQuestInfo(const Model::QuestInfo& info) {
  UtilLog::Log("=== in quest ===");
  Json triggers = Json::array();
  if (info.Triggers) {
    for (const auto& trigger : *info.Triggers) triggers.push_back({{"type", trigger.type}, {"param", trigger.param}});
  }
  return {{"code", info.code},
          {"optStr", info.optStr},
          {"sec", info.sec},
          {"LevelObjectiveType", info.LevelObjectiveType},
          {"BonusType", info.BonusType},
          {"BonusParam", info.BonusParam},
          {"Triggers", triggers},
          {"WinJudgement", info.WinJudgement},
          {"LoseJudgement", info.LoseJudgement}};
}

Json WriteMapInfo(const Model::MapInfo& info) {
  Json json = {{"sceneName", info.sceneName},
               {"globalBuff", info.globalBuff},
               {"servantInitialEnergyRate", info.servantInitialEnergyRate},
               {"levelInitialCameraRotation", info.levelInitialCameraRotation}};
  if (info.isForceGuideMap) json["isForceGuideMap"] = true;
  return json;
}

// Waves

std::string ParameterOf(const WaveTrigger& trigger) {
  switch (trigger.Type) {
    case WaveTriggerType::EnemyKill: {
      std::vector<std::string> names;
      for (const WaveTriggerMonsterStats& monster : trigger.EnemyKillList) names.push_back(monster.Name);
      return Text::Join(names, ",");
    }
    case WaveTriggerType::TimeLimit:
      return fmt::format("{},{}", Text::Of(trigger.CountDownTime), trigger.CountDownTimeMode);
    case WaveTriggerType::KillCount:
      return Text::Of(trigger.KillCountTheshold);
    case WaveTriggerType::WaveHP:
      return Text::Of(trigger.WaveHPTheshold);
    default:
      return "";
  }
}

Json WriteTriggers(const std::vector<WaveTrigger>& triggers) {
  Json array = Json::array();
  for (const WaveTrigger& trigger : triggers) {
    if (trigger.Type == WaveTriggerType::Undefined) continue;
    Json name;
    engine::KindOf<WaveTriggerType>().Write(&trigger.Type, name);
    array.push_back({{"type", std::move(name)}, {"param", ParameterOf(trigger)}});
  }
  return array;
}

// Whether the calls are random, and then the last monster of each group.
Json WriteBossSkillTrigger(const SubWaveAttr& subWave) {
  std::string param = Text::Of(subWave.RandomSpawn);
  for (int end : subWave.SpawnGroupSpliterIndecies) param += "," + Text::Of(end);
  return Json::array({{{"type", "0"}, {"param", param}}});
}

std::string TagOf(const MonsterAttr& monster) {
  std::vector<std::string> tags;
  if (monster.mobTriggerCameraAni)
    tags.push_back(fmt::format("{}:{}", MonsterBornInfo::TAG_TRIGGER_CAMERA_ANIMATION,
                               Text::Of(monster.mobTriggerCameraDuration)));
  if (monster.mobTriggerBossWarningUI) tags.push_back(MonsterBornInfo::TAG_TRIGGER_BOSS_WARNING);
  if (monster.mobHPBarStyle != 0) tags.push_back(fmt::format("hp_bar_style{}", monster.mobHPBarStyle));
  return Text::Join(tags, ";");
}

// The waves of a level are told apart by the last two digits, so a monster that has stayed in its camp keeps them.
int GroupOf(const MonsterAttr& monster) {
  const int first = monster.campOption * 100;
  const bool isRead = monster.groupID != MonsterAttr::DefaultGroupID && monster.groupID / 100 == monster.campOption;
  return isRead ? monster.groupID : first;
}

std::string StatEntryOf(const MonsterAttr& monster, bool isNPC) {
  constexpr std::array kClassCodes{0, 1, 998, 999};
  const bool isKnown = monster.mobTypeID >= 0 && monster.mobTypeID < std::ssize(kClassCodes);
  return fmt::format("{}-{}-{}", monster.statID(), isKnown ? kClassCodes[monster.mobTypeID] : 0, isNPC ? 1 : 0);
}

// The other objects. What lacks its component writes nothing.

Json WriteWall(const SceneObject& node, const std::string& name) {
  const Ref<Trigger::AirWall> wall = node.Get<Trigger::AirWall>();
  if (!wall) return nullptr;
  return {
      {"name", name}, {"opName", NameUtil::GetOPName(node)}, {"canByPass", wall->canByPass}, {"PRS", WritePRS(node)}};
}

Json WriteZoneTrigger(const SceneObject& node, const std::string& name) {
  const Ref<Trigger::ColliderTrigger> trigger = node.Get<Trigger::ColliderTrigger>();
  if (!trigger) return nullptr;
  return {{"name", name},
          {"opName", NameUtil::GetOPName(node)},
          {"allowSkillPenetration", trigger->allowSkillPenetration},
          {"triggerCameraFocusOnFirstMob", trigger->TriggerCameraFocusOnFirstMob},
          {"triggerCameraAnimationDurationInSec", FileTool::trimFloat(trigger->TriggerCameraFocusOnFirstMobDuration)},
          {"PRS", WritePRS(node)}};
}

Json WriteItem(const SceneObject& node) {
  return {{"name", node.Name()}, {"opName", NameUtil::GetOPName(node)}, {"PRS", WritePRS(node)}};
}

std::string ParameterOf(const SceneObject& node, const InteractiveObject& object) {
  const Ref<CameraControllMapChange> camera = node.Get<CameraControllMapChange>();
  if (object.type != InteractiveObject::InteractiveType::CameraRotate || !camera) return object.param;
  const Vec3 turn = camera->cameraRotation;
  return fmt::format("{},{},{};{};{};", Text::Of(turn.x), Text::Of(turn.y), Text::Of(turn.z), Text::Of(camera->time),
                     Text::Of(camera->isTriggerUncareOnce));
}

Json WriteInteractive(const SceneObject& node) {
  const Ref<InteractiveObject> object = node.Get<InteractiveObject>();
  if (!object) return nullptr;
  return {{"name", node.Name()},
          {"type", static_cast<int>(object->type)},
          {"param", ParameterOf(node, *object)},
          {"PRS", WritePRSWithHeight(node)}};
}

}  // namespace

FileTool& FileTool::GetInstance() { return engine::Services::Get<FileTool>(); }

// The level file

bool FileTool::WriteJsonFile(const SceneObject& root, const std::string& jsonFile, const Model::QuestInfo& info,
                             const Model::MapInfo& info2, const Model::AIInfo& ai_info) {
  const Ref<SceneObject> enemies = root.FindChild(Config::EnemyNodeName);
  if (!enemies || !enemies->Get<EnemyAttr>()) {
    UtilLog::LogError("{} has no enemy layer: {} is not written", root.Name(), jsonFile);
    return false;
  }
  Json level;
  level[_questInfoName] = WriteQuestInfo(info);
  level[_mapInfoName] = WriteMapInfo(info2);
  sceneName = info2.sceneName;
  level[_aiConfigName] = {{"ai_taunt_list_presets", ai_info.ai_taunt_list_presets}};
  level["EnemyLayer"] = WriteEnemies(*enemies);
  UtilLog::Log("=== in enemy and area ===");
  level["ItemLayer"] = WriteChildren(root.FindChild(Config::ItemNodeName), &WriteItem);
  level["NPCLayer"] = WriteChildren(root.FindChild(Config::NPCNodeName), [this](const SceneObject& node) -> Json {
    const Ref<MonsterAttr> monster = MonsterAttr::Of(node);
    if (!monster) return nullptr;
    return {{"npc_spawn_mode", monster->npc_spawn_mode},
            {"npc_related_zoneIdx", monster->npc_zoneIdx},
            {"npc_monster_info", WriteMonster(*monster, true)}};
  });
  level["InteractiveObjLayer"] = WriteChildren(root.FindChild(Config::InteractiveNodeName), &WriteInteractive);
  return engine::Files::Write(jsonFile, level.dump(2) + "\n");
}

Json FileTool::WriteEnemies(const SceneObject& layer) {
  UtilLog::Log("=== in enemy and area ===");
  const Ref<EnemyAttr> attr = layer.Get<EnemyAttr>();
  levelID = Text::Of(attr->levelID);
  Json areas = Json::array();
  for (int a = 0; a < layer.ChildCount(); ++a) {
    const Ref<SceneObject> area = layer.Child(a);
    Json zones = Json::array();
    for (int z = 0; z < area->ChildCount(); ++z) zones.push_back(WriteZone(*area->Child(z), a, z));
    areas.push_back({{"name", area->Name()}, {"zones", std::move(zones)}});
  }
  return {{"levelID", levelID}, {"lvMin", attr->lvMin}, {"lvMax", attr->lvMax}, {"areas", std::move(areas)}};
}

Json FileTool::WriteZone(const SceneObject& zone, int areaIdx, int zoneIdx) {
  const std::string wallName = NameUtil::CombineDefaultWallName(areaIdx, zoneIdx);
  const std::string triggerName = NameUtil::CombineDefaultTriggerName(areaIdx, zoneIdx);
  Json json = {{"name", zone.Name()}};
  for (const Ref<SceneObject>& part : zone.Children()) {
    const std::string& name = part->Name();
    const Vec3 place = part->Position();
    if (name.starts_with(Config::EnemyZoneEntryMarkerName))
      json["entryPR"] = Trimmed({place.x, place.y, place.z, HeadingOf(*part)});
    else if (name.starts_with(Config::EnemyZoneNavMarkerName))
      json["navP"] = Trimmed({place.x, place.y, place.z});
    else if (name.starts_with(Config::EnemyZoneWalls))
      json["walls"] = WriteChildren(part, [&](const SceneObject& node) { return WriteWall(node, wallName); });
    else if (name.starts_with(Config::EnemyZoneTriggers))
      json["triggers"] =
          WriteChildren(part, [&](const SceneObject& node) { return WriteZoneTrigger(node, triggerName); });
    else if (name.starts_with(Config::EnemyZoneWaves))
      json["waves"] = WriteChildren(part, [&](const SceneObject& node) { return WriteWave(node); });
  }
  return json;
}

Json FileTool::WriteWave(const SceneObject& wave) {
  const Ref<WaveAttr> attr = wave.Get<WaveAttr>();
  if (!attr) return nullptr;
  return {{"name", wave.Name()},
          {"showMode", static_cast<int>(attr->showMode)},
          {"kill", attr->kill2NextWave},
          {"spawnDelay", trimFloat(attr->SpawnDelay)},
          {"NextWaveTriggers", WriteTriggers(attr->NextWaveTriggers)},
          {"monsters", WriteMonsters(wave)},
          {"SubWaves", WriteSubWaves(wave)}};
}

Json FileTool::WriteSubWaves(const SceneObject& wave) {
  Json subWaves = Json::array();
  for (const Ref<SceneObject>& node : wave.Children()) {
    const Ref<SubWaveAttr> attr = node->Get<SubWaveAttr>();
    if (!attr || node->ChildCount() == 0) continue;
    const bool isCalled = attr->SpawnWaveForBossSkill;
    Json triggers = isCalled ? WriteBossSkillTrigger(*attr) : WriteTriggers(attr->EntryTriggers);
    if (triggers.empty()) engine::Log::Warning("警告：这个SubWave没有Trigger可能配置不正确{}", node->Name());
    subWaves.push_back({{"spawnDelay", trimFloat(attr->SpawnDelay)},
                        {"SpawnWaveForBossSkill", isCalled},
                        {"EntryTriggers", std::move(triggers)},
                        {"monsters", WriteMonsters(*node)}});
  }
  return subWaves;
}

Json FileTool::WriteMonsters(const SceneObject& wave) {
  Json monsters = Json::array();
  for (const Ref<MonsterAttr>& monster : MonsterAttr::ChildrenOf(wave))
    monsters.push_back(WriteMonster(*monster, false));
  return monsters;
}

Json FileTool::WriteMonster(const MonsterAttr& monster, bool isNPC) {
  const std::string entry = StatEntryOf(monster, isNPC);
  if (std::ranges::find(statSet, entry) == statSet.end()) statSet.push_back(entry);

  const std::string& target = monster.ai_config_follow_target;
  Json json = {{"name", monster.mName},
               {"opName", NameUtil::GetOPName(*monster.Owner())},
               {"givenName", monster.givenName},
               {"statID", monster.statID()},
               {"groupID", GroupOf(monster)},
               {"appearType", monster.mobTypeID},
               {"PRS", WritePRS(*monster.Owner())},
               {"ai_config",
                {{"taunt_list_index", monster.ai_config_taunt_list_index - 1},
                 {"can_be_taunt", monster.ai_config_can_be_taunt},
                 {"follow_target", target.empty() ? Json() : Json(target)}}}};
  if (std::string tag = TagOf(monster); !tag.empty()) json["tag"] = std::move(tag);
  return json;
}

std::shared_ptr<Model::InstanceSettingData> FileTool::ParseLevelJsonFile(const std::string& levelJsonFilePath) {
  const std::optional<std::string> text = ReadTextFile(levelJsonFilePath);
  if (!text) {
    UtilLog::LogError("Json file is not exist:{}", levelJsonFilePath);
    return nullptr;
  }
  auto level = Model::InstanceSettingData::Parse(*text);
  if (!level) UtilLog::LogError("The JSON text does not describe a level: {}", levelJsonFilePath);
  return level;
}

// The summary

bool FileTool::WriteTxtFile(const std::string& txtFile, const std::string& levelId, const Model::MapInfo& mapInfo,
                            const Model::QuestInfo& qInfo, const StatSet& mobSet) {
  const std::vector<std::string> sceneParts = Text::Split(mapInfo.sceneName, "_");
  int64_t timeLimit = 0;
  if (qInfo.Triggers) {
    for (const Model::QuestInfo::TriggerModel& trigger : *qInfo.Triggers) {
      if (trigger.type == "TimeLimit" && !trigger.param.empty())
        timeLimit = Text::ToInt64(trigger.param.front()).value_or(0);
    }
  }
  std::string line =
      fmt::format("{},{},{},{},{},{},{}", levelId, sceneParts.size() > 1 ? sceneParts[1] : "0",
                  qInfo.LevelObjectiveType, qInfo.BonusType, Text::Of(qInfo.BonusParam), timeLimit, mapInfo.globalBuff);
  for (const std::string& entry : mobSet) line += "," + entry;
  line.erase(line.find_last_not_of(',') + 1);
  return engine::Files::Write(txtFile, line);
}

// Smaller tools

Ref<SceneObject> FileTool::GetIORootNode() { return engine::Find(Config::RootNodePath); }
bool FileTool::FolderExists(const std::string& folderPath) { return engine::Files::IsFolder(folderPath); }
bool FileTool::CreateFolder(const std::string& filePath) { return engine::Files::MakeFolder(filePath); }
void FileTool::BuildVoidArray(Json& json, const char* arrayName) { json[arrayName] = Json::array(); }

// The tolerance is a tenth of a millimetre: without it, a coordinate such as 1.15, which no float holds exactly, would
// lose a centimetre.
double FileTool::trimFloat(float f) {
  constexpr float kTolerance = 0.01f, kFarthest = 1e6f;  // as far as a level is read
  if (std::isnan(f)) return 0;
  return std::floor(std::clamp(f, -kFarthest, kFarthest) * 100 + kTolerance) / 100.0;
}

}  // namespace Tolvane::LevelDesign
