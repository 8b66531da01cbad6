// The texts, times, colours and sprite names that all screens format alike.
#include <array>
#include <charconv>

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr Color kWhite{1, 1, 1, 1};
constexpr int64_t kTicksPerSecond = 10'000'000;
constexpr int64_t kSecondsPerDay = 86'400;
constexpr int kMaxHelpLines = 300;
constexpr int kSecondSkin = 2;

constexpr const char* kRankLevelTextColors[] = {"#d3d4d5", "#b1f1a9", "#b1f1a9", "#a9cff1", "#a9cff1",
                                                "#a9cff1", "#f8b4d5", "#f8b4d5", "#f8b4d5", "#f8b4d5"};
constexpr int kFirstRankOfColor[] = {1, 2, 4, 7, 11};
constexpr const char* kWeaponTypeIcons[] = {"Weapon_Icon_Two_Handed", "Weapon_Icon_Dual_Wield",
                                            "Weapon_Icon_Single_Handed"};

constexpr const char* kChineseDigits[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
constexpr const char* kChinesePlaces[] = {"", "十", "百", "千"};
constexpr const char* kChineseGroups[] = {"", "万", "亿"};

constexpr const char* kTimeUnitKeys[] = {GlobalErrorCode::TIME_DAY, GlobalErrorCode::TIME_HOUR,
                                         GlobalErrorCode::TIME_MINUTE, GlobalErrorCode::TIME_SECOND};
constexpr const char* kStyleKeys[] = {"FavorCavalry", "FavorHermetist", "FavorReconcile", "FavorWarlock",
                                      "FavorOracle"};
constexpr const char* kAttributeIcons[] = {"HP",   "PATK", "MATK", "PDEF", "MDEF", "HV",  "DV",
                                           "IPDV", "IMDV", "PCV",  "MCV",  "PCMV", "MCMV"};
constexpr const char* kAttributeKeys[] = {
    "生命值上限",     "物理攻击力",     "魔法攻击力", "物理防御力", "魔法防御力",   "命中值",      "闪避值",
    "忽视物理防御值", "忽视魔法防御值", "物理暴击值", "魔法暴击值", "物理暴击倍值", "魔法暴击倍值"};

// Text ids by item type and by sub-type, both from 1. Consumables (0) are named by their sub-type.
constexpr int64_t kItemTypeNames[] = {10314, 10315, 0, 10316, 10306, 10318};
constexpr int64_t kItemSubTypeNames[] = {10319, 10319, 10319, 10319, 10320, 10318, 10306};

constexpr struct MobModulus {
  std::string_view kind;
  const char* constant;
} kMobModuli[] = {{"hp", "HP"}, {"attack", "ATK"}, {"phydef", "PDEF"}, {"magicdef", "MDEF"}};

// Reads a table that counts from 1.
template <class Result, class Table>
Result EntryOf(const Table& table, int64_t number) {
  return number >= 1 && number <= std::ssize(table) ? Result(table[number - 1]) : Result();
}

template <class Table>
std::string TranslatedEntryOf(const Table& keys, int64_t number) {
  const auto key = EntryOf<std::string>(keys, number);
  return key.empty() ? key : GameTables().GetNameStatic(key);
}

long ToByte(float channel) { return std::lround(std::clamp(channel, 0.f, 1.f) * 255); }

std::string RankSprite(const char* prefix, int rank) {
  return fmt::format("{}{:03}_{:02}", prefix, static_cast<int>(UITool::GetRankColor(rank)) - 1,
                     UITool::GetRankLevel(rank));
}

std::string WeaponSprite(int64_t weaponId, std::string TypeCsvServantWeapon::* column, const std::string& suffix) {
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, weaponId);
  return weapon ? weapon->*column + suffix : "";
}

const TypeCsvConstant* MobModulusConstant(std::string_view kind, const char* suffix) {
  const MobModulus* modulus = std::ranges::find(kMobModuli, kind, &MobModulus::kind);
  if (modulus == std::end(kMobModuli)) return nullptr;
  return GameTables().GetConstant(fmt::format("ACTIVITY_GAMES_MOB_MODULUS_{}_{}", modulus->constant, suffix));
}

// A script passes either seconds or the result of Sec2TimeSpan.
std::string TimeSpanStrForScripts(Value time) {
  if (time.Is<UITool::TimeSpan>()) return UITool::GetTimeSpanStr(time.Get<UITool::TimeSpan>());
  int64_t seconds = 0;
  engine::KindOf<int64_t>().Set(&seconds, time);
  return UITool::GetTimeSpanStr(seconds);
}

}  // namespace

std::string UITool::GetRichTextColorStart(Color color) {
  return fmt::format("[{:02X}{:02X}{:02X}{:02X}]", ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a));
}

std::string UITool::GetRichText(const std::string& text, Color color) {
  return GetRichTextColorStart(color) + text + GetRichTextColorEnd();
}

Color UITool::ParseHex2Color(const std::string& hex) {
  const bool hasAlpha = hex.size() == sizeof("#RRGGBBAA") - 1;
  if (!hex.starts_with('#') || (!hasAlpha && hex.size() != sizeof("#RRGGBB") - 1)) return kWhite;
  uint32_t rgba = 0;
  const char* end = hex.data() + hex.size();
  if (std::from_chars(hex.data() + 1, end, rgba, 16).ptr != end) return kWhite;
  if (!hasAlpha) rgba = rgba << 8 | 0xFF;
  auto channel = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; };
  return {channel(24), channel(16), channel(8), channel(0)};
}

Color UITool::GetRankLevelTextColor(int level) {
  return ParseHex2Color(EntryOf<std::string>(kRankLevelTextColors, level));
}

std::string UITool::GetNumText(int num) {
  if (num < 0 || num > 9) return std::to_string(num);
  if (IsKrPlatform() || IsJpPlatform()) return GameTables().GetNameStatic(fmt::format("Num_{}", num));
  return GetSimpleChineseNumText(num);
}

std::string UITool::GetSimpleChineseNumText(int num) {
  const std::string digits = std::to_string(num);
  if (num < 0 || ManagerCsv::language() != ManagerCsv::Language::cn) return digits;
  constexpr size_t kGroupSize = std::size(kChinesePlaces);
  std::string text;
  size_t place = digits.size();
  for (char digit : digits) {
    --place;
    text += kChineseDigits[digit - '0'];
    if (digit != '0') text += kChinesePlaces[place % kGroupSize];
    if (place % kGroupSize == 0) text += kChineseGroups[place / kGroupSize];
  }
  return text;
}

int64_t UITool::Sec2Ticks(int64_t seconds) {
  constexpr int64_t kLongest = INT64_MAX / kTicksPerSecond;
  return std::clamp(seconds, -kLongest, kLongest) * kTicksPerSecond;
}

std::string UITool::GetTimeSpanStr(TimeSpan span) {
  const int64_t seconds = std::max<int64_t>(span.ticks, 0) / kTicksPerSecond;
  const std::array<int64_t, 4> parts = {seconds / kSecondsPerDay, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60};
  size_t first = std::ranges::find_if(parts, [](int64_t part) { return part != 0; }) - parts.begin();
  if (first == parts.size()) first = parts.size() - 2;

  std::string text;
  for (size_t i = first; i < std::min(first + 2, parts.size()); ++i)
    text += std::to_string(parts[i]) + GameTables().GetNameStatic(kTimeUnitKeys[i]);
  return text;
}

int64_t UITool::DateTime2TimeStamp(engine::DateTime date) {
  const int64_t ticks = date.ticks - GUtilTime::UTC_START.ticks;
  return std::llrint(static_cast<long double>(ticks) / kTicksPerSecond);  // halves go to the even neighbour
}

engine::DateTime UITool::GetDateTime(int64_t value) { return TimeStamp2DateTime(UIUtil::GetUtcTime(value)); }

engine::DateTime UITool::GetResetTime() {
  return TimeStamp2DateTime(CurrentPlayer().Time0()).AddSeconds(kSecondsPerDay);
}

UITool::RankColors UITool::GetRankColor(int rank) {
  const auto colorsReached = std::ranges::upper_bound(kFirstRankOfColor, std::max(rank, 1)) - kFirstRankOfColor;
  return static_cast<RankColors>(colorsReached);
}

int UITool::GetRankLevel(int rank) {
  return rank - (EntryOf<int>(kFirstRankOfColor, static_cast<int>(GetRankColor(rank))) - 1);
}

std::string UITool::GetRankIcon(int rank) { return RankSprite("Common_Rank_", rank); }
std::string UITool::GetRankNameIcon(int rank) { return RankSprite("Name_Rank_", rank); }
std::string UITool::GetRankPrepareHead(int rank) {
  return fmt::format("Prepare_Head_{}_1", static_cast<int>(GetRankColor(rank)));
}

std::string UITool::GetAttributeIext(int64_t id) { return TranslatedEntryOf(kAttributeKeys, id); }

std::string UITool::GetAttributeIcon(int64_t id, const std::string& prefix, const std::string& suffix) {
  const auto stem = EntryOf<std::string>(kAttributeIcons, id);
  return stem.empty() ? stem : prefix + stem + suffix;
}

std::string UITool::GetServantStyle(int style) { return TranslatedEntryOf(kStyleKeys, style); }
std::string UITool::GetWeaponSuffix(int skinIndex) {
  const TypeCsvConstant* suffix = skinIndex == kSecondSkin ? GameTables().GetConstant("WEAPON_SKIN_SUFFIX1") : nullptr;
  return suffix ? suffix->value1 : "";
}

std::string UITool::GetWeaponIcon(int64_t weaponId, int skinIndex) {
  return WeaponSprite(weaponId, &TypeCsvServantWeapon::weapon_icon, GetWeaponSuffix(skinIndex));
}

std::string UITool::GetWeaponImage(int64_t weaponId, int skinIndex) {
  return WeaponSprite(weaponId, &TypeCsvServantWeapon::weapon_image, GetWeaponSuffix(skinIndex));
}

std::string UITool::GetWeaponMiniIcon(int64_t weaponId, bool isAwake) {
  return WeaponSprite(weaponId, &TypeCsvServantWeapon::weapon_mini_icon, isAwake ? "_1_s" : "_1");
}

std::string UITool::GetWeaponTypeIcon(int weaponType) { return EntryOf<std::string>(kWeaponTypeIcons, weaponType); }

std::string UITool::GetItemTypeName(int64_t itemId) {
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, itemId);
  if (!item) return "";
  const auto byType = EntryOf<int64_t>(kItemTypeNames, item->item_type);
  return GameTables().GetName(byType != 0 ? byType : EntryOf<int64_t>(kItemSubTypeNames, item->item_sub_type));
}

std::string UITool::GetActivityDesc(int64_t activityId) {
  const TypeCsvActivityGames* activity = GameTables().GetActivityGames(activityId);
  return activity ? GameTables().GetName(activity->desc) : "";
}

std::string UITool::GetActivityIcon(int64_t activityId) {
  const TypeCsvActivityGames* activity = GameTables().GetActivityGames(activityId);
  return activity ? activity->mark : "";
}

std::string UITool::GetActivityGamesDataDesc(int64_t id) {
  constexpr int kArguments = 4;
  const TypeCsvActivityGamesBuff* buff = NeededRow(&ManagerCsv::GetActivityGamesBuff, id);
  if (!buff) return "";
  std::string text = GameTables().GetName(buff->desc);
  for (int i = 1; i <= kArguments; ++i)
    text = engine::Text::Replace(text, fmt::format("d{}%", i), buff->desc_argument(i));
  return text;
}

std::string UITool::GetActivityMobModulusDesc(const std::string& kind) {
  const TypeCsvConstant* constant = MobModulusConstant(kind, "DESC");
  return GameTables().GetName(constant ? constant->value2 : 0);
}

std::string UITool::GetActivityMobModulusIcon(const std::string& kind) {
  const TypeCsvConstant* constant = MobModulusConstant(kind, "ICON");
  return constant ? constant->value1 : "";
}

std::string UITool::LoadHelpText(const std::string& key) {
  std::string text;
  for (int i = 0; i < kMaxHelpLines; ++i) {
    const std::string line = fmt::format("{}_{}", key, i);
    if (GameTables().GetDictionaryStatic(line)) text += GameTables().GetNameStatic(line) + '\n';
  }
  return text;
}

void UITool::DescribeTexts(engine::TypeInfo<UITool>& type) {
  type.Static("GetRichTextColorStart", &GetRichTextColorStart).Static("GetRichTextColorEnd", &GetRichTextColorEnd);
  type.Static("GetRichText", &GetRichText).Static("ParseHex2Color", &ParseHex2Color);
  type.Static("GetRankLevelTextColor", &GetRankLevelTextColor);
  type.Static("GetNumText", &GetNumText).Static("GetSimpleChineseNumText", &GetSimpleChineseNumText);
  type.Static("Sec2Ticks", &Sec2Ticks)
      .Static("Sec2TimeSpan", &Sec2TimeSpan)
      .Static("GetTimeSpanStr", &TimeSpanStrForScripts);
  type.Static("TimeStamp2DateTime", &TimeStamp2DateTime).Static("DateTime2TimeStamp", &DateTime2TimeStamp);
  type.Static("GetDateTime", &GetDateTime).Static("GetResetTime", &GetResetTime);
  type.Static("GetRankColor", &GetRankColor).Static("GetRankLevel", &GetRankLevel).Static("GetRankIcon", &GetRankIcon);
  type.Static("GetRankNameIcon", &GetRankNameIcon).Static("GetRankPrepareHead", &GetRankPrepareHead);
  type.Static("GetAttributeIext", &GetAttributeIext).Static("GetAttributeIcon", &GetAttributeIcon);
  type.Static("GetServantStyle", &GetServantStyle).Static("GetRareStr", &GetRareStr).Static("GetRare", &GetRare);
  type.Static("GetWeaponSuffix", &GetWeaponSuffix).Static("GetWeaponIcon", &GetWeaponIcon);
  type.Static("GetWeaponImage", &GetWeaponImage).Static("GetWeaponMiniIcon", &GetWeaponMiniIcon);
  type.Static("GetWeaponTypeIcon", &GetWeaponTypeIcon).Static("GetWeaponQulityBg", &GetWeaponQulityBg);
  type.Static("GetWeaponRareIcon", &GetWeaponRareIcon).Static("GetWeaponType", &GetWeaponType);
  type.Static("GetItemTypeName", &GetItemTypeName).Static("LoadHelpText", &LoadHelpText);
  type.Static("GetActivityDesc", &GetActivityDesc).Static("GetActivityIcon", &GetActivityIcon);
  type.Static("GetActivityGamesDataDesc", &GetActivityGamesDataDesc);
  type.Static("GetActivityMobModulusDesc", &GetActivityMobModulusDesc);
  type.Static("GetActivityMobModulusIcon", &GetActivityMobModulusIcon);
}

}  // namespace Tolvane::Mirel::View::Panel
