#include "ui/widgets/UIUtil.h"

#include <set>

#include "config/NeededRow.h"
#include "config/TypeCsvAttributeValue.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/bag/UIRawResData.h"

namespace Tolvane {

int64_t UIUtil::GetTime(int64_t date) {
  const int64_t utc = GetUtcTime(date);
  return utc == 0 ? 0 : utc - 8 * 3600;
}

namespace {

struct NoDates {
  std::set<int64_t> told;
};

}  // namespace

int64_t UIUtil::GetUtcTime(int64_t date) {
  if (date == 0) return 0;
  auto part = [date](int64_t unit, int64_t count) { return static_cast<int>(date / unit % count); };
  auto time = engine::DateTime::Of(part(10'000'000'000, 10'000), part(100'000'000, 100), part(1'000'000, 100),
                                   part(10'000, 100), part(100, 100), part(1, 100));
  if (!time && engine::Services::Get<NoDates>().told.insert(date).second) UtilLog::LogError("{} is no date", date);
  return time ? time->Unix() : 0;
}

std::string UIUtil::GetSprite(int level, int type) {
  using Type = GlobalEnum::ResItemType;
  const auto kind = static_cast<Type>(type);
  if (kind < Type::ServantShard || kind > Type::Consumable) return "";
  return Mirel::View::Panel::UIRawResData::QualitySpriteName(level, kind == Type::EquipShard);
}

std::string UIUtil::GetEquipSprite(int level) {
  return Mirel::View::Panel::UIRawResData::QualitySpriteName(level, false);
}

std::string UIUtil::GetRemainTime(int64_t seconds) {
  using Key = GlobalErrorCode;
  auto part = [](int64_t count, const char* unit) { return std::to_string(count) + GameTables().GetNameStatic(unit); };
  const int64_t days = seconds / 86'400;
  const int64_t hours = seconds / 3600 % 24;
  const int64_t minutes = seconds / 60 % 60;
  const std::string lead = GameTables().GetNameStatic(Key::TIME_REMAIN);
  if (days > 0) return lead + part(days, Key::TIME_DAY) + part(hours, Key::TIME_HOUR);
  if (hours > 0) return lead + part(hours, Key::TIME_HOUR) + part(minutes, Key::TIME_MINUTE);
  return lead + (minutes > 0 ? part(minutes, Key::TIME_MINUTE) : "") + part(seconds % 60, Key::TIME_SECOND);
}

int UIUtil::GetPCS(int64_t level) {
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  if (!row) return 0;
  float sum = 0;
  int64_t attribute = 0;
  for (int value : {row->hp, row->physical_attack, row->magical_attack, row->physical_defense, row->magical_defense}) {
    const TypeCsvAttributeValue* weight = NeededRow(&ManagerCsv::GetAttributeValue, ++attribute);
    if (weight) sum += static_cast<float>(value) * (static_cast<float>(weight->attr_value) / 10000);
  }
  return engine::Truncate(sum);
}

}  // namespace Tolvane
