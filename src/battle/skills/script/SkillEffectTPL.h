// The script of one skill: its functions, filed by the point of the cast at which they run.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "battle/skills/script/Phase.h"
#include "battle/skills/script/SkillPoint.h"

namespace Tolvane {

class ScriptFile;
class TagTable;

class SkillFuncPhase : public FuncDefPhase {
 public:
  static constexpr const char *ATTR_DELAY = "Delay", *ATTR_REPEAT_COUNT = "RepeatNum";

  // How often and when a function of a grouped point is scheduled. What cannot be read is logged and gives none.
  std::optional<int> RepeatCount(const NameSpace& scope) const;
  std::optional<float> DelaySeconds(const NameSpace& scope) const;

 private:
  Param delay_{this, ATTR_DELAY};  // milliseconds from the start of its timeline
  Param repeatNum_{this, ATTR_REPEAT_COUNT};
};

// The file and the tags of skill scripts.
struct Dorn00TagParser {
  static ScriptFile& File();  // Config/xmlConf/skill/Spells.xml
  static void LoadSkillFile();
  static const TagTable& Tags();
  static std::unique_ptr<SkillFuncPhase> ParseFuncPhase(const ScriptNode& node);  // null unless it is a valid "FuncDef"
};

class SkillEffectTPL {
 public:
  using Functions = std::span<const std::unique_ptr<SkillFuncPhase>>;

  // Builds the script of that id. A blank id, or one that the file lacks, leaves the skill without a script.
  void Initialize(const std::string& effectTemplateID);

  // In document order. Only the grouped points can have more than one.
  Functions FunctionsOf(SkillPoint point) const { return functions_[static_cast<size_t>(point)]; }
  void InvokeFunction(SkillPoint point, Skill& skill) const;  // of a point that is not grouped, if it has one
  static void InvokePhase(const SkillFuncPhase& function, Skill& skill);

 private:
  void ParseNodeToFunction(const ScriptNode& node);

  std::array<std::vector<std::unique_ptr<SkillFuncPhase>>, kSkillPointCount> functions_;
};

}  // namespace Tolvane
