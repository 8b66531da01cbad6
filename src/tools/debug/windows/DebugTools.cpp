/*
 * Draws the monster and save window and spawns monsters into the wave being fought. Awake joins
 * the designers' table with the game's monster configuration into MonsterSelectData, from which
 * the first tab offers a choice. A choice, a rank and a typed level form a stat id;
 * DoCheckAndSpawn looks for it among the wave's placements and otherwise turns to the web request.
 * Replies enter through OnData, which picks the handler by tag and can build a placement from a
 * monster's description. The save tab writes an expedition's state to a file.
 */
#include "tools/debug/windows/DebugTools.h"

#include <imgui/imgui.h>

#include <nlohmann/json.hpp>

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "config/ManagerCsv.h"
#include "config/StreamingAssetReader.h"
#include "config/TypeCsvMob.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/devgui/DevGui.h"
#include "engine/files/Files.h"
#include "tools/debug/windows/GUIPlus.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;
using namespace Mirel::Level;
using Model::MonsterInfo;
using GUIPlus = DebugTools::GUIPlus;
using LevelDesign::LevelDesignConfig;

// The position is the tab's number, so the order must match the GUI_TAB_ID constants that the
// switch in GUI_DebugWindow uses.
constexpr const char* kTabs[] = {"Add", "Hero", "Monsters", "Save"};
// Position plus one is the MonsterData::type that the tab lists: "Type1" is index 0 and shows type
// 1.
constexpr const char* kKinds[] = {"Type1", "Type2", "Type3"};
// Position plus one goes into the stat id and into appearType, so reordering these would change
// what gets spawned.
constexpr const char* kRanks[] = {"Normal", "Elite", "Boss"};

Ref<DebugTools> live;

// The placements of the wave that is fought.
std::vector<MonsterInfo> PlacementsNow() {
  // No zone or no current wave yields an empty list. The result is a copy, so callers may spawn
  // while they loop over it.
  const Ref<ZoneState> zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  const Model::Wave* wave = zone ? zone->currWaveInBattle() : nullptr;
  return wave ? wave->monsters : std::vector<MonsterInfo>();
}

}  // namespace

Ref<DebugTools> DebugTools::GetInstance() { return live; }

void DebugTools::Awake() {
  live = this;
  GenMonsterData();
}

void DebugTools::OnEnable() { engine::DevGui::OnDraw() += {this, &DebugTools::OnGUI}; }
void DebugTools::OnDisable() { engine::DevGui::OnDraw() -= {this, &DebugTools::OnGUI}; }

void DebugTools::ToggleDebugUI() {
  showDebugMenu = !showDebugMenu;
  // Fits the layout to the present screen width on opening as well as on closing.
  GUIPlus::refreshScale();
}

// The designers' table says which monsters can be spawned by themselves, and in which list they stand.
void DebugTools::GenMonsterData() {
  constexpr int kSpawnable = 1;
  struct Kind {
    int type, kind;
  };
  CSVModel& table = CSVModel::GetInstance();
  // This replaces whatever the shared table held. A file that cannot be loaded counts as a table
  // without lines, which leaves no monsters to choose from.
  table.SetData(StreamingAssetReader::getInstance()
                    .LoadCSVLines(LevelDesignConfig::MobTableFile())
                    .value_or(std::vector<std::string>()));
  // A column that is not found gets -1, for which GetData returns empty text instead of failing.
  const int idColumn = table.GetCollIdxByName("ID"), typeColumn = table.GetCollIdxByName("mob_type"),
            kindColumn = table.GetCollIdxByName("mob_kind");
  std::unordered_map<int64_t, Kind> kinds;  // the first row of an id counts
  for (int row = 0; row < table.GetLineCount(); ++row) {
    const auto id = Text::ToInt64(table.GetData(idColumn, row));
    const auto type = Text::ToInt(table.GetData(typeColumn, row)), kind = Text::ToInt(table.GetData(kindColumn, row));
    // Rows without a readable id or type are skipped, while a missing kind puts the monster into
    // the first list.
    if (id && type) kinds.try_emplace(*id, Kind{*type, kind.value_or(1)});
  }

  MonsterSelectData.clear();
  for (const TypeCsvMob* mob : ManagerCsv::GetInstance().GetMobDictionary()) {
    const auto kind = kinds.find(mob->ID);
    // A monster must be in both tables: the designers' table decides whether it is spawnable, the
    // configuration supplies its names and model.
    if (kind == kinds.end() || kind->second.type != kSpawnable) continue;
    MonsterSelectData.push_back({.id = mob->ID,
                                 .name = BattleQuestManager::GetMonsterUIName(mob->ID),
                                 .dev_name = mob->developer_name,
                                 .model_name = mob->model,
                                 .type = kind->second.kind});
  }
}

// --- The window

void DebugTools::OnGUI() {
  if (!showDebugMenu) return;
  GUIPlus::BeginWindow("Monsters", GUI_WindowId);
  GUI_DebugWindow();
  ImGui::End();
}

void DebugTools::GUI_DebugWindow() {
  guiMainSelectedTabIdx_ =
      GUIPlus::Toolbar(guiMainSelectedTabIdx_, kTabs, GUI_STANDARD_TOOLBAR_WIDTH, GUI_NORMAL_HEIGHT);
  GUIPlus::Space(10);
  switch (guiMainSelectedTabIdx_) {
    case GUI_TAB_ID_MOB_SPAWN:
      return GUI_DrawTabMob();
    case GUI_TAB_ID_CHAR_STAT:
      return GUIPlus::Label("TO BE IMPLEMENTED!", GUI_STANDARD_TITLE_WIDTH, GUI_NORMAL_HEIGHT);
    case GUI_TAB_ID_MOB_STAT:
      return GUI_DrawTabMobStat();
    case GUI_TAB_ID_LEVEL_STATE:
      if (GUIPlus::Button("Save Current State", GUI_STANDARD_TITLE_WIDTH, GUI_NORMAL_HEIGHT)) DoDumpLevelState();
  }
}

void DebugTools::GUI_DrawTabMob() {
  constexpr int kNotice = 360;
  if (!BattleFieldManager::isInBattle()) return GUIPlus::Label("There is no battle now", kNotice, GUI_NORMAL_HEIGHT);

  GUIPlus::Label("Of this wave:", kNotice, GUI_NORMAL_HEIGHT);
  for (const MonsterInfo& placement : PlacementsNow()) {
    if (GUIPlus::Button(placement.name + "_" + placement.opName, GUI_STANDARD_BUTTON_WIDTH, GUI_NORMAL_HEIGHT))
      MonsterManager::GetInstance().SpawnSingleMonster(placement);
    // Wraps the buttons: the next one stays on this row unless less than a button's width is left.
    // The NewLine after the loop closes the last row.
    ImGui::SameLine();
    if (ImGui::GetContentRegionAvail().x < GUI_STANDARD_BUTTON_WIDTH * GUIPlus::GUI_OVERALL_SCALE()) ImGui::NewLine();
  }
  ImGui::NewLine();

  GUIPlus::Label("All:", GUI_STANDARD_BUTTON_WIDTH, GUI_NORMAL_HEIGHT);
  GUIPlus::Label("Kind:", GUI_STANDARD_BUTTON_WIDTH, GUI_NORMAL_HEIGHT);
  ImGui::SameLine();
  GUI_MOB_selectedType = GUIPlus::Toolbar(GUI_MOB_selectedType, kKinds, GUI_STANDARD_TOOLBAR_WIDTH, GUI_NORMAL_HEIGHT);
  GUI_DrawMonsterList();

  GUIPlus::Label("Level:", GUI_STANDARD_BUTTON_WIDTH, GUI_NORMAL_HEIGHT);
  ImGui::SameLine();
  const std::string typed = GUIPlus::TextField(GUI_MOB_levelText, GUI_STANDARD_BUTTON_WIDTH, GUI_NORMAL_HEIGHT);
  // The exchange stores the new text and yields the old one, so the error is logged once per
  // change and not in each frame.
  if (std::exchange(GUI_MOB_levelText, typed) != typed && !Text::ToInt(typed))
    UtilLog::LogError(" GUI_MOB_levelText is not int value");
  GUIPlus::Label("Rank:", GUI_STANDARD_BUTTON_WIDTH, GUI_NORMAL_HEIGHT);
  ImGui::SameLine();
  GUI_MOB_selectedRank = GUIPlus::Toolbar(GUI_MOB_selectedRank, kRanks, GUI_STANDARD_TOOLBAR_WIDTH, GUI_NORMAL_HEIGHT);

  if (!GUI_MOB_selectedMonsterData) return GUIPlus::Label("Choose a monster first", kNotice, GUI_NORMAL_HEIGHT);
  const std::string caption =
      fmt::format("Add {}, level {}", GUI_MOB_selectedMonsterData->name, Text::ToInt(GUI_MOB_levelText).value_or(1));
  if (GUIPlus::Button(caption, GUI_STANDARD_TOOLBAR_WIDTH, GUI_NORMAL_HEIGHT))
    DoCheckAndSpawn(*GUI_MOB_selectedMonsterData);
}

void DebugTools::GUI_DrawMonsterList() {
  constexpr int kShownEntries = 10;
  const float height = kShownEntries * GUI_NORMAL_HEIGHT * GUIPlus::GUI_OVERALL_SCALE();
  ImGui::BeginChild("monsters", ImVec2(0, height), true);
  for (const MonsterData& monster : MonsterSelectData) {
    // The toolbar counts from 0 and the types from 1. A choice made under another kind stays in
    // force when the kind is switched.
    if (monster.type != GUI_MOB_selectedType + 1) continue;
    const bool isChosen = GUI_MOB_selectedMonsterData && GUI_MOB_selectedMonsterData->id == monster.id;
    const std::string caption =
        fmt::format("{}_{}_{}_{}", monster.id, monster.model_name, monster.dev_name, monster.name);
    // Toggle returns the state after the click. Unticking the chosen entry gives false and changes
    // nothing, so a choice can be replaced but not cleared here.
    if (GUIPlus::Toggle(isChosen, caption, GUI_STANDARD_ITEM_WIDTH, GUI_NORMAL_HEIGHT))
      GUI_MOB_selectedMonsterData = monster;
  }
  ImGui::EndChild();
}

void DebugTools::GUI_DrawTabMobStat() const {
  GUIPlus::Label("TO BE IMPLEMENTED!", GUI_STANDARD_TITLE_WIDTH, GUI_NORMAL_HEIGHT);
  if (GUIPlus::Button("TEST MONSTER", GUI_STANDARD_TITLE_WIDTH, GUI_NORMAL_HEIGHT))
    GetMonsterInfoFromHTTPTest(331010240001, 1, 10);
  if (GUIPlus::Button("TEST HERO", GUI_STANDARD_TITLE_WIDTH, GUI_NORMAL_HEIGHT)) GetHeroInfoFromHTTPTest();
}

// --- Spawning

// The level is taken as it was typed.
std::string DebugTools::StatId(int64_t id) const {
  // Id 331010240001 with "Normal" (index 0) and the text "10" gives "331010240001-1-10". This must
  // match the form of MonsterInfo::statID, which it is compared with.
  return fmt::format("{}-{}-{}", id, GUI_MOB_selectedRank + 1, GUI_MOB_levelText);
}

void DebugTools::DoCheckAndSpawn(const MonsterData& m) const {
  const std::string statId = StatId(m.id);
  UtilLog::LogError("[doCheckAndSpawn] the statId=" + statId);
  const std::vector<MonsterInfo> placements = PlacementsNow();
  // Searches from the back, so that among placements with the same stat id the last one is
  // spawned.
  const auto last = std::ranges::find(placements.rbegin(), placements.rend(), statId, &MonsterInfo::statID);
  if (last != placements.rend()) {
    UtilLog::Log("[doCheckAndSpawn] found cached info spawn from the cache" + statId);
    return MonsterManager::GetInstance().SpawnSingleMonster(*last);
  }
  UtilLog::Log("[doCheckAndSpawn] data not found,load from web" + statId);
  // Text that is not a number ends the attempt here, since the request needs a numeric level.
  if (const auto level = Text::ToInt(GUI_MOB_levelText))
    GetMonsterInfoFromHTTPTest(m.id, GUI_MOB_selectedRank + 1, *level);
}

// Handles a reply by its tag and ignores tags other than these two. A monster reply that is not
// valid JSON spawns nothing.
void DebugTools::OnData(const std::string& data, const std::string&, const std::string&, const std::string& tag) {
  const std::string text = Text::Repair(data);
  if (tag == TAG_GET_MONSTERS_INFO) {
    if (const auto json = engine::ParseJson(text)) DoSpawnMonsterDataFromWeb(*json);
  } else if (tag == TAG_GET_HERO_INFO) {
    const std::string file = engine::Files::PersistentPath() + "/hero.log";
    // The reply is appended just when hero.log already exists, so creating that file switches the
    // recording on. The log gets the text either way.
    if (engine::Files::Exists(file)) engine::Files::Append(file, text);
    UtilLog::Log(text);
  }
}

void DebugTools::DoSpawnMonsterDataFromWeb(const Json& json) const {
  const Vec3 kFaraway{-10000, 0, -10000};
  UtilLog::Log("{} {}", GUI_MOB_selectedRank, GUI_MOB_levelText);
  // The zone supplies the area, zone and wave numbers for the group id below, so without one there
  // is nothing to spawn into.
  const Ref<ZoneState> zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  if (!zone) return;
  MonsterInfo placement;
  // A missing key, a short array, a wrong type and an id that is no number all throw, and one
  // handler reports them before anything is loaded.
  try {
    const Json& monster = json.at("Mobs").at(0).at("M");
    const Json& id = monster.at(0);
    // The id may arrive as a string or as a number; dump turns the number 42 into "42", so both
    // take the same path. Rank and level come from the window at the time of the reply, not from
    // the reply.
    placement.statID = StatId(Text::ToInt64(id.is_string() ? id.get<std::string>() : id.dump()).value());
    placement.opName = monster.at(1).get<std::string>();
  } catch (const std::exception& fault) {
    return UtilLog::LogError("the reply describes no monster: {}", fault.what());
  }
  placement.PRS = {0, 0, 0, 1};
  placement.appearType = GUI_MOB_selectedRank + 1;
  placement.groupID =
      Mirel::NameUtil::CombineDefaultGroupID(zone->GetAreaIdx(), zone->GetZoneIdx(), zone->GetCurrWaveIdx());
  MonsterManager& monsters = MonsterManager::GetInstance();
  // The template is loaded before the spawn that names it, at a position 10000 units off on two
  // axes.
  monsters.LoadMonsterPrefab(placement.opName, kFaraway);
  monsters.SpawnSingleMonster(placement);
}

std::optional<DebugTools::Json> DebugTools::GetNoErrorData(std::string_view responseText) {
  const auto reply = engine::ParseJson(responseText);
  // Gives empty text when the value is no object, the key is missing or its value is no string, so
  // the checks below need no cases of their own.
  const auto textOf = [](const Json& json, const char* key) {
    const auto found = json.is_object() ? json.find(key) : json.end();
    return found != json.end() && found->is_string() ? found->get<std::string>() : "";
  };
  // The payload is JSON wrapped as text: {"Content": {"Content": "{\"Mobs\": []}"}} yields the
  // object with "Mobs". Hence the second parse.
  if (reply && reply->is_object() && textOf(*reply, "ErrCode").empty() && reply->contains("Content"))
    return engine::ParseJson(textOf(reply->at("Content"), "Content"));
  UtilLog::LogError("error of fetch data from server.");
  return std::nullopt;
}

void DebugTools::DoDumpLevelState() const {
  // The cast gives null for a mode of another kind as well as for no mode, and then no file is
  // written.
  const auto* mode = dynamic_cast<Mirel::Playmode::ExpeditionMode*>(Mirel::Playmode::PlayModeMngr::CurrentMode());
  if (mode) engine::Files::Write(engine::Files::PersistentPath() + "/save.json", mode->GenSaveData());
}

}  // namespace Tolvane
