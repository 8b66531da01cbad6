/*
 * Fills the params of each phase from its XML element and runs the resulting tree. A Param links
 * itself into its phase on construction, and OnInit later walks that chain. A run enters at
 * FuncDefPhase::Run and passes one ScriptRun down through the composites until the children are
 * done, needReturn is set or something throws.
 */
#include "battle/skills/script/Phase.h"

#include "battle/skills/script/ScriptFile.h"
#include "engine/core/LogOnce.h"

namespace Tolvane {

// Works from a member initialiser because the Phase base, and with it lastParam_, is constructed
// before the members of the derived phase.
Param::Param(Phase* phase, const char* name) : name_(name), previous_(std::exchange(phase->lastParam_, this)) {}

void VariableParam::Read(std::string_view text) {
  Param::Read(text);
  variable_ = spelling_ == kKey ? GetKeyString(text) : text;
}

void Phase::OnInit(const ScriptNode& node) {
  phaseName = node.Name();
  for (Param* param = lastParam_; param; param = param->previous_) {
    // A missing and an empty attribute look alike here; both leave the param as it was
    // constructed.
    if (std::string_view text = node.Attribute(param->Name()); !text.empty()) param->Read(text);
  }
}

std::string_view Phase::GetParam(std::string_view key) const {
  for (const Param* param = lastParam_; param; param = param->previous_) {
    if (param->Name() == key) return param->Text();
  }
  return {};
}

std::string Phase::ToString() const {
  std::string attributes;
  for (const Param* param = lastParam_; param; param = param->previous_) {
    // The chain starts at the param declared last, so inserting at the front restores the order of
    // declaration.
    if (!param->IsEmpty()) attributes.insert(0, fmt::format("{} : {}\n", param->Name(), param->Text()));
  }
  return fmt::format("<{0}> \n{1}</{0}> \n", phaseName, attributes);
}

void ComposePhase::RunSubPhaseList(ScriptRun& run) const {
  for (const auto& phase : subPhases_) {
    if (run.funcField.needReturn) return;
    phase->invoke(run);
  }
}

void FuncDefPhase::OnInit(const ScriptNode& node) {
  ComposePhase::OnInit(node);
  pointType = node.Attribute(ATTR_POINT_TYPE);
  templateID_ = node.TemplateID();
}

// The run is a copy, so a needReturn set by a tag ends with it. Variable writes last, because
// `fields` is a reference.
void FuncDefPhase::Run(ScriptRun run) const {
  try {
    invoke(run);
  } catch (const std::exception& fault) {
    ReportFault(fault);
  }
}

void FuncDefPhase::ReportFault(const std::exception& fault) const {
  engine::LogOnce("script {}, {}: {}", templateID_, pointType, fault.what());
}

}  // namespace Tolvane
