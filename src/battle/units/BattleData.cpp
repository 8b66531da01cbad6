#include "battle/units/BattleData.h"

#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {

BattleData& BattleData::Instance() { return engine::Services::Get<BattleData>(); }

BattleData::Arguments& BattleData::CombinDic(Arguments& arguments) const {
  const auto written = [](const Counts& counts) {
    std::vector<std::string> parts;
    for (const auto& [key, count] : counts) parts.push_back(key + "=" + std::to_string(count));
    return engine::Text::Join(parts, "|");
  };
  arguments.Set("killed", written(entityIDs));
  arguments.Set("npc", written(defendIDs));
  arguments.Set("attackdamage", engine::Text::Of(HeroDamage));
  arguments.Set("hurt", engine::Text::Of(HeroPassiveDamage));
  arguments.Set("cure", engine::Text::Of(HereHealth));
  return arguments;
}

}  // namespace Tolvane
