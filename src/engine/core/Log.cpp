#include "engine/core/Log.h"

#include <cstdio>
#include <exception>

#include "engine/base/Signal.h"
#include "engine/base/Text.h"
#include "engine/core/Arrivals.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "engine/time/Time.h"

namespace engine::Log {
namespace {

thread_local Running* innermost = nullptr;

struct Listeners {
  Signal<const LogLine&> lines;
  bool calling = false;
};

std::string Stack() {
  std::string stack;
  for (const Running* at = innermost; at; at = at->outer) {
    if (!stack.empty()) stack += '\n';
    stack += at->what;
    if (at->subject && at->describe) stack += ' ' + at->describe(at->subject);
  }
  return stack;
}

void Print(const LogLine& line) {
  constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  std::string text = kMarks[static_cast<int>(line.level)] + line.text + '\n';
  if (line.level != LogLevel::Info && !line.stack.empty()) {
    text += "    in " + Text::Join(Text::Split(line.stack, "\n"), "\n    in ") + '\n';
  }
  std::fwrite(text.data(), 1, text.size(), stderr);  // in one piece, whatever other threads write
}

// On the main thread. A line that a handler logs comes here while the handlers are being called.
void Raise(LogLine& line) {
  if (!Services::Has<Listeners>()) return;
  auto& listeners = Services::Get<Listeners>();
  if (listeners.calling) return;
  line.time = Time::Utc();
  listeners.calling = true;
  listeners.lines.CallGuarded(line);
  listeners.calling = false;
}

}  // namespace

void Write(LogLevel level, std::string text) {
  LogLine line{.level = level, .text = std::move(text), .stack = Stack()};
  Print(line);
  if (MainThread::Is())
    Raise(line);
  else
    Arrivals::Add([line = std::move(line)]() mutable { Raise(line); });
}

void Caught() {
  try {
    throw;
  } catch (const std::exception& error) {
    Error("{}", error.what());
  } catch (...) {
    Error("something was thrown that is no exception");
  }
}

Signal<const LogLine&>& Lines() { return Services::Get<Listeners>().lines; }

Running::Running(const char* what, const void* subject, std::string (*describe)(const void*))
    : what(what), subject(subject), describe(describe), outer(innermost) {
  innermost = this;
}

Running::~Running() { innermost = outer; }

}  // namespace engine::Log
