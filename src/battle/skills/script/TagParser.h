// Turns the elements of a script into phases.
#pragma once

#include <memory>
#include <string_view>
#include <unordered_map>

#include "battle/skills/script/Phase.h"
#include "battle/skills/script/ScriptFile.h"

namespace Tolvane {

// The tags of one script language, by their exact names.
class TagTable {
 public:
  template <class T>
  void Add(std::string_view tag) {  // `tag` is a literal
    makers_[tag] = []() -> std::unique_ptr<Phase> { return std::make_unique<T>(); };
  }

  std::unique_ptr<Phase> CreatePhaseByNode(
      const ScriptNode& node) const;  // without children; null, with a report, for an unknown tag
  // Builds the children of `node` into `phase`, to any depth. Unknown tags and the children of leaf tags are reported
  // and left out.
  void ParseNodeToPhase(const ScriptNode& node, ComposePhase& phase) const { ParseChildren(node, phase, 0); }

  // A function with all its tags; null, with a report, when the element has no "PointType".
  template <class Function>
  std::unique_ptr<Function> ParseFunction(const ScriptNode& node) const {
    auto function = std::make_unique<Function>();
    if (!Fill(*function, node)) return nullptr;
    return function;
  }

 private:
  bool Fill(FuncDefPhase& function, const ScriptNode& node) const;
  void ParseChildren(const ScriptNode& node, ComposePhase& phase, int depth) const;

  std::unordered_map<std::string_view, std::unique_ptr<Phase> (*)()> makers_;
};

struct TagParser {
  // The tags that only work on variables and belong to every script language: "Declare", "SetValue", "Condition",
  // "Math.Max", "Math.Min" and "Math.Random". A language adds its own to this table.
  static TagTable GenericTags();
};

}  // namespace Tolvane
