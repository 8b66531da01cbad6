// The arithmetic of script attributes, compiled into steps for a small stack machine.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/skills/script/NameSpace.h"
#include "battle/skills/script/SystemVariable.h"

namespace Tolvane {

// Brackets bind first, then "*" and "/", then "+" and "-", each from the left. Operands are decimal numbers, "$" and
// "@" names. There is no unary minus: write "0-5".
//
// The numbers in the scripts were tuned against two rules that look arbitrary: every product and every bracket that is
// not negative is rounded to seven significant digits, and at most nine different brackets may be negative.
class Expression {
 public:
  static constexpr int MAX_NAG_COUNT = 10;  // the negative bracket of this number fails the evaluation

  explicit Expression(std::string_view text);  // with or without its braces; a malformed one fails when it is evaluated

  float GetValue(const NameSpace& scope) const;  // throws ScriptError

 private:
  friend class ExpressionCompiler;
  enum class Op : uint8_t {
    Number,
    Variable,
    System,
    Add,
    Subtract,
    Multiply,
    Divide,
    EndProduct,
    EndBracket,
    EndRepeatedBracket,  // the same text as an earlier bracket, so it does not count as another negative one
  };
  struct Step {
    Op op;
    float number = 0;
    VariableName variable;
    SystemVariable system;
  };

  std::vector<Step> steps_;  // postfix
  std::string fault_;        // why the text is malformed, if it is
};

// The float nearest to `value` written with seven significant digits; halves go to the even digit.
float RoundToSevenDigits(float value);

// `text` without blanks and line breaks at its ends.
std::string_view TrimBlanks(std::string_view text);

}  // namespace Tolvane
