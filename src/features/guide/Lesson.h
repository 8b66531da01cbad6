// A lesson of the tutorial.
// Incomplete: has no tree and no stage.
#pragma once

#include <optional>

#include "features/guide/RecPointPrepareInfo.h"

namespace Tolvane::Mirel::Guide::Content {

class Lesson {
 public:
  // What the server has not learned yet; null: nothing.
  const RecPointPrepareInfo* GetCurrRecPointPrepareInfo() const {
    return recPointPrepareInfo ? &*recPointPrepareInfo : nullptr;
  }
  void ClearCurrRecPointPrepareInfo() { recPointPrepareInfo.reset(); }

  std::optional<RecPointPrepareInfo> recPointPrepareInfo;
};

}  // namespace Tolvane::Mirel::Guide::Content
