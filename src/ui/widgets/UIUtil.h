// Turns the numbers of the game into what screens show.
// Incomplete: only dates, remaining times, currency and item sprites, and counts.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

struct UIUtil {
  // The sprites of currencies
  static constexpr const char* GOLD = "Currency_Icon_Gold";
  static constexpr const char* DIAMOND = "Currency_Icon_Diamond";
  static constexpr const char* CSC = "Currency_Icon_Maze";  // of the expedition
  static constexpr const char* RED = "Currency_Icon_Red";
  static constexpr const char* YELLOW = "Currency_Icon_Yellow";
  static constexpr const char* BLUE = "Currency_Icon_Blue";
  static constexpr const char* GREEN = "Currency_Icon_Green";
  static constexpr const char* GUILD = "Currency_Icon_Association";
  static constexpr const char* VIP = "Currency_Icon_VIP";
  static constexpr const char* CURRENCYDRAW = "Currency_Icon_Draw";
  static constexpr const char* RECYCLE = "Currency_Icon_Recovery";
  static constexpr const char* RMB = "Currency_Icon_RMB";  // money
  static constexpr const char* RMB_kr = "Currency_Icon_KRW";
  static constexpr const char* RMB_kr_ios = "Currency_Icon_USD";
  static constexpr const char* GOLD_BIG = "Currency_Icon_Gold_Big";
  static constexpr const char* DIAMOND_BIG = "Currency_Icon_Diamond_Big";

  // The frames of items, and their quality marks. These are empty for a quality outside 1 to 5.
  static constexpr const char* WHOLE = "Common_Qulity_Whole";
  static constexpr const char* SHARD = "Common_Qulity_Shard";
  static std::string GetSprite(int level, int type);  // by an item's type, 1 to 3
  static std::string GetEquipSprite(int level);

  static std::string GetRemainTime(int64_t seconds);  // "Left: 2h 5m"

  // The tables write a date as the number yyyyMMddHHmmss. These answer seconds since 1970 UTC, 0 for no date:
  // the log tells of each once.
  static int64_t GetTime(int64_t date);     // of a date in the zone UTC+8
  static int64_t GetUtcTime(int64_t date);  // of a UTC date

  static int GetPCS(int64_t level);  // the combat score of a player's own character
};

}  // namespace Tolvane
