#include "model/progress/IPlayMode.h"

#include "engine/base/Text.h"

namespace Tolvane::Mirel::Playmode {

std::string IPlayMode::GetSelectedSvCardIDArrCompactStr() const {
  std::vector<std::string> ids;
  for (int64_t id : GetSelectedSvCardIDArr()) {
    if (id != 0) ids.push_back(std::to_string(id));
  }
  return engine::Text::Join(ids, "|");
}

}  // namespace Tolvane::Mirel::Playmode
