#include "battle/buffs/BuffProperty.h"

#include "battle/units/records/BattleDataStore.h"
#include "engine/base/Text.h"

namespace Tolvane {

std::shared_ptr<const BuffProperty> BuffProperty::GetBuffByID(int64_t buffID) {
  return BattleDataStore::GetInstance().GetBuffByID(buffID);
}

bool BuffProperty::HasScript() const { return !engine::Text::Trim(buffTempletId).empty(); }

std::string BuffProperty::ToString() const {
  return fmt::format("++++++++++++++++++++++++ script:  \n{}\n", script.ToString());
}

}  // namespace Tolvane
