/*
 * Looks up the numbers that configure a monster's behaviour tree, and writes trace lines for tree
 * nodes. Both readers go through FindArgument, which turns a unit and a name into an index and a
 * raw value, and they differ only in how they scale it. Log checks the unit before it composes any
 * text, so untraced units cost little.
 */
#include "battle/units/ai/BehaviorUtil.h"

#include <charconv>

#include "battle/units/MonsterEntity.h"
#include "battle/units/ai/BTNode.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"

namespace Tolvane {
namespace {

// A stored -1 looks the same to a caller as a failed lookup.
constexpr int kUnreadable = -1;
constexpr int kHundred = 100;
constexpr int kWholeAsFloat = 35;  // in hundredths for the integer reader only

struct Argument {
  int index;
  int64_t value;

  bool IsInHundredths() const { return (index >= 21 && index <= 25) || (index >= 31 && index <= 35); }
};

// Accepts a plain decimal without leading zeros: argument7 gives 7, while argument07, argument41,
// argument7x and a bare argument give nothing.
std::optional<int> IndexOf(std::string_view name) {
  constexpr std::string_view kPrefix = "argument";
  if (!name.starts_with(kPrefix)) return std::nullopt;
  const std::string_view digits = name.substr(kPrefix.size());
  if (digits.size() > 1 && digits.front() == '0') return std::nullopt;

  unsigned index = 0;
  const auto [end, error] = std::from_chars(digits.begin(), digits.end(), index);
  if (error != std::errc() || end != digits.end() || index >= BehaviorTreeArgument::kCount) return std::nullopt;
  return index;
}

std::optional<Argument> FindArgument(const Ref<Entity>& unit, std::string_view name) {
  if (!unit || !unit->IsMonster()) return std::nullopt;
  // The cast relies on the IsMonster check above.
  const MonsterVO* record = static_cast<const unit::MonsterEntity&>(*unit).monsterVO.get();
  const BehaviorTreeArgument* row = record ? BehaviorUtil::GetTreeArgu(record->behaviorTreeID) : nullptr;
  const std::optional<int> index = IndexOf(name);
  if (!row || !index) return std::nullopt;
  return Argument{*index, row->arguments[*index]};
}

std::string TaskName(const engine::Node& node) {
  const engine::Task* task = nullptr;
  if (const auto* action = dynamic_cast<const BTActionNode*>(&node)) task = action->task.get();
  if (const auto* condition = dynamic_cast<const BTConditionNode*>(&node)) task = condition->task.get();
  // Stays empty for a node that is neither an action nor a condition, or that has no task.
  return task ? task->Info() : "";
}

}  // namespace

const BehaviorTreeArgument* BehaviorUtil::GetTreeArgu(int64_t treeId) {
  return treeId == 0 ? nullptr : BattleDataStore::GetInstance().GetTreeArgu(treeId).get();
}

int64_t BehaviorUtil::GetBehaviorTreeArg(const Ref<Entity>& unit, std::string_view name) {
  const std::optional<Argument> argument = FindArgument(unit, name);
  if (!argument) return kUnreadable;
  // Integer division drops the fraction: 250 gives 2, in argument 21 as in argument 35.
  return argument->IsInHundredths() ? argument->value / kHundred : argument->value;
}

float BehaviorUtil::GetBehaviorTreeArgFloat(const Ref<Entity>& unit, std::string_view name) {
  const std::optional<Argument> argument = FindArgument(unit, name);
  if (!argument) return kUnreadable;
  // A float holds every whole number exactly only up to 16777216, so long ids belong to the
  // integer reader.
  const auto value = static_cast<float>(argument->value);
  // 250 gives 2.5 in argument 21 but 250 in argument 35.
  return argument->IsInHundredths() && argument->index != kWholeAsFloat ? value / kHundred : value;
}

bool BehaviorUtil::IsTraced(const Ref<Entity>& unit) {
  return unit && unit->Owner()->Name().starts_with(filter_entity_name_prefix);
}

void BehaviorUtil::Log(const Ref<Entity>& unit, const engine::Node& node, std::string_view text,
                       const ILogParam* param) {
  if (!IsTraced(unit)) return;
  engine::Log::Warning("<b>Node Trace</b>: {}|{}>{}::{}{}", TaskName(node), node.graph ? node.graph->Name() : "",
                       node.id, text, param ? " ==> " + param->ValueToString() : "");
}

}  // namespace Tolvane
