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
  // The line for one trace call. The base has none.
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

// Lists the parameters behind the tag; serves skills, packs and triggers.
// Incomplete: the developer tools give each of these three its own line formats.
class LoggerPlainModual : public LoggerModual {
 public:
  using LoggerModual::LoggerModual;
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
