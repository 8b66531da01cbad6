// What a piece of equipment is forged from, down to what is only found.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace Tolvane::Mirel::View::Panel {

struct ForgeNeedNum {
  int64_t id;  // of equipment or of an item, like that of a ForgeInfo
  int needNum;
};

class ForgeInfo;
using ForgeInfoPtr = std::shared_ptr<ForgeInfo>;

// One piece or item of the tree, whose root is the wanted piece:
//   const auto root = std::make_shared<ForgeInfo>(equipID);
//   ForgeInfo::AnalyAllStep(root);
class ForgeInfo {
 public:
  explicit ForgeInfo(int64_t id);

  static void UpdateNum(ForgeInfo& info);                                              // from the bag
  static void UpdateAllStepNum(ForgeInfo& info);                                       // also below it
  static const std::vector<ForgeInfoPtr>& AnalyCurrentStep(const ForgeInfoPtr& info);  // makes its materials
  static void AnalyAllStep(const ForgeInfoPtr& info);                                  // and theirs
  static std::vector<int64_t> GetShopWays(int64_t itemOrEquip);                        // where it is found
  static std::vector<int64_t> GetInstanceWays(int64_t itemOrEquip);                    // levels

  ForgeInfoPtr Target() const { return target.lock(); }  // what it is a material of; null for the root

  int64_t id;
  int depth = 0;                            // 0 for the root
  int num = 0;                              // in the bag
  int maxStack = 0;                         // the most that fits there
  std::vector<ForgeNeedNum> infoList;       // the recipe; empty without one
  std::vector<ForgeInfoPtr> forgeInfoList;  // its materials, in the same order
  std::vector<int64_t> levelArray, shopArray;
  std::weak_ptr<ForgeInfo> target;
};

}  // namespace Tolvane::Mirel::View::Panel
