/*
 * Checks how script texts turn into numbers, integers, strings and truth values. An AttributeValue
 * holds the raw text and resolves it against a NameSpace only when read, so malformed text
 * surfaces as a ScriptError from the getter. Text in braces is evaluated as an expression, while a
 * leading $ names a variable. Seven-digit rounding applies inside expressions, and its edge cases
 * are pinned here.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "battle/skills/CLRMath.h"
#include "battle/skills/script/AttributeValue.h"
#include "battle/skills/script/Condition.h"
#include "battle/skills/script/Expression.h"
#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

// The scope offers one variable for each type a script may meet: float, 64-bit integer, text that
// holds a number, and a list that can never be one.
class ScriptValues : public testing::Test {
 protected:
  ScriptValues() {
    scope.AddVariable("two", 2.0f);
    scope.AddVariable("minus", -3.0f);
    scope.AddVariable("id", int64_t{99140100003});
    scope.AddVariable("text", std::string(" 1.5 "));
    scope.AddVariable("units", EntityList());
  }

  // "(0-1)+(0-2)+..."
  static std::string NegativeBrackets(int count, bool alike = false) {
    // For a count of 3 this builds {0+(0-1)+(0-2)+(0-3)}, or three times (0-1) when alike is set.
    // Nine different brackets still evaluate and ten fail, yet twelve alike ones work.
    std::string sum = "{0";
    for (int i = 1; i <= count; ++i) sum += fmt::format("+(0-{})", alike ? 1 : i);
    return sum + "}";
  }

  engine::World world;
  NameSpace scope;
};

TEST_F(ScriptValues, ExpressionsFollowPrecedenceAndTheSevenDigitRule) {
  // A bracket's result is rounded to seven digits before use: (1/3)*3 becomes 0.3333333 * 3, while
  // 1/3*3 has no rounding in between and gives 1. In the variable row, -6 - 0 + 1.5 = -4.5, since
  // an undeclared name counts as 0.
  const std::pair<std::string, float> cases[] = {
      {"{2+3*4}", 14},
      {"{(2+3)*4}", 20},
      {"{8/2/2}", 2},
      {"{1-2-3}", -4},
      {"{ (1-5) * 2 }", -8},
      {"{0-5+3}", -2},
      {" {((1))} ", 1},
      {"{1/3*3}", 1},
      {"{1/3+0}", 0.3333333f},
      {"{(1/3)*3}", 0.9999999f},
      {"{(16777215+0)}", 16777220},
      {"{(0-16777215)}", -16777215},  // a negative bracket keeps all its digits
      {"{1/30000}", 3.333333e-5f},
      {"{$two*$minus - $undeclared + $text}", -4.5f},
      {"{1/0}", INFINITY},
      {NegativeBrackets(9), -45},
      {NegativeBrackets(12, true), -12},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(AttributeValue(text).GetFloat(scope), value) << text;
}

TEST_F(ScriptValues, WhatIsNoNumberFailsWhenItIsRead) {
  // Nesting this deep must end in a ScriptError and not exhaust the call stack.
  const std::string deep = "{" + std::string(5000, '(') + "1" + std::string(5000, ')') + "}";
  for (const std::string& text :
       std::vector<std::string>{"{-5+3}", "{2*-3}", "{(1+2}", "{1+2)}", "{2(3)}", "{}", "{1+}", "abc", " ", "$units",
                                "{$units}", "@SKILL_LEVEL", NegativeBrackets(10), deep}) {
    // Construction stands outside the check on purpose: it has to accept any text. There is no
    // unary minus, so {-5+3} fails where {0-5+3} works.
    AttributeValue value(text);
    EXPECT_THROW(value.GetFloat(scope), ScriptError) << text;
  }
}

TEST_F(ScriptValues, TheDeepestExpressionThatIsAllowedFitsTheStack) {
  std::string text = "1+1*1";
  // Every level leaves a sum and a product open while the bracket is evaluated. The core is 2 and
  // each of the 32 levels adds 1, hence 34.
  for (int depth = 0; depth < 32; ++depth) text = "1+1*(" + text + ")";
  EXPECT_EQ(Expression(text).GetValue(scope), 34);
}

TEST_F(ScriptValues, RoundingAgreesWithTheNumbersText) {
  engine::Random random(7);
  for (int i = 0; i < 5000; ++i) {
    // The power of ten spreads the values over many magnitudes, and the fixed seed makes a failure
    // repeatable.
    float value = random.Float(-1, 1) * std::pow(10.0f, static_cast<float>(random.Int(-6, 12)));
    ASSERT_EQ(RoundToSevenDigits(value), engine::Text::ToFloat(engine::Text::Of(value))) << value;
  }
}

TEST_F(ScriptValues, IntegersRoundToEvenButLiteralsMustBeWhole) {
  // An empty optional stands for a ScriptError. Halves go to the even neighbour, 2.5 to 2 and 3.5
  // to 4, but only in braces; a bare 2.5 is refused, as are values beyond the int range.
  const std::pair<const char*, std::optional<int>> cases[] = {
      {"{2.5}", 2}, {"{3.5}", 4}, {" -7 ", -7},  {"", 0},       {"$undeclared", 0}, {"$minus", -3},
      {"2.5", {}},  {"$id", {}},  {"$text", {}}, {"{1/0}", {}}, {"{0/0}", {}},      {"3000000000", {}},
  };
  for (const auto& [text, value] : cases) {
    if (value) {
      EXPECT_EQ(AttributeValue(text).GetInt(scope), *value) << text;
    } else {
      EXPECT_THROW(AttributeValue(text).GetInt(scope), ScriptError) << text;
    }
  }
  EXPECT_EQ(AttributeValue("$id").GetLong(scope), 99140100003);  // never passes through a float
}

TEST_F(ScriptValues, TextsResolveVariablesButNotExpressions) {
  EXPECT_EQ(AttributeValue("{1+1}").GetString(scope), "{1+1}");
  EXPECT_EQ(AttributeValue("$two").GetString(scope), "2");
  EXPECT_EQ(AttributeValue("$undeclared").GetString(scope), "");
  EXPECT_EQ(AttributeValue("5").GetObject(scope), ScriptValue());
  EXPECT_EQ(AttributeValue::GetKeyString("$a"), "a");
  // The $ is stripped only as the very first character; the space is then removed and the $ stays.
  EXPECT_EQ(AttributeValue::GetKeyString(" $a"), "$a");
}

TEST_F(ScriptValues, OnlyTheFirstDeclarationCountsAndOnlyDeclaredNamesCanBeSet) {
  NameSpace table;
  table.AddVariable("x", 1.0f);
  table.AddVariable("x", 5.0f);
  table.AddVariable("X", 2.0f);
  table.SetVariable("y", 3.0f);
  table.SetVariable("X", std::string("b"));
  // The second x is ignored, y was never declared, and X is a separate name whose value may change
  // its type. Output follows the order of declaration.
  EXPECT_EQ(table.ToString(), "x : 1\nX : b\n");
}

TEST(ScriptCondition, Operators) {
  struct Case {
    const char* type;
    float value1, value2;
    bool holds;
  };
  // "<>" holds for 2 and 2 but not for 0 and 7, so it must not be read as "not equal". Unknown
  // operators such as "=<" yield false.
  for (auto [type, value1, value2, holds] : {Case{"==", 2, 2, true},
                                             {"==", 2, 3, false},
                                             {">", 2, 2, false},
                                             {">", 3, 2, true},
                                             {">=", 2, 2, true},
                                             {"<", 2, 2, false},
                                             {"<", 1, 2, true},
                                             {"<=", 2, 2, true},
                                             {"<>", 0, 7, false},
                                             {"<>", 2, 2, true},
                                             {"=<", 1, 2, false},
                                             {"", 0, 0, false}})
    EXPECT_EQ((Condition{type, value1, value2}.CheckValid()), holds) << value1 << type << value2;
}

// All bits of the second number must be in the first: 7 has both bits of 3, 5 lacks bit 2, and 0
// is contained even in 0.
static_assert(CLRMath::BitContaines(5, 4) && CLRMath::BitContaines(7, 3) && CLRMath::BitContaines(0, 0));
static_assert(!CLRMath::BitContaines(5, 3));

}  // namespace
}  // namespace Tolvane
