// The arguments that the server hands to the script of a skill or a buff.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Tolvane {

// "Argument0" is a text, "Argument1" to "Argument3" are 64-bit ids, the rest up to "Argument30" 32-bit numbers.
struct EffectArguments {
  static constexpr int kLastLong = 3;
  static constexpr int kLast = 30;

  std::string text;
  std::array<int64_t, kLast + 1> numbers{};  // by argument number; entry 0 is unused
};

// Battle code reads an argument by its number; names serve scripts and logs. Copies share their arguments.
//
//   const float percent = property.script.Float(4);  // "Argument4"
struct ParamsVO {
  using Arguments = std::shared_ptr<EffectArguments>;
  static ParamsVO CreateScriptEntity(std::string name, Arguments arguments) {
    return {std::move(name), std::move(arguments)};
  }
  ParamsVO Clone() const { return *this; }

  // These return 0, or an empty text, for an argument that does not exist.
  int64_t Long(int number) const { return Has(number) ? paramDic->numbers[number] : 0; }
  int Int(int number) const { return static_cast<int>(Long(number)); }
  float Float(int number) const { return static_cast<float>(Long(number)); }
  std::string_view Text() const { return paramDic ? std::string_view(paramDic->text) : std::string_view(); }

  bool Has(int number) const { return paramDic && number >= 0 && number <= EffectArguments::kLast; }
  Value At(int number) const;                                 // in the argument's own type; none when it is missing
  static std::optional<int> NumberOf(std::string_view name);  // "Argument7" is 7
  std::string ToString() const;

  std::string scriptName;
  Arguments paramDic;  // null when the skill or buff has no arguments
};

}  // namespace Tolvane
