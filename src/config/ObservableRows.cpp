#include "config/ObservableRows.h"

#include "engine/base/Text.h"

namespace Tolvane {

InstanceSet::InstanceSet(const std::vector<Value>& row) {
  ID = row.at(0).Text();
  instanceSetName = row.at(1).Text();
  instanceSetEnterLimit = engine::Text::ToInt(row.at(7).Text()).value_or(0);
}

}  // namespace Tolvane
