#include "features/guide/RecPointPrepareInfo.h"

namespace Tolvane {

std::vector<int> RecPointPrepareInfo::GetRecIDArr() const {
  std::vector<int> ids;
  for (const auto& [id, state] : dict_) ids.push_back(id);
  return ids;
}

std::vector<int> RecPointPrepareInfo::GetRecStateArr() const {
  std::vector<int> states;
  for (const auto& [id, state] : dict_) states.push_back(state);
  return states;
}

}  // namespace Tolvane
