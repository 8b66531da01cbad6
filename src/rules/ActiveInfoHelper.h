// Small questions about activities.
#pragma once

#include <cstdint>
#include <vector>

namespace Tolvane::Mirel::Data::Entity {

struct ActiveInfoHelper {
  static int CheckActivityInstanceClear(int64_t id);             // battles in that level
  static std::vector<int64_t> GetActivityProgressInstanceSet();  // the activity's chapters
  static void JPAdjustLoginReward();                             // tells the Japanese analytics
};

}  // namespace Tolvane::Mirel::Data::Entity
