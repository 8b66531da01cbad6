// Builds the team with which a developer tests a level.
#pragma once

#include <span>

#include "model/player/SimulatedPlayer.h"
#include "tools/leveleditor/tables/AblitySettings.h"
#include "tools/leveleditor/tables/DataRows.h"

namespace Tolvane {
class SvAdjGroupSlot;
}

namespace Tolvane::LevelDesign {

class LevelMobFilter;

// What the servants have reached comes from the designers' tables, by level, or from the slots in which a developer has
// set it by hand. Ids are those of the four places, 0 for an empty one.
class PlayerCfgSimulator : public SimulatedPlayer {
 public:
  using Ids = std::span<const int64_t>;
  using Slots = std::span<const Ref<SvAdjGroupSlot>>;

  static PlayerCfgSimulator& GetInstance();
  PlayerCfgSimulator();

  void RefreshData();   // reads both tables anew
  void InitParseCSV();  // adds them to what is there
  void ParsePlayerAblitySettingCSV();
  void ParseServantAblitySettingCSV();

  // Returns false, and keeps the last team, for a level without settings.
  bool CaculateData(int64_t levelID, Ids svCardIDArr, Ids wpIDArr);
  void PrepareCoreData(int roleLevel, Ids cads, Ids weapons, Slots slots);
  void ClearData();  // nobody is in the team

  // What a servant of a player of that level has reached, or of the nearest one in the tables. Null without them.
  const ServantAblitySetting* GetAbilitySettings(int playerLevel, int servantSlotIndex) const;
  static std::array<std::string, 12> GetServantDataFromConfig(const ServantAblitySetting& sas);  // the last 4 are empty

  LevelMobFilter& mobFilter;
  OrderedMap<int, PlayerAblitySetting> playerAblitySettingDict;
  OrderedMap<int, ServantAblitySetting> svAblitySettingDict;
};

// A servant's ids of ranks, stars and equipment, from a line of the designers' older table.
class ServantDataRow : public CSVDataRow {
 public:
  explicit ServantDataRow(const std::string& line);
  void ParseCSVStringline(const std::string&) override {}

  std::string GetRankIDStr(int idx) const;  // 1 to 6
  std::string GetStarIDStr(int idx) const;  // 1 to 5
  std::string GetSingleEqIDStr(int rankIdx, int eqIdx) const;

  int64_t rank1 = 0, star1 = 0;
  std::array<int64_t, 36> eqList{};  // six for each rank
};

}  // namespace Tolvane::LevelDesign
