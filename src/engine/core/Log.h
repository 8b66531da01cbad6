// The console log, for developers. It may be called from any thread.
#pragma once

#include <fmt/core.h>

#include <string>

#include "engine/base/DateTime.h"

namespace engine {

template <class... A>
class Signal;

enum class LogLevel { Info, Warning, Error };

struct LogLine {
  LogLevel level = LogLevel::Info;
  std::string text;
  std::string stack;  // what the engine was running, innermost first, one a line
  DateTime time;      // UTC
};

namespace Log {

void Write(LogLevel level, std::string text);

template <class... T>
void Info(fmt::format_string<T...> format, T&&... values) {
  Write(LogLevel::Info, fmt::vformat(format, fmt::make_format_args(values...)));
}
template <class... T>
void Warning(fmt::format_string<T...> format, T&&... values) {
  Write(LogLevel::Warning, fmt::vformat(format, fmt::make_format_args(values...)));
}
template <class... T>
void Error(fmt::format_string<T...> format, T&&... values) {
  Write(LogLevel::Error, fmt::vformat(format, fmt::make_format_args(values...)));
}

// Inside a catch block: logs what was thrown, with what was running.
void Caught();

// Raised on the main thread, for lines of other threads in the next Arrivals. Lines that a handler logs go to the
// console only.
Signal<const LogLine&>& Lines();

// Names what is running, for the context of log lines, while it is on the stack. The strings are built only when a line
// is logged, so a loop can keep one instance and point it at each subject in turn.
//   Log::Running running("Update");
//   for (Component* component : order) { running.subject = component; ... }
struct Running {
  explicit Running(const char* what, const void* subject = nullptr, std::string (*describe)(const void*) = nullptr);
  ~Running();
  Running(const Running&) = delete;
  Running& operator=(const Running&) = delete;

  const char* what;                      // a phase, or a hook
  const void* subject;                   // what runs it; null: nothing to add
  std::string (*describe)(const void*);  // the subject's path and type
  Running* const outer;
};

}  // namespace Log
}  // namespace engine
