// The steps of skill and buff scripts. Every XML element becomes one phase:
//
//   class ShockPhase : public SkillPhase {
//     void Apply(Skill& skill, ScriptRun& run) const override { Shake(time_.GetInt(run)); }
//     Param time_{this, "Time"};
//   };
//   tags.Add<ShockPhase>("Shock");  // see TagTable
//
// One tree serves every cast or buff of a template, also nested ones, so a run never writes into it: all that belongs
// to a run is in the ScriptRun.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/skills/script/AttributeValue.h"

namespace Tolvane {

class BuffEntity;
class Phase;
class ScriptNode;
class Skill;

struct FunctionNamespace {
  bool needReturn = false;  // every composite of the function stops before its next child
};

// One run of one script function.
struct ScriptRun {
  operator const NameSpace&() const { return fields; }  // values are read in the run's scope

  NameSpace& fields;
  Skill* skill = nullptr;      // in a skill script
  BuffEntity* buff = nullptr;  // in a buff script
  FunctionNamespace funcField;
};

// An attribute of a tag. As a member of its phase it is filled by Phase::OnInit.
class Param : public AttributeValue {
 public:
  Param(Phase* phase, const char* name);
  Param(const Param&) = delete;

  const char* Name() const { return name_; }

 protected:
  virtual void Read(std::string_view text) { AttributeValue::operator=(AttributeValue(text)); }

 private:
  friend class Phase;
  const char* name_;
  Param* previous_;  // of the same phase
};

// An attribute that names the variable which a tag writes, or whose units it takes.
class VariableParam : public Param {
 public:
  enum Spelling {
    kRaw,  // the text is the name
    kKey,  // a leading "$" or "@" is dropped
  };
  VariableParam(Phase* phase, const char* name, Spelling spelling = kKey) : Param(phase, name), spelling_(spelling) {}

  VariableName Variable() const { return variable_; }
  void Set(ScriptRun& run, ScriptValue value) const { run.fields.SetVariable(Variable(), std::move(value)); }

 private:
  void Read(std::string_view text) override;

  Spelling spelling_;
  VariableName variable_;
};

class Phase {
 public:
  Phase() = default;
  Phase(const Phase&) = delete;
  virtual ~Phase() = default;

  // Reads the element's attributes into the phase's Params. An override calls this first.
  virtual void OnInit(const ScriptNode& node);
  virtual void invoke(ScriptRun& run) const = 0;

  std::string_view GetParam(std::string_view key) const;  // as written; empty when absent
  std::string ToString() const;                           // the tag with its attributes

  std::string phaseName;  // the element's name

 private:
  friend class Param;
  Param* lastParam_ = nullptr;
};

// A phase whose element may have child tags.
class ComposePhase : public Phase {
 public:
  void AddSubPhase(std::unique_ptr<Phase> phase) { subPhases_.push_back(std::move(phase)); }
  void invoke(ScriptRun& run) const override { RunSubPhaseList(run); }

 protected:
  void RunSubPhaseList(ScriptRun& run) const;  // in document order, until the function returns

 private:
  std::vector<std::unique_ptr<Phase>> subPhases_;
};

// A script function: the top of a tree, hung on a point of a cast or buff.
class FuncDefPhase : public ComposePhase {
 public:
  static constexpr const char* ATTR_POINT_TYPE = "PointType";

  void OnInit(const ScriptNode& node) override;
  // Runs the function. Whatever a tag throws ends this run, is logged once and goes no further.
  void Run(ScriptRun run) const;

  std::string pointType;

 protected:
  void ReportFault(const std::exception& fault) const;

 private:
  std::string templateID_;
};

// A leaf tag of skill scripts.
class SkillPhase : public Phase {
 public:
  void invoke(ScriptRun& run) const final { Apply(*run.skill, run); }

 private:
  virtual void Apply(Skill& skill, ScriptRun& run) const = 0;
};

// A composite tag of skill scripts. Its Apply decides when RunSubPhaseList runs the children.
class SkillComposePhase : public ComposePhase {
 public:
  void invoke(ScriptRun& run) const final { Apply(*run.skill, run); }

 private:
  virtual void Apply(Skill& skill, ScriptRun& run) const = 0;
};

}  // namespace Tolvane
