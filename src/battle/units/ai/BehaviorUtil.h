// The numbers with which one behaviour tree serves many kinds of monster, and the trace log of tree nodes.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Tolvane {

class Entity;

// One row of the combat configuration.
struct BehaviorTreeArgument {
  static constexpr int kCount = 41;

  int64_t ID = 0;
  std::string name;                         // of the tree
  std::array<int64_t, kCount> arguments{};  // "argument0" to "argument40"
};

// A node that adds a value of its own to its traces.
class ILogParam {
 public:
  virtual std::string ValueToString() const = 0;

 protected:
  ~ILogParam() = default;
};

struct BehaviorUtil {
  static constexpr std::string_view filter_entity_name_prefix = "810";

  static const BehaviorTreeArgument* GetTreeArgu(int64_t treeId);  // null if there is no such row

  // A monster's argument by its name, "argument0" to "argument40". Arguments 21 to 25 and 31 to 35 are stored in
  // hundredths, though the float reader takes 35 as it stands. Returns -1 for any other unit, row or name.
  static int64_t GetBehaviorTreeArg(const Ref<Entity>& unit, std::string_view name);
  static float GetBehaviorTreeArgFloat(const Ref<Entity>& unit, std::string_view name);

  // Only units whose name begins with `filter_entity_name_prefix` are traced.
  static bool IsTraced(const Ref<Entity>& unit);
  static void Log(const Ref<Entity>& unit, const engine::Node& node, std::string_view text,
                  const ILogParam* param = nullptr);
};

}  // namespace Tolvane
