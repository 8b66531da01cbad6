// The game's log. It is silent for players; --developer or a marker file in the persistent folder opens it.
#pragma once

#include <deque>
#include <exception>
#include <string>

#include "engine/core/Services.h"

namespace Tolvane {

struct UIScreenLogInfo {  // one kept entry
  std::string myValue;
  std::string myStackTrace;  // empty unless traces are kept
  int myType = 0;            // 0 normal, 1 warning, 2 error
};

// On a scene object it is the log's window over the game.
class UtilLog : public engine::Component {
 public:
  // Any value is logged as its own text, without time or level: UtilLog::Log(count). With more values the first one is
  // a format: UtilLog::LogError("{} of {}", done, all). While the log is off, no text is made.
  struct FunctionLog {
    template <class T>
    void operator()(const T& value) const {
      if (isLogOpen()) Write(type, TextOf(value));
    }
    template <class... T>
      requires(sizeof...(T) > 0)
    void operator()(fmt::format_string<T...> format, T&&... values) const {
      if (isLogOpen()) Write(type, fmt::vformat(format, fmt::make_format_args(values...)));
    }
    int type;
  };
  static constexpr FunctionLog Log{0}, LogWarning{1}, LogError{2};
  static void LogCaught();  // inside a catch block: what was thrown, as an error

  // Whether the worlds of this process begin with the log open and copied to the console. Test programs set it.
  static void OpenFromTheStart(bool open);
  static bool isLogOpen() { return engine::Services::Get<State>().isLogOpen; }
  static void SetLogOpen(bool open);
  static bool isOutFile();  // entries also go to the platform log
  static void SetOutFile(bool out);
  static bool isLogStackTrace();  // entries keep what the program was running
  static void SetLogStackTrace(bool keep);

  static const std::deque<UIScreenLogInfo>& Logs();  // the newest 200, oldest first
  static void clear();
  static void logSub();  // drops what is beyond the limit

  static bool isLogView();  // the window is open
  static void SetLogView(bool open);
  void destroy();

  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  struct State {
    State();
    bool isLogOpen;
    bool isOutFile;
    bool isLogStackTrace = false;
    std::deque<UIScreenLogInfo> logs;
    Ref<UtilLog> logView;
  };
  static void Write(int type, std::string text);
  static std::string TextOf(const Value& value);
  static std::string TextOf(const std::exception& error) { return error.what(); }
  void Draw() const;

  Vec2 postion_;  // how far the list is scrolled; only y is used
};

}  // namespace Tolvane
