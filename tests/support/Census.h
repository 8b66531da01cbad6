// Counts what lives, so that a test sees what a battle leaves behind.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace Tolvane {

//   const Census before;
//   ...
//   EXPECT_THAT(Census().GrowthSince(before), testing::IsEmpty());
class Census {
 public:
  Census();  // of this moment

  // One line for each class of objects, and for subscriptions, bundles and the like, of which there are more now.
  std::vector<std::string> GrowthSince(const Census& before) const;

 private:
  std::map<std::string, int> counts_;
};

}  // namespace Tolvane
