// The developers' window over a running battle: spawns monsters, and saves the state of an expedition's level.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

namespace Tolvane::Mirel::Level::Model {
struct MonsterInfo;
struct Wave;
}  // namespace Tolvane::Mirel::Level::Model

namespace Tolvane {

class BattleDataStore;

class DebugTools : public engine::Component {
 public:
  struct GUIPlus;
  class CSVModel;
  using Json = nlohmann::ordered_json;

  struct MonsterData {
    int64_t id = 0;
    std::string name, dev_name, model_name;
    int type = 1;  // 1 to 3: the list that it stands in
  };

  static constexpr int GUI_NORMAL_HEIGHT = 15, GUI_STANDARD_BUTTON_WIDTH = 70, GUI_STANDARD_TITLE_WIDTH = 120;
  static constexpr int GUI_STANDARD_TOOLBAR_WIDTH = 220, GUI_STANDARD_ITEM_WIDTH = 300;
  static constexpr int GUI_TAB_ID_MOB_SPAWN = 0, GUI_TAB_ID_CHAR_STAT = 1, GUI_TAB_ID_MOB_STAT = 2;
  static constexpr int GUI_TAB_ID_LEVEL_STATE = 3;
  static constexpr int GUI_WindowId = 1001;
  static constexpr const char* TAG_GET_HERO_INFO = "$NEW_PROTOCOL$_HERO_INFO";
  static constexpr const char* TAG_GET_MONSTERS_INFO = "$NEW_PROTOCOL$_MONSTERS_INFO";

  static Ref<DebugTools> GetInstance();
  void ToggleDebugUI();

  void GenMonsterData();
  // Spawns the monster's placement in the wave that is fought. One that is not there would have to come from the
  // server.
  void DoCheckAndSpawn(const MonsterData& m) const;
  void DoDumpLevelState() const;  // of an expedition, as "save.json"

  // Fetches of monsters and heroes. The server has no address for them yet: nothing is sent.
  void GetMonsterInfoFromHTTPTest(int64_t id, int type, int level) const {}
  void GetHeroInfoFromHTTPTest() const {}
  // For what else such replies may hold. Nothing is made of it yet.
  void OnHeroResponse(const Json& userData) const {}
  void OnMonsterResponse(const Json& json) const {}
  void ProcessUnitData(BattleDataStore& dataStore, const Json& unit) const {}
  void OnData(const std::string& data, const std::string& URL, const std::string& type, const std::string& tag);
  void DoSpawnMonsterDataFromWeb(const Json& json) const;  // {"Mobs": [{"M": [monster id, template]}]}
  static std::optional<Json> GetNoErrorData(std::string_view responseText);  // nullopt for a refusal

  std::vector<MonsterData> MonsterSelectData;
  bool showDebugMenu = false;

  // What the monster tab is set to
  int GUI_MOB_selectedType = 0, GUI_MOB_selectedRank = 0;
  std::string GUI_MOB_levelText = "1";
  std::optional<MonsterData> GUI_MOB_selectedMonsterData;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnGUI();
  void GUI_DebugWindow();
  void GUI_DrawTabMob();
  void GUI_DrawMonsterList();
  void GUI_DrawTabMobStat() const;
  std::string StatId(int64_t id) const;

  int guiMainSelectedTabIdx_ = GUI_TAB_ID_MOB_SPAWN;
};

}  // namespace Tolvane
