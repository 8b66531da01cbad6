// The board of published tables, such as the odds of the draws.
// Incomplete: shows one page as plain text.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {

class UIPublicity {
 public:
  static void ShowPublicty(int id, const std::vector<int>& ids, const std::vector<std::string>& names);
};

}  // namespace Tolvane
