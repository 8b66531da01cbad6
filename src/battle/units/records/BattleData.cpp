#include "battle/units/records/BattleData.h"

#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {

BattleData& BattleData::Instance() { return engine::Services::Get<BattleData>(); }

std::string BattleData::dicToString(const Counts& counts) {
  std::vector<std::string> entries;
  for (const auto& [key, count] : counts) entries.push_back(fmt::format("{}={}", key, count));
  return engine::Text::Join(entries, "|");
}

BattleData::Arguments& BattleData::CombinDic(Arguments& arguments) const {
  arguments.Set("killed", dicToString(entityIDs));
  arguments.Set("npc", dicToString(defendIDs));
  arguments.Set("attackdamage", engine::Text::Of(HeroDamage));
  arguments.Set("hurt", engine::Text::Of(HeroPassiveDamage));
  arguments.Set("cure", engine::Text::Of(HereHealth));
  return arguments;
}

}  // namespace Tolvane
