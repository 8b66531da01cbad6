// Turns the game's numbers into the sprite names and short texts that screens show.
#pragma once

#include <cstdint>
#include <string>

#include "config/TableDates.h"
#include "core/SpriteNames.h"
#include "engine/base/DateTime.h"
#include "rules/PlayerScore.h"

namespace Tolvane {

// An argument outside a function's table gives an empty text, or 0.
struct UIUtil : SpriteNames, TableDates, PlayerScore {
  // Frames, by a quality of 1 to 5
  static std::string GetSprite(int level, int type);  // types 1 and 3 share a series, type 2 has its own
  static std::string GetEquipSprite(int level) { return GetSprite(level, 1); }

  // A servant's rank, 1 to 15, falls into one of five colour tiers.
  static std::string GetServantRank(int rank);  // its badge
  static std::string GetSpriteForRank(int rank) { return GetServantRank(rank); }
  static std::string SetRankSprite(int rank);  // its head frame
  static int GetSpriteColorRank(int rank);     // its tier, 1 to 5

  // Weapons. Only the rarities 2 to 4 have sprites; asking for 1 or 5 logs an error.
  static std::string GetWeaponRare(int rare);    // the frame
  static std::string GetWeaponRareSR(int rare);  // the icon
  static std::string GetWeaponType(int kind);
  static std::string GetSpriteForWeapon(int kind);  // the same name in upper case

  // Attribute icons
  static std::string ShowActivitySpriteName(int attribute);   // the base attributes, 1 to 5
  static std::string ShowsPropertySpriteName(int attribute);  // all of them, 0 to 12

  // Names in the player's language
  static std::string GetLevelDiff(int64_t id);         // of a level's difficulty
  static std::string GetPrivilegeText(int privilege);  // of a guild office; an unknown one reads as leader
  static std::string GetVipType(int type);             // of the source of VIP points
  static std::string GetSvStyle(int style);

  // Amounts
  static std::string TextToString(int64_t value);           // abbreviated from one million up
  static std::string GetToString(const std::string& text);  // "2,345,678"; a text that is no number stays as it is

  // Durations, in seconds. A negative one counts as 0.
  static std::string GetTimeFormat(int64_t seconds);   // whole days, or "hh:mm:ss" below one day
  static std::string GetRemainTime(int64_t seconds);   // a lead-in and the two largest units
  static std::string GetFormatLastTime(int64_t time);  // how long ago a player was online, from a time stamp

  // Returns seconds since 1970, shifted by the device's present offset from UTC.
  static int64_t GetTimeStamp(engine::DateTime time, bool isUtc = false);

  static bool QuestProgress(int type);             // whether a condition of this type shows a count
  static int64_t GetIsExsitWP(int64_t servantId);  // the servant's first unlocked weapon

  // Shows the first object and hides the second, or the reverse.
  static void SetIsAcitonTran(Ref<SceneObject> first, Ref<SceneObject> second, bool showFirst);
  // Copies a template under `parent`. Returns null if the template is missing.
  static Ref<SceneObject> InitPrefab(const std::string& path, Ref<SceneObject> parent, float scale);

  // The x of an icon to the left of a label with this many characters
  static float GetSpritePosition(int length) { return -12.0f * length - 8; }
  static float SetSprite(int length) { return 12 - 6.0f * length; }
};

struct DateTimeUtil {
  static std::string getTimeString(int second);        // "mm:ss"; the minutes may exceed two digits
  static std::string format(float number, int width);  // padded with leading zeros
};

}  // namespace Tolvane
