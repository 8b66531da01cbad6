// The battle's trace: fixed hook points that cost one test while nobody records them.
#pragma once

#include <functional>
#include <ranges>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"
#include "engine/core/Services.h"

namespace Tolvane {

// Who makes a trace call: a pointer to anything, or null.
struct TraceSpeaker {
  TraceSpeaker(std::nullptr_t) {}
  TraceSpeaker(const void* address) : address(address) {}
  TraceSpeaker(const engine::Object* object) : address(object), object(object) {}

  size_t Hash() const { return object ? object->Id() : std::hash<const void*>()(address); }

  const void* address = nullptr;
  const engine::Object* object = nullptr;
};

// Logger::Debug(Logger::kSkill, this, "<Dash>", unit, distance);
// Pass the values themselves (numbers, texts, Refs, anything with ToString): they become text only while recording. A
// list of units becomes one text for each that is still there, from its last to its first; pass it last.
class Logger {
 public:
  // Module names. The leading blanks align the lines.
  static constexpr std::string_view kSkill = " SKILL", kBuff = " BUFF", kNumeric = "NUMERIC", kPack = "PACK",
                                    kTrigger = " TRIGGER";
  enum Level { kDebug, kInfo, kWarn, kError, kFatal };
  using Params = std::vector<std::string>;
  using Recorder = std::function<void(const std::string& line)>;

  template <class... T>
  static void Trace(int level, std::string_view modual, TraceSpeaker speaker, std::string_view tag,
                    const T&... values) {
    if (!IsRecording()) [[likely]]
      return;
    Params params;
    (Add(params, values), ...);
    Record(level, modual, speaker, tag, params);
  }
  static void Trace(std::string_view text) {
    if (IsRecording()) Record(text);
  }

  struct AtLevel {
    template <class... T>
    void operator()(std::string_view modual, TraceSpeaker speaker, std::string_view tag, const T&... values) const {
      Trace(level, modual, speaker, tag, values...);
    }
    void operator()(std::string_view text) const { Trace(text); }
    Level level;
  };
  static constexpr AtLevel Debug{kDebug}, Info{kInfo}, Warn{kWarn}, Error{kError}, Fatal{kFatal};

  // For developer tools; the game itself sets no recorder.
  static void SetRecorder(Recorder recorder) { engine::Services::Get<State>().recorder = std::move(recorder); }
  static bool IsRecording() { return engine::Services::Get<State>().recorder != nullptr; }

 private:
  struct State {
    Recorder recorder;
  };
  static void Record(int level, std::string_view modual, TraceSpeaker speaker, std::string_view tag,
                     const Params& params);
  static void Record(std::string_view text);
  static std::string NameOf(const engine::Object* object);

  template <class T>
  static void Add(Params& params, const T& value) {
    if constexpr (std::ranges::bidirectional_range<T> && !std::convertible_to<T, std::string_view>) {
      for (const auto& unit : value | std::views::reverse)
        if (unit) params.push_back(TextOf(unit));
    } else {
      params.push_back(TextOf(value));
    }
  }

  template <class T>
  static std::string TextOf(const T& value) {
    if constexpr (std::is_arithmetic_v<T>) {
      return engine::Text::Of(value);
    } else if constexpr (requires { value.ToString(); }) {
      return value.ToString();
    } else if constexpr (requires { value.GetHandle(); }) {
      return NameOf(value.GetHandle().Target());
    } else {
      return std::string(value);
    }
  }
};

}  // namespace Tolvane
