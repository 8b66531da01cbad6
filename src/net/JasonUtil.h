// Reads what the servers send in forms of their own.
#pragma once

#include <array>
#include <cstdint>
#include <span>

namespace svmod {
class ServantInstanceProto;
}
namespace Tolvane::Mirel::Data::Entity {
struct SingleServant;
}

namespace Tolvane::Mirel::Data::NetIO {

struct JasonUtil {
  static Entity::SingleServant ParseSvData2SingleServant(const svmod::ServantInstanceProto& sv);

  // Servants' equipment comes as bits, the first slot's lowest.
  static std::array<int64_t, 6> parseEquip(int equipBitCode);  // 1: something is worn
  static int CombineEquip(std::span<const bool> flags);        // 0 unless there are six
};

}  // namespace Tolvane::Mirel::Data::NetIO
