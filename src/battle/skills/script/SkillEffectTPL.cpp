/*
 * Turns skill scripts from one shared XML file into functions filed by cast point. Initialize
 * looks the script up by id, has the tag table build a function from each child element and files
 * it under the index of its point's name. InvokeFunction runs the one function of a point that is
 * not grouped, while those of grouped points are handed to InvokePhase one at a time. RepeatCount
 * and DelaySeconds evaluate a function's schedule against a scope and turn a script fault into an
 * empty result.
 */
#include "battle/skills/script/SkillEffectTPL.h"

#include "battle/skills/Skill.h"
#include "battle/skills/script/Expression.h"
#include "battle/skills/script/TagParser.h"
#include "battle/skills/tags/SkillTags.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

// In the order of SkillPoint.
constexpr std::array<std::string_view, kSkillPointCount> kPointNames{
    "OnStartPoint",  "OnReleasePoint",     "OnInterruptPoint",    "OnEndPoint",
    "OnEffectPoint", "OnPerformancePoint", "OnPerformancePoint2",
};

// Bounds for broken data; no real script comes near them.
constexpr int kMaxRepeatCount = 10000;
constexpr float kMaxDelaySeconds = 24 * 60 * 60;

struct SpellsFile : ScriptFile {
  SpellsFile() : ScriptFile("Config/xmlConf/skill/Spells.xml", "SpellEffect") {}
};

// Each group adds to a copy of the generic tags. The table assigns by name, so a later group would
// replace an earlier tag of the same name.
TagTable MakeSkillTags() {
  TagTable tags = TagParser::GenericTags();
  for (auto add :
       {AddTargetTags, AddPackTags, AddSpawnTags, AddEffectTags, AddPresentationTags, AddUnitTags, AddFlowTags})
    add(tags);
  return tags;
}

}  // namespace

std::optional<int> SkillFuncPhase::RepeatCount(const NameSpace& scope) const {
  try {
    // Only the upper side is limited: zero and negative counts reach the caller as they are.
    return std::min(repeatNum_.GetInt(scope), kMaxRepeatCount);
  } catch (const std::exception& fault) {
    ReportFault(fault);
    return std::nullopt;
  }
}

std::optional<float> SkillFuncPhase::DelaySeconds(const NameSpace& scope) const {
  try {
    float seconds = delay_.GetFloat(scope) / kScriptUnitsPerSecond;
    // This test has to precede the clamp, which would pass a NaN through because it compares false
    // with both bounds. The throw ends in the handler below, so it is reported like a fault in the
    // expression.
    if (std::isnan(seconds)) throw ScriptError("its delay is not a number");
    return std::clamp(seconds, -kMaxDelaySeconds, kMaxDelaySeconds);
  } catch (const std::exception& fault) {
    ReportFault(fault);
    return std::nullopt;
  }
}

ScriptFile& Dorn00TagParser::File() { return engine::Services::Get<SpellsFile>(); }

void Dorn00TagParser::LoadSkillFile() { File().Load(); }

const TagTable& Dorn00TagParser::Tags() {
  static const TagTable kTags = MakeSkillTags();
  return kTags;
}

std::unique_ptr<SkillFuncPhase> Dorn00TagParser::ParseFuncPhase(const ScriptNode& node) {
  if (node.Name() == "FuncDef") return Tags().ParseFunction<SkillFuncPhase>(node);
  node.ReportLeftOut("it stands outside a FuncDef");
  return nullptr;
}

void SkillEffectTPL::Initialize(const std::string& effectTemplateID) {
  if (TrimBlanks(effectTemplateID).empty()) return;
  std::optional<ScriptNode> script = Dorn00TagParser::File().Find(effectTemplateID);
  if (!script) return UtilLog::LogError("严重Bug ,No such skill config : {}", effectTemplateID);
  for (const ScriptNode& node : script->Children()) ParseNodeToFunction(node);
}

void SkillEffectTPL::ParseNodeToFunction(const ScriptNode& node) {
  std::unique_ptr<SkillFuncPhase> function = Dorn00TagParser::ParseFuncPhase(node);
  if (!function) return;
  auto name = std::ranges::find(kPointNames, function->pointType);
  if (name == kPointNames.end()) return;  // allowed, but no cast ever reaches such a point

  auto index = name - kPointNames.begin();
  // In a point that is not grouped the first function in document order stays and later ones are
  // reported.
  if (!IsGrouped(static_cast<SkillPoint>(index)) && !functions_[index].empty())
    return node.ReportLeftOut(function->pointType + " has a function already");
  functions_[index].push_back(std::move(function));
}

void SkillEffectTPL::InvokeFunction(SkillPoint point, Skill& skill) const {
  if (Functions functions = FunctionsOf(point); !functions.empty()) InvokePhase(*functions.front(), skill);
}

void SkillEffectTPL::InvokePhase(const SkillFuncPhase& function, Skill& skill) {
  function.Run({.fields = skill.fileds, .skill = &skill});
}

}  // namespace Tolvane
