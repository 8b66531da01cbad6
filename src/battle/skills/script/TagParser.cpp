/*
 * Supplies the tags that work on variables alone and builds trees of phases from script elements.
 * The tag's name selects a maker, and the new phase is initialised, given its children and only
 * then added to its parent. An element that is unknown or fails to initialise is reported and
 * dropped with everything below it, while its siblings are still built. When a composite phase
 * runs, it runs the phases that were added to it here.
 */
#include "battle/skills/script/TagParser.h"

#include "battle/skills/CLRMath.h"
#include "battle/skills/Logger.h"
#include "battle/skills/script/Condition.h"

namespace Tolvane {
namespace {

constexpr int kMaxDepth = 64;  // far beyond any real script; building and running a tree both recurse

class DeclearPhase : public Phase {
  void invoke(ScriptRun& run) const override { run.fields.AddVariable(id_.Variable(), value_.GetFloat(run)); }

  VariableParam id_{this, "ID", VariableParam::kRaw};
  Param value_{this, "Value"};
};

class SetValuePhase : public Phase {
  void invoke(ScriptRun& run) const override { name_.Set(run, value_.GetFloat(run)); }

  VariableParam name_{this, "Name", VariableParam::kRaw};
  Param value_{this, "Value"};
};

class ConditionPhase : public ComposePhase {
  // The comparison is chosen once from the text of "Type", so a run only calls the stored
  // function.
  void OnInit(const ScriptNode& node) override {
    ComposePhase::OnInit(node);
    holds_ = Condition::TestOf(type_.Text());
  }

  void invoke(ScriptRun& run) const override {
    // Both sides are compared as floats, so large whole numbers can coincide: 16777217 becomes
    // 16777216.
    float value1 = value1_.GetFloat(run);
    float value2 = value2_.GetFloat(run);
    if (holds_(value1, value2)) RunSubPhaseList(run);
    Logger::Debug(Logger::kSkill, this, "<Condition>", type_.Text(), value1, value2);
  }

  Param type_{this, "Type"}, value1_{this, "Value1"}, value2_{this, "Value2"};
  Condition::Test holds_ = nullptr;
};

// Holds the attributes that the two tags below share; it is not registered as a tag itself.
class ChoicePhase : public Phase {
 protected:
  VariableParam variable_{this, "Variable", VariableParam::kRaw};
  Param value1_{this, "Value1"}, value2_{this, "Value2"};
};

class MathMaxPhase : public ChoicePhase {
  void invoke(ScriptRun& run) const override {
    variable_.Set(run, std::max(value1_.GetFloat(run), value2_.GetFloat(run)));
  }
};

class MathMinPhase : public ChoicePhase {
  void invoke(ScriptRun& run) const override {
    variable_.Set(run, std::min(value1_.GetFloat(run), value2_.GetFloat(run)));
  }
};

// The bounds are integers, the result is not.
class MathRandomPhase : public Phase {
  void invoke(ScriptRun& run) const override {
    auto lower = static_cast<float>(lowerValue_.GetInt(run));
    auto upper = static_cast<float>(upperValue_.GetInt(run));
    variable_.Set(run, CLRMath::UniformRandomValue(lower, upper));
  }

  VariableParam variable_{this, "Variable", VariableParam::kRaw};
  Param lowerValue_{this, "LowerValue"}, upperValue_{this, "UpperValue"};
};

}  // namespace

TagTable TagParser::GenericTags() {
  TagTable tags;
  tags.Add<DeclearPhase>("Declare");
  tags.Add<SetValuePhase>("SetValue");
  tags.Add<ConditionPhase>("Condition");
  tags.Add<MathMaxPhase>("Math.Max");
  tags.Add<MathMinPhase>("Math.Min");
  tags.Add<MathRandomPhase>("Math.Random");
  return tags;
}

std::unique_ptr<Phase> TagTable::CreatePhaseByNode(const ScriptNode& node) const {
  auto maker = makers_.find(node.Name());
  if (maker == makers_.end()) {
    node.ReportLeftOut("there is no such tag");
    return nullptr;
  }
  // Covers the constructor as well as OnInit, so a bad attribute costs this element and not the
  // whole script.
  try {
    std::unique_ptr<Phase> phase = maker->second();
    phase->OnInit(node);
    return phase;
  } catch (const std::exception& fault) {
    node.ReportLeftOut(fault.what());
    return nullptr;
  }
}

bool TagTable::Fill(FuncDefPhase& function, const ScriptNode& node) const {
  // Checked before anything is built, so an element without the attribute gives one report and
  // none about its children.
  if (node.Attribute(FuncDefPhase::ATTR_POINT_TYPE).empty()) {
    node.ReportLeftOut("it has no \"PointType\"");
    return false;
  }
  function.OnInit(node);
  ParseNodeToPhase(node, function);
  return true;
}

void TagTable::ParseChildren(const ScriptNode& node, ComposePhase& phase, int depth) const {
  for (const ScriptNode& child : node.Children()) {
    // The function's own children are at depth 0, so 64 levels are built. The first element beyond
    // them is reported and the return drops its siblings too, without further reports.
    if (depth == kMaxDepth) return child.ReportLeftOut("it is nested too deeply");
    std::unique_ptr<Phase> made = CreatePhaseByNode(child);
    if (!made) continue;
    if (auto* composite = dynamic_cast<ComposePhase*>(made.get())) {
      ParseChildren(child, *composite, depth + 1);
    } else {
      // The leaf itself is kept and added below; only its children are lost, with one report for
      // each direct child.
      for (const ScriptNode& stray : child.Children()) stray.ReportLeftOut(made->phaseName + " takes no children");
    }
    phase.AddSubPhase(std::move(made));
  }
}

}  // namespace Tolvane
