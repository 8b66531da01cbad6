/*
 * Turns a trace call into one line of text and hands it to the recorder. The module named in the
 * call builds the line: a prefix from level, tag and in some modules the speaker's hash, then a
 * content chosen by the tag, styled by a template for file or network. Modules must have been
 * added to the configuration, as Init does, before a call can find them; a call that finds none
 * gives no line. Plain text goes to the recorder without a module.
 */
#include "battle/skills/Logger.h"

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffProperty.h"
#include "battle/skills/LoggerModual.h"
#include "core/FileTemplate.h"
#include "core/WebTemplate.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

// "a:1, b:2". A parameter that the caller did not pass stays empty.
std::string Labelled(std::initializer_list<std::string_view> labels, const Logger::Params& params) {
  std::vector<std::string> pairs;
  // The number of pairs so far is also the index of the parameter, so the labels must stand in the
  // order of the trace call. "7" and "Orc" for buffid, Entity and layer give "buffid:7,
  // Entity:Orc, layer:".
  for (std::string_view label : labels)
    pairs.push_back(fmt::format("{}:{}", label, pairs.size() < params.size() ? params[pairs.size()] : ""));
  return engine::Text::Join(pairs, ", ");
}

std::string NumericContent(std::string_view tag, const Logger::Params& params) {
  auto block = [&](std::initializer_list<std::string_view> labels) { return "[" + Labelled(labels, params) + "]"; };
  if (tag == LoggerNumericModual::FUNC_NAME_NUMERIC_DAMAGE) {
    return block({"FPATK", "FPDEF", "FPCM", "PDmg", "PDmgP", "DamageRate", "FMATK", "FMDEF", "FMCM", "physicDmg",
                  "magicDmg", "solidDmg"});
  }
  if (tag == LoggerNumericModual::FUNC_NAME_NUMERIC_DAMAGE_PARAM) return block({"FMR", "FDR", "FPCR", "FMCR"});
  if (tag == LoggerNumericModual::FUNC_NAME_NUMERIC_HEAL) return block({"FPATK", "HealP", "Heal", "HealRate"});
  // Other tags still give a line, with the prefix alone.
  return {};
}

}  // namespace

void Logger::Record(int level, std::string_view modual, TraceSpeaker speaker, std::string_view tag,
                    const Params& params) {
  const LoggerModual* found = LoggerConfig::GetInstance().GetModual(modual);
  const std::string line = found ? found->RunFunction(level, tag, speaker, params) : "";
  if (!line.empty()) Record(line);
}

// Trace has checked that a recorder is set; calling an empty one would throw.
void Logger::Record(std::string_view text) { engine::Services::Get<State>().recorder(std::string(text)); }

std::string Logger::NameOf(const engine::Object* object) {
  if (!object) return "null";
  if (const auto* scene = dynamic_cast<const SceneObject*>(object)) return scene->Name();
  // A component goes by the name of its owner; without one it shows its id, such as "#12".
  const auto* component = dynamic_cast<const engine::Component*>(object);
  return component && component->Owner() ? component->Owner()->Name() : fmt::format("#{}", object->Id());
}

std::string LoggerModual::FormatPrefix(std::string_view tag, TraceSpeaker speaker, int level, bool useHash) const {
  std::string text(tag);
  if (useHash && speaker.address)
    text += GetTemplate().Color(fmt::format("@Hash:{}", speaker.Hash()), WebTemplate::COLOR_ERROR);
  return GetTemplate().Format(level, text, 0);
}

// Chosen at each call by the module's own output type. Both templates last until the program ends,
// so the reference stays good.
const ITemplate& LoggerModual::GetTemplate() const {
  static const FileTemplate kFile;
  static const WebTemplate kWeb;
  if (outputType == LoggerConfig::OUTPUT_TYPE_NETWORK) return kWeb;
  return kFile;
}

std::string LoggerBuffModual::RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                                          const Logger::Params& params) const {
  return FormatPrefix(tag, speaker, level, true) + Content(tag, speaker, params) + GetTemplate().LineEnd();
}

std::string LoggerBuffModual::Content(std::string_view tag, TraceSpeaker speaker, const Logger::Params& params) const {
  if (tag == FUNC_NAME_BUFF_ON_START || tag == FUNC_NAME_BUFF_ON_TRIGGER)
    return GetTemplate().Bold(Labelled({"buffid", "Entity", "layer"}, params));
  if (tag == FUNC_NAME_BUFF_ON_EVENT) return GetTemplate().Bold(Labelled({"buffid", "Entity", "event"}, params));
  // Also null for a speaker passed as a bare address, which leaves the line without content.
  const auto* buff = dynamic_cast<const BuffEntity*>(speaker.object);
  if (tag == FUNC_NAME_BUFF_ON_INTERUPT && buff) return fmt::format("InterruptType:{}", buff->property->interputType);
  return {};
}

std::string LoggerNumericModual::RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                                             const Logger::Params& params) const {
  constexpr int kIndent = 3;
  const ITemplate& style = GetTemplate();
  return style.Indent(FormatPrefix(tag, speaker, level, false) + NumericContent(tag, params) + style.LineEnd(),
                      kIndent);
}

void LoggerConfig::AddModual(std::unique_ptr<LoggerModual> modual) {
  // try_emplace keeps the first module of a name, and a later one is destroyed on return. The
  // reference outlasts the move, which hands over the pointer and leaves the module where it is.
  const std::string& name = modual->Name();
  modualDic_.try_emplace(name, std::move(modual));
}

const LoggerModual* LoggerConfig::GetModual(std::string_view name) const {
  auto found = modualDic_.find(name);
  return found == modualDic_.end() ? nullptr : found->second.get();
}

void LoggerInitializer::Init() {
  LoggerConfig& config = LoggerConfig::GetInstance();
  config.isOverride = true;
  config.enabled = false;
  config.path = engine::Files::PersistentPath() + "/";
  config.fileName = "BattleLog";
  config.outputType = LoggerConfig::OUTPUT_TYPE_FILE;

  // Each module gets its own copy of the output type, so changing the configuration afterwards
  // does not switch the modules added here.
  auto add = [&](std::unique_ptr<LoggerModual> modual) {
    modual->outputType = config.outputType;
    config.AddModual(std::move(modual));
  };
  add(std::make_unique<LoggerSkillModual>());
  add(std::make_unique<LoggerBuffModual>());
  add(std::make_unique<LoggerNumericModual>());
  add(std::make_unique<LoggerPackModual>());
  add(std::make_unique<LoggerTriggerModual>());
}

}  // namespace Tolvane
