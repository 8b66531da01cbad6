// The modules that turn the battle's trace calls into lines.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "battle/skills/Logger.h"

namespace Tolvane {

class ITemplate;

class LoggerModual {
 public:
  explicit LoggerModual(std::string_view name) : name_(name) {}
  virtual ~LoggerModual() = default;

  const std::string& Name() const { return name_; }
  // The line for one trace call. The base has none, and a call with too few parameters gives none.
  virtual std::string RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                                  const Logger::Params& params) const {
    return {};
  }
  std::string FormatPrefix(std::string_view tag, TraceSpeaker speaker, int level, bool useHash) const;
  const ITemplate& GetTemplate() const;  // of a web page for network output, else of a file

  int outputType = 0;

 private:
  std::string name_;
};

// The points, tags and agents of skills. The lines of tags are indented below those of the points.
class LoggerSkillModual : public LoggerModual {
 public:
  LoggerSkillModual() : LoggerModual(Logger::kSkill) {}
  std::string RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                          const Logger::Params& params) const override;
};

// The packs that skills and buffs throw, by their way to a unit.
class LoggerPackModual : public LoggerModual {
 public:
  static constexpr std::string_view FUNC_NAME_PACK_DAMAGE_START = "[Pack:Damage_Start]";
  static constexpr std::string_view FUNC_NAME_PACK_DAMAGE_END = "[Pack:Damage_End]";
  static constexpr std::string_view FUNC_NAME_PACK_HEAL_START = "[Pack:Heal_Start]";
  static constexpr std::string_view FUNC_NAME_PACK_HEAL_END = "[Pack:Heal_End]";
  static constexpr std::string_view FUNC_NAME_PACK_BUFF_START = "[Pack:Buff_Start]";
  static constexpr std::string_view FUNC_NAME_PACK_BUFF_END = "[Pack:Buff_End]";
  static constexpr std::string_view FUNC_NAME_PACK_DISPEL_START = "[Pack:Despiel_Start]";
  static constexpr std::string_view FUNC_NAME_PACK_DISPEL_END = "[Pack:Despile_End]";
  static constexpr std::string_view FUNC_NAME_PACK_SHIFT_START = "[Pack:Shift_Start]";
  static constexpr std::string_view FUNC_NAME_PACK_SHIFT_END = "[Pack:Shift_End]";

  LoggerPackModual() : LoggerModual(Logger::kPack) {}
  std::string RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                          const Logger::Params& params) const override;
};

// Passive triggers. The first parameter is always the trigger.
class LoggerTriggerModual : public LoggerModual {
 public:
  static constexpr std::string_view FUNC_NAME_TRIGGER_ACTIVE = "[Trigger:Active]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_DEACTIVE = "[Trigger:Deactive]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TRIGGER = "[Trigger:Trigger]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_EVENT = "[Trigger:EventTrigger]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_CONST = "[Trigger:ConstTrigger]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TIME = "[Trigger:TimeTrigger]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TRIGGER_NO_TRIGGER = "[Trigger:rate_trigger_fail]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TRIGGER_FAIL = "[Trigger:trigger_fail]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TRIGGER_REMOVE = "[Trigger:trigger_complete]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TIME_START = "[Trigger:time_trigger_start]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TIME_PAUSE = "[Trigger:time_trigger_pause]";
  static constexpr std::string_view FUNC_NAME_TRIGGER_TIME_STOP = "[Trigger:time_trigger_stop]";

  LoggerTriggerModual() : LoggerModual(Logger::kTrigger) {}
  std::string RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                          const Logger::Params& params) const override;
};

class LoggerBuffModual : public LoggerModual {
 public:
  static constexpr std::string_view FUNC_NAME_BUFF_ON_START = "[Buff:OnStart]";
  static constexpr std::string_view FUNC_NAME_BUFF_ON_TRIGGER = "[Buff:OnTrigger]";
  static constexpr std::string_view FUNC_NAME_BUFF_ON_EVENT = "[Buff:OnEvent]";
  static constexpr std::string_view FUNC_NAME_BUFF_ON_INTERUPT = "[Buff:OnInterupt]";
  static constexpr std::string_view FUNC_NAME_BUFF_ON_END = "[Buff:OnEnd]";

  LoggerBuffModual() : LoggerModual(Logger::kBuff) {}
  std::string RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                          const Logger::Params& params) const override;

 private:
  std::string Content(std::string_view tag, TraceSpeaker speaker, const Logger::Params& params) const;
};

class LoggerNumericModual : public LoggerModual {
 public:
  static constexpr std::string_view FUNC_NAME_NUMERIC_DAMAGE = "[Numeric:Damage]";
  static constexpr std::string_view FUNC_NAME_NUMERIC_DAMAGE_PARAM = "[Numeric:DamageParam]";
  static constexpr std::string_view FUNC_NAME_NUMERIC_HEAL = "[Numeric:Heal]";

  LoggerNumericModual() : LoggerModual(Logger::kNumeric) {}
  std::string RunFunction(int level, std::string_view tag, TraceSpeaker speaker,
                          const Logger::Params& params) const override;
};

class LoggerConfig {
 public:
  static constexpr int OUTPUT_TYPE_CONSOLE = 1, OUTPUT_TYPE_FILE = 2, OUTPUT_TYPE_NETWORK = 3;

  static LoggerConfig& GetInstance() { return engine::Services::Get<LoggerConfig>(); }

  void AddModual(std::unique_ptr<LoggerModual> modual);  // the first module of a name stays
  const LoggerModual* GetModual(std::string_view name) const;

  std::string path, fileName;  // where a recorder should write: path + fileName + ".log"
  int outputType = OUTPUT_TYPE_FILE;
  bool isOverride = true, enabled = true;

 private:
  std::map<std::string, std::unique_ptr<LoggerModual>, std::less<>> modualDic_;
};

struct LoggerInitializer {
  static void Init();  // at the start of each battle: applies the settings and registers the modules that are missing
};

}  // namespace Tolvane
