#include "tools/leveleditor/LevelWorkshop.h"

#include <set>

#include "assets/AssetsManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "battle/units/AssetsUtils.h"
#include "engine/base/Text.h"
#include "engine/render/Camera.h"
#include "tools/leveleditor/FileTool.h"
#include "tools/leveleditor/HierarchyTool.h"
#include "tools/leveleditor/LevelAttrs.h"
#include "tools/leveleditor/LevelTemplates.h"
#include "tools/leveleditor/MonsterAttr.h"
#include "tools/leveleditor/TriggerNames.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/MobDesignStat.h"
#include "tools/leveleditor/tables/SceneInfo.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane::LevelDesign {
namespace {

using Node = LevelWorkshop::Node;
using Mirel::Level::Model::QuestInfo;

// Won when all zones are clear, lost when the hero falls.
QuestInfo NewQuest() {
  QuestInfo quest;
  quest.Triggers = std::vector<QuestInfo::TriggerModel>{{"AllZoneClear", {}}, {"HeroPerish", {}}};
  quest.WinJudgement = {0, -1, -1, -1, -1, -1, -1, -1, -1};
  quest.LoseJudgement = {1, -1, -1, -1, -1, -1, -1, -1, -1};
  return quest;
}

using PathOf = std::string (*)(const std::string&);

// Null for what has no template to choose.
PathOf PathsOf(LevelPart kind) {
  switch (kind) {
    case LevelPart::Wall:
      return &AssetsUtils::GetDBlockPrefabURL;
    case LevelPart::Trigger:
      return &AssetsUtils::GetTriggerPrefabURL;
    case LevelPart::Item:
      return &AssetsUtils::GetDynItemPrefabURL;
    default:
      return nullptr;
  }
}

bool IsMarker(const std::string& templateName) {
  return templateName == LevelDesignConfig::EnemyZoneNavMarkerName ||
         templateName == LevelDesignConfig::EnemyZoneEntryMarkerName;
}

// Effects and the like lie among the templates, too, and a level file has no room for them.
bool IsPart(LevelPart kind, const SceneObject& original) {
  using namespace Mirel::Level::Trigger;
  if (kind == LevelPart::Wall) return bool(original.Get<AirWall>());
  return kind != LevelPart::Trigger || original.Get<ColliderTrigger>() || IsMarker(original.Name());
}

// Below which node such a part belongs. Null when that takes a zone, and `node` is in none.
Node GroupOf(LevelPart kind, const std::string& templateName, const Node& node) {
  const HierarchyTool& tool = HierarchyTool::GetInstance();
  if (kind == LevelPart::Item) return tool.SearchLevelLayer(LevelDesignConfig::ItemNodeName);
  if (!PathsOf(kind)) return tool.SearchLevelLayer(LevelDesignConfig::InteractiveNodeName);
  const Ref<ZoneAttr> zone = node ? node->GetInParents<ZoneAttr>() : nullptr;
  if (!zone) return nullptr;
  if (IsMarker(templateName)) return zone->Owner();
  return zone->Owner()->FindChild(kind == LevelPart::Wall ? LevelDesignConfig::EnemyZoneWalls
                                                          : LevelDesignConfig::EnemyZoneTriggers);
}

Node MakeInteractive(LevelPart kind, const Node& layer) {
  using Type = InteractiveObject::InteractiveType;
  const Type type = kind == LevelPart::JumpPoint ? Type::JumpTrigger : Type::CameraRotate;
  const std::string name = fmt::format("{}{}", kind == LevelPart::JumpPoint ? "Jump" : "Turn", layer->ChildCount());
  return InteractiveObject::GenerateObjectFromJson(layer, {.name = name, .type = static_cast<int>(type)});
}

// The first zone that must not be written, or null.
Node FindFaultyZone(const SceneObject& root) {
  const Node enemies = root.FindChild(LevelDesignConfig::EnemyNodeName);
  if (!enemies) return nullptr;
  for (const Node& area : enemies->Children()) {
    for (const Node& zone : area->Children()) {
      if (!HierarchyTool::CheckZone(zone)) return zone;
    }
  }
  return nullptr;
}

// Where a level file has room for them.
bool TakesMonsters(const SceneObject& node) {
  return node.Get<WaveAttr>() || node.Get<SubWaveAttr>() || node.Name() == LevelDesignConfig::NPCNodeName;
}

// Nodes of a kind are told apart by numbers: "Wave0", "Wave1".
std::string KindOf(const SceneObject& node) { return node.Name().substr(0, node.Name().find_first_of("0123456789")); }

// Other parts stay among their like.
bool FitsBelow(const SceneObject& node, const SceneObject& parent) {
  if (MonsterAttr::Of(node)) return TakesMonsters(parent);
  return !node.Parent() || KindOf(*node.Parent()) == KindOf(parent);
}

// The places of the monsters that stand before a separator. Where nobody follows or comes before, there is no group.
std::vector<int> GroupEndsOf(const SceneObject& wave) {
  std::vector<int> ends;
  int monsters = 0;
  bool isSeparated = false;
  for (const Node& child : wave.Children()) {
    isSeparated |= child->Name() == LevelDesignConfig::BossSkillWaveSpliter;
    if (!MonsterAttr::Of(*child)) continue;
    if (std::exchange(isSeparated, false) && monsters > 0) ends.push_back(monsters - 1);
    ++monsters;
  }
  return ends;
}

// What the level file would leave out, or an empty text.
std::string FindLoss(const SceneObject& root) {
  std::vector<std::string> strays;
  for (const Ref<MonsterAttr>& monster : AllMonstersOf(root)) {
    if (!TakesMonsters(*monster->Owner()->Parent())) strays.push_back(monster->Owner()->Name());
  }
  if (!strays.empty()) return engine::Text::Join(strays, ", ") + " must stand in a wave";
  for (const Ref<ZoneAttr>& zone : root.GetAllInChildren<ZoneAttr>(true)) {
    std::set<std::string> parts;  // it has one of each
    for (const Node& part : zone->Owner()->Children()) {
      const std::string name = Mirel::NameUtil::GetOPName(*part);
      if (!parts.insert(name).second) return fmt::format("{} has {} twice", zone->Owner()->Name(), name);
    }
  }
  return "";
}

}  // namespace

// Whoever comes back from a test battle finds the level that he has fought.
void LevelWorkshop::Start() {
  SelectLevelDataModel& selection = SelectLevelDataModel::GetInstance();
  if (!selection.isSelectedLevelValid()) selection.currLevelDetailIdx = 0;
  OpenLevel();
}

void LevelWorkshop::Update() {
  const Vec2 size(view->PixelWidth(), view->PixelHeight());
  if (std::exchange(framedFor_, size) != size) FrameLevel();
}

bool LevelWorkshop::Say(bool isDone, std::string text) {
  message = std::move(text);
  return isDone;
}

bool LevelWorkshop::TakeChosenLevel() {
  const LevelDetailDataRow* level = SelectLevelDataModel::GetInstance().currLevelDetailDataRow();
  if (!level) return Say(false, "Choose a level first");
  if (!LevelDesignConfig::GetSavedLevelJsonFilePath(level->fileName))
    return Say(false, fmt::format("Level {} names no file of its own", level->id));
  levelID = level->id;
  fileName = level->fileName;
  return true;
}

bool LevelWorkshop::NewLevel() {
  if (!TakeChosenLevel()) return false;
  questInfo = NewQuest();
  mapInfo = {.sceneName = SceneInfo::GetInstance().currSceneName()};
  aiInfo = {};
  const MobLvRange levels = SelectLevelDataProvider::GetInstance().GetLevelMobsLvRange(levelID);
  HierarchyTool& tool = HierarchyTool::GetInstance();
  tool.ClearNode(FileTool::GetIORootNode());
  tool.missingTemplates.clear();
  tool.TryInitLevelStruct(levelID, levels);
  MobDesignStat::GetInstance() = {};
  ShowGround();
  return Say(true, fmt::format("{} is new. It is not saved yet", fileName));
}

bool LevelWorkshop::OpenLevel() {
  const SelectLevelDataModel& selection = SelectLevelDataModel::GetInstance();
  const std::optional<std::string> file =
      LevelDesignConfig::FindLevelJsonFile(selection.getCurrLevelDetialAttachedName());
  if (selection.isSelectedLevelValid() && !file) return Say(false, "This level has no file yet: begin a new one");
  const auto level = file ? FileTool::ParseLevelJsonFile(*file) : nullptr;
  if (file && !level) return Say(false, fmt::format("{} cannot be read. The log says why", *file));
  if (!TakeChosenLevel()) return false;

  questInfo = level->QuestInfo;
  mapInfo = level->MapInfo.value_or(Mirel::Level::Model::MapInfo());
  aiInfo = level->AIInfo;
  HierarchyTool::GetInstance().RebuildLevelLayer(*level);
  MobDesignStat::GetInstance() = {};
  ShowGround();
  FrameLevel();
  const bool isSaved = file == LevelDesignConfig::GetSavedLevelJsonFilePath(fileName);
  return Say(true, fmt::format("{} is open, as {}", fileName, isSaved ? "you saved it" : "it is shipped") + Sharers());
}

// Whoever changes a file changes all levels that name it.
std::string LevelWorkshop::Sharers() const {
  constexpr size_t kNamed = 6;
  std::vector<std::string> others;
  for (const auto& [set, levels] : SelectLevelDataModel::GetInstance().levelDetailDataMap) {
    for (const LevelDetailDataRow& level : levels) {
      if (level.fileName == fileName && level.id != levelID) others.push_back(std::to_string(level.id));
    }
  }
  if (others.empty()) return "";
  std::ranges::sort(others);
  const size_t count = others.size();
  others.resize(std::min(count, kNamed));
  return fmt::format(". {} other levels have this file: {}{}", count, engine::Text::Join(others, ", "),
                     count > kNamed ? " ..." : "");
}

bool LevelWorkshop::SaveLevel() {
  const Node root = FileTool::GetIORootNode();
  const std::optional<std::string> file = LevelDesignConfig::GetSavedLevelJsonFilePath(fileName);
  if (!root || !file) return Say(false, "There is no level to save");
  if (FindFaultyZone(*root)) return Say(false, HierarchyTool::checkLevelResultMsg());
  if (const auto& missing = HierarchyTool::GetInstance().missingTemplates; !missing.empty())
    return Say(false, fmt::format("Not saved: the level would lose its {}, for which there is no template here",
                                  engine::Text::Join(missing, ", ")));
  if (const std::string loss = FindLoss(*root); !loss.empty()) return Say(false, "Not saved: " + loss);
  NameMonsters();
  for (const Ref<SubWaveAttr>& wave : root->GetAllInChildren<SubWaveAttr>(true))
    wave->SpawnGroupSpliterIndecies = GroupEndsOf(*wave->Owner());
  if (!FileTool::GetInstance().WriteJsonFile(*root, *file, questInfo, mapInfo, aiInfo))
    return Say(false, fmt::format("{} could not be written", *file));

  SelectLevelDataModel& selection = SelectLevelDataModel::GetInstance();
  const int64_t chosen = selection.currLevelDetailID();
  selection.RefreshData();  // the list tells which levels have a file
  selection.SelectLevel(chosen);
  return Say(true, fmt::format("Saved as {}", *file) + Sharers());
}

bool LevelWorkshop::FightLevel() {
  if (!SaveLevel()) return false;
  Mirel::Playmode::PlayModeDebugHooks::Instance().isUseLocalInstJson = true;
  SelectLevelDataModel& selection = SelectLevelDataModel::GetInstance();
  selection.levelToFight = levelID;
  selection.isFoughtFromEditor = true;
  AssetsManager::LoadScene(LevelDesignConfig::DebugBattleSceneName);
  return true;
}

// Triggers can only name a monster that has a name.
void LevelWorkshop::NameMonsters() {
  MobDesignStat& stat = MobDesignStat::GetInstance();
  const std::vector<Ref<MonsterAttr>> monsters = AllMonstersOf(*FileTool::GetIORootNode());
  for (const Ref<MonsterAttr>& monster : monsters) {
    if (!monster->mName.empty() && !stat.MobName4Trigger_GetMonsterAttrByName(monster->mName))
      stat.MonsterNameTable.Set(monster->mName, monster);
  }
  for (const Ref<MonsterAttr>& monster : monsters) {
    if (monster->mName.empty()) stat.MobName4Trigger_CheckMonsterNames(monster);
  }
}

void LevelWorkshop::CountMonsters() {
  const Node root = FileTool::GetIORootNode();
  if (!root) return;
  const TriggerNames names(*root);
  NameMonsters();  // the scan passes over those that a boss's skill calls, but their names are taken, too
  HierarchyTool::GetInstance().ScanMobs();
  names.Follow(questInfo, aiInfo);
}

void LevelWorkshop::LoadMarkedMonsters(bool asNPCs) {
  HierarchyTool& tool = HierarchyTool::GetInstance();
  asNPCs ? tool.LoadNPCFromMobFilterList() : tool.LoadMobsFromMobFilterList();
  if (FileTool::GetIORootNode()) NameMonsters();
}

std::vector<std::string> LevelWorkshop::TemplatesOf(LevelPart kind) {
  std::vector<std::string> names;
  if (const PathOf pathOf = PathsOf(kind)) {
    for (const Node& each : engine::Resources::LoadAll<SceneObject>(pathOf(""))) {
      if (IsPart(kind, *each)) names.push_back(each->Name());
    }
  }
  return names;
}

Node LevelWorkshop::PlacePart(LevelPart kind, const std::string& templateName, Node node) {
  const Node group = GroupOf(kind, templateName, node);
  if (!group) return Say(false, "Choose the zone first, or something in it"), nullptr;
  const PathOf pathOf = PathsOf(kind);
  const Node part = pathOf ? CopyLevelTemplate(pathOf, templateName, group) : MakeInteractive(kind, group);
  Say(bool(part), part ? fmt::format("{} stands below {}", part->Name(), group->Name()) : "There is no such template");
  return part;
}

bool LevelWorkshop::MoveNode(Node node, Node parent) {
  for (Node above = parent; above; above = above->Parent()) {
    if (above == node) return Say(false, "A node cannot go below itself");
  }
  if (!FitsBelow(*node, *parent))
    return Say(false, fmt::format("{} has no place below {}", node->Name(), parent->Name()));
  node->SetParent(parent);
  return Say(true, fmt::format("{} is now below {}", node->Name(), parent->Name()));
}

void LevelWorkshop::DeleteNode(Node node) {
  const std::string name = node->Name();
  HierarchyTool::GetInstance().ClearNode(node);
  Say(true, name + " is deleted");
}

// The areas that are there keep the levels of their monsters.
void LevelWorkshop::AddAreas(int areas, int zones, int waves) {
  const Node root = FileTool::GetIORootNode();
  const Node enemies = root ? root->FindChild(LevelDesignConfig::EnemyNodeName) : nullptr;
  const Ref<EnemyAttr> attr = enemies ? enemies->Get<EnemyAttr>() : nullptr;
  const MobLvRange levels =
      attr ? MobLvRange{attr->lvMin, attr->lvMax} : SelectLevelDataProvider::GetInstance().GetLevelMobsLvRange(levelID);
  HierarchyTool::GetInstance().GenerateLevel(levelID, levels, areas, zones, waves);
}

// The scene comes in addition to this one, so the ground of an earlier level has to go.
void LevelWorkshop::ShowGround() {
  if (groundScene_ == mapInfo.sceneName) return;
  for (const Ref<Mirel::Level::MapManager>& map : engine::FindAll<Mirel::Level::MapManager>())
    engine::Destroy(map->Owner());
  groundScene_ = mapInfo.sceneName;
  if (!groundScene_.empty()) AssetsManager::LoadScene(groundScene_, engine::SceneMode::Additive);
}

// Moves the camera so far back that it sees all that has been placed.
void LevelWorkshop::FrameLevel() {
  const Node root = FileTool::GetIORootNode();
  if (!view || !root) return;
  constexpr float kMargin = 4;  // metres
  std::optional<engine::Bounds> bounds;
  const std::function<void(const Node&)> add = [&](const Node& node) {
    if (node->Origin()) {
      const Vec3 place = node->Position();
      bounds ? bounds->Add(place) : void(bounds = {place, place});
    } else {
      for (const Node& child : node->Children()) add(child);
    }
  };
  add(root);
  if (!bounds) return;
  const Vec3 size = bounds->Size() + Vec3(2 * kMargin);
  const float aspect = float(view->PixelWidth()) / float(std::max(view->PixelHeight(), 1));
  const float halfHeight = std::max(size.z, size.x / aspect) / 2;
  const float distance = halfHeight / std::tan(glm::radians(view->FieldOfView() / 2));
  view->Owner()->SetPosition(bounds->Center() - view->Owner()->Forward() * distance);
}

void LevelWorkshop::Describe(engine::TypeInfo<LevelWorkshop>& type) { FIELDS(view); }

}  // namespace Tolvane::LevelDesign
