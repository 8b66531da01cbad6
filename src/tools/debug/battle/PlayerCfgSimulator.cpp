#include "tools/debug/battle/PlayerCfgSimulator.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "tools/debug/battle/SVConfig.h"
#include "tools/debug/battle/SvAdjGroupSlot.h"
#include "tools/leveleditor/tables/DesignerTable.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"
#include "tools/leveleditor/tables/LevelMobFilter.h"
#include "tools/leveleditor/tables/TableConfig.h"

namespace Tolvane::LevelDesign {
namespace {

constexpr int kPlaces = SVConfig::ServantMaxNumInFight;

template <class... T>
std::string Parameter(const T&... fields) {
  std::string text;
  ((text += engine::Text::Of(fields) + SVConfig::DebugArgSpliter), ...);
  text.pop_back();
  return text;
}

std::string WeaponParameter(int64_t weapon, int promoteLevel, int skillPromoteLevel) {
  return weapon == 0 ? "" : Parameter(weapon, promoteLevel, skillPromoteLevel);
}

}  // namespace

PlayerCfgSimulator& PlayerCfgSimulator::GetInstance() { return engine::Services::Get<PlayerCfgSimulator>(); }

PlayerCfgSimulator::PlayerCfgSimulator() : mobFilter(LevelMobFilter::GetInstance()) {}

// The tables

void PlayerCfgSimulator::RefreshData() {
  playerAblitySettingDict.Clear();
  svAblitySettingDict.Clear();
  InitParseCSV();
}

void PlayerCfgSimulator::InitParseCSV() {
  ParsePlayerAblitySettingCSV();
  ParseServantAblitySettingCSV();
}

void PlayerCfgSimulator::ParsePlayerAblitySettingCSV() {
  const std::string file = LevelDesignConfig::PlayerCfgFile();
  const DesignerTable table(file);
  if (table.IsMissing()) return UtilLog::LogError("{} 没找到, PlayerCfgSimulator将无法工作", file);
  table.ReadInto(playerAblitySettingDict, &DesignerRow::Int, [](const DesignerRow& row) {
    return PlayerAblitySetting{.gameTime = row.Int(1),
                               .rmbLevel = row.Int(2),
                               .roleLevel = row.Int(3),
                               .svAblitySettingList = {row.Int(4), row.Int(5), row.Int(6), row.Int(7)}};
  });
}

void PlayerCfgSimulator::ParseServantAblitySettingCSV() {
  const std::string file = LevelDesignConfig::ServantCfgFile();
  const DesignerTable table(file);
  if (table.IsMissing()) return UtilLog::LogError("{} 没找到, PlayerCfgSimulator将无法工作", file);
  table.ReadInto(svAblitySettingDict, &DesignerRow::Int, [](const DesignerRow& row) {
    ServantAblitySetting setting{.svLvl = row.Int(1),
                                 .rankIdx = row.Int(2),
                                 .starIdx = row.Int(3),
                                 .favIdx = row.Int(4),
                                 .wpLvl = row.Int(5),
                                 .wpPromoteLvl = row.Int(6),
                                 .wpSpellPromoteLvl = row.Int(7),
                                 .activeSK_idx = row.Int(8),
                                 .passiveSKList = {row.Int(9), row.Int(10), row.Int(11)}};
    for (int slot = 0; slot < SVConfig::EqSlot; ++slot)
      setting.eqList[slot] = row.Cell(TableConfig::SVAblityEquipStartIdx + slot) == "1";
    return setting;
  });
}

// Teams

void PlayerCfgSimulator::ClearData() {
  svParamArr = {};
  wpParamArr = {};
}

bool PlayerCfgSimulator::CaculateData(int64_t levelID, Ids svCardIDArr, Ids wpIDArr) {
  const auto fail = [](const std::string& reason) {
    UtilLog::LogError(reason);
    return false;
  };
  if (svCardIDArr.size() != wpIDArr.size()) return fail("the team has not as many weapons as servants");
  const int playerCfgID = mobFilter.GetPlayerCfgID(levelID);
  if (playerCfgID == 0) return fail(fmt::format("the level {} has no player configuration", levelID));
  const PlayerAblitySetting* player = playerAblitySettingDict.Find(playerCfgID);
  if (!player) return fail(fmt::format("there is no player configuration {}", playerCfgID));

  ClearData();
  roleLv = player->roleLevel;
  UtilLog::Log("======levelID={}=======", levelID);
  UtilLog::Log("======playerCfgID={}=======", playerCfgID);
  UtilLog::Log("=============");
  for (int i = 0; i < std::min<int>(kPlaces, svCardIDArr.size()); ++i) {
    if (svCardIDArr[i] == 0) continue;
    const int settingID = player->svAblitySettingList[i];
    const ServantAblitySetting* found = svAblitySettingDict.Find(settingID);
    if (!found) return fail(fmt::format("there is no servant setting {}", settingID));
    const ServantAblitySetting& setting = *found;
    const auto& passive = setting.passiveSKList;
    svParamArr[i] =
        Parameter(svCardIDArr[i], setting.svLvl, setting.rankIdx, setting.starIdx, setting.GetCombinedEquips(),
                  setting.activeSK_idx, passive[0], passive[1], passive[2], setting.favIdx, 0, setting.wpLvl);
    wpParamArr[i] = WeaponParameter(wpIDArr[i], setting.wpPromoteLvl, setting.wpSpellPromoteLvl);
    UtilLog::Log("i={} svCardIDArr[i]={} svAblitySettingID ={}  setting.lv={}", i, svCardIDArr[i], settingID,
                 setting.svLvl);
  }
  return true;
}

void PlayerCfgSimulator::PrepareCoreData(int roleLevel, Ids cads, Ids weapons, Slots slots) {
  roleLv = roleLevel;
  ClearData();
  for (size_t i = 0; i < std::min(cads.size(), slots.size()); ++i) {
    if (cads[i] == 0) continue;
    const SvAdjGroupSlot& slot = *slots[i];
    const ServantAblitySetting& setting = slot.setting;
    const int points = slot.startPoint;
    svParamArr[i] =
        Parameter(cads[i], slot.lv.Get(), slot.rank.Get(), slot.star.Get(), points, points, points, points, points,
                  setting.GetCombinedEquips(), slot.activeSkillLv.Get(), slot.passiveSkill.Get(),
                  setting.passiveSKList[1], setting.passiveSKList[2], setting.favIdx, 0, slot.weaponLv.Get());
    wpParamArr[i] = WeaponParameter(weapons[i], slot.wpPromoteLv, slot.wpSkillPromoteLv);
  }
}

// Settings

const ServantAblitySetting* PlayerCfgSimulator::GetAbilitySettings(int playerLevel, int servantSlotIndex) const {
  if (servantSlotIndex < 0 || servantSlotIndex >= kPlaces) return nullptr;
  const auto distance = [&](const auto& entry) { return std::abs(entry.second.roleLevel - playerLevel); };
  const auto player = std::ranges::min_element(playerAblitySettingDict, {}, distance);
  if (player == playerAblitySettingDict.end()) return nullptr;
  return svAblitySettingDict.Find(player->second.svAblitySettingList[servantSlotIndex]);
}

std::array<std::string, 12> PlayerCfgSimulator::GetServantDataFromConfig(const ServantAblitySetting& sas) {
  const auto text = [](int value) { return std::to_string(value); };
  return {text(sas.starIdx),          text(sas.rankIdx), text(sas.svLvl),        text(sas.activeSK_idx),
          text(sas.passiveSKList[0]), text(sas.wpLvl),   text(sas.wpPromoteLvl), text(sas.wpSpellPromoteLvl)};
}

std::array<int64_t, 17> SVConfig::SVWeaponIDList() {
  std::array<int64_t, 17> weapons{};
  for (const TypeCsvServantWeapon* weapon : GameTables().GetServantWeaponTable()) {
    const auto card = std::ranges::find(SVCardIDList, weapon->servant_id);
    if (card == SVCardIDList.end()) continue;
    int64_t& first = weapons[card - SVCardIDList.begin()];
    if (first == 0) first = weapon->ID;
  }
  return weapons;
}

// ServantDataRow

ServantDataRow::ServantDataRow(const std::string& line) {
  const DesignerRow row(engine::Text::Split(line, ","));
  star1 = row.Int64(1);
  rank1 = row.Int64(2);
  for (size_t i = 0; i < eqList.size(); ++i) eqList[i] = row.Int64(3 + i);
}

std::string ServantDataRow::GetRankIDStr(int idx) const {
  if (idx >= 1 && idx <= SVConfig::ServantMaxRank) return std::to_string(idx);
  UtilLog::LogError("ServantDataRow: RankID idx={} is wrong,return rank1-ID", idx);
  return std::to_string(SVConfig::ServantMaxRank);
}

std::string ServantDataRow::GetStarIDStr(int idx) const {
  if (idx >= 1 && idx <= SVConfig::ServantMaxStar) return std::to_string(idx);
  UtilLog::LogError("ServantDataRow: RankID idx={} is wrong,return rank1-ID", idx);
  return std::to_string(star1);
}

std::string ServantDataRow::GetSingleEqIDStr(int rankIdx, int eqIdx) const {
  if (rankIdx < 1 || rankIdx > SVConfig::ServantMaxRank) {
    UtilLog::LogError("ServantDataRow: eq==> rankIdx idx={} is wrong,return rank1-ID", rankIdx);
    rankIdx = 1;
  }
  if (eqIdx < 0 || eqIdx >= SVConfig::EqSlot) {
    UtilLog::LogError("ServantDataRow: eq==> eqIdx idx={} is wrong,return eqIdx0", eqIdx);
    eqIdx = 0;
  }
  return std::to_string(eqList[(rankIdx - 1) * SVConfig::EqSlot + eqIdx]);
}

}  // namespace Tolvane::LevelDesign
