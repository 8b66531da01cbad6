/*
 * Compiles an arithmetic text into postfix steps once, then evaluates them against a scope of
 * variables as often as needed. The constructor trims the text, drops its braces and hands the
 * rest to the compiler, where Sum, Product and Factor each take one level of precedence and
 * consume the same unread remainder. A malformed text does not throw there: its message is kept
 * and GetValue throws it. GetValue runs the steps on a fixed array, whose size relies on the
 * nesting limit that Factor enforces.
 */
#include "battle/skills/script/Expression.h"

#include <cmath>

#include "engine/base/Text.h"

namespace Tolvane {
namespace {

// Raising this also raises the stack of GetValue: 33 levels, the text itself included, with two
// waiting values each, plus one slot, make 67.
constexpr int kMaxBracketDepth = 32;
// Each open bracket, like the whole text, can leave a sum and a product waiting.
constexpr int kStackSize = 2 * (kMaxBracketDepth + 1) + 1;

constexpr std::string_view kBlanks = " \t\r\n";
constexpr const char* kBracketError = "Brackets count error, please check !!!";
constexpr const char* kOverflowError = "Over flow .... please contact coder to modify ... ";

}  // namespace

// A recursive-descent parser that emits each operator behind its operands.
class ExpressionCompiler {
 public:
  using Op = Expression::Op;

  ExpressionCompiler(std::string_view text, std::vector<Expression::Step>& steps) : rest_(text), steps_(steps) {}

  void Compile() {
    Sum(0);
    // Sum stops at the first character that it cannot use. A leftover ")" was never opened;
    // anything else, like the "(" in "2(3)", directly follows a finished operand.
    if (!rest_.empty()) throw ScriptError(rest_.front() == ')' ? kBracketError : "an operator is missing");
  }

 private:
  void Sum(int depth) {
    Product(depth);
    while (char sign = Take("+-")) {
      Product(depth);
      // Emitting inside the loop keeps the order from the left: "9-4-2" becomes 9 4 - 2 -, which
      // gives 3.
      Emit(sign == '+' ? Op::Add : Op::Subtract);
    }
  }

  void Product(int depth) {
    Factor(depth);
    bool isProduct = false;
    while (char sign = Take("*/")) {
      Factor(depth);
      Emit(sign == '*' ? Op::Multiply : Op::Divide);
      isProduct = true;
    }
    // One rounding closes the whole chain of factors, not each multiplication. A lone factor gets
    // no such step.
    if (isProduct) Emit(Op::EndProduct);
  }

  void Factor(int depth) {
    if (!Take("(")) return Operand();
    if (depth == kMaxBracketDepth) throw ScriptError("brackets are nested too deeply");
    // rest_ only shrinks from its front, so two of its positions delimit the bracket's text as
    // written. Blanks count: "(1-2)" and "(1 -2)" are different brackets.
    const char* begin = rest_.data();
    Sum(depth + 1);
    std::string_view bracket(begin, rest_.data());
    if (!Take(")")) throw ScriptError(kBracketError);
    // The search has to come before the push_back, or each bracket would find itself and count as
    // repeated.
    Emit(std::ranges::find(brackets_, bracket) == brackets_.end() ? Op::EndBracket : Op::EndRepeatedBracket);
    brackets_.push_back(bracket);
  }

  void Operand() {
    // An operand ends at the next operator or bracket wherever it stands, so "1e-5" is split at
    // its minus.
    std::string_view piece = rest_.substr(0, rest_.find_first_of("+-*/()"));
    rest_.remove_prefix(piece.size());
    piece = TrimBlanks(piece);
    if (piece.starts_with('$')) return steps_.push_back({.op = Op::Variable, .variable = piece.substr(1)});
    if (piece.starts_with('@')) return steps_.push_back({.op = Op::System, .system = SystemVariable(piece)});
    std::optional<float> number = engine::Text::ToFloat(piece);
    if (!number) throw ScriptError(fmt::format("\"{}\" is not a number", piece));
    steps_.push_back({.op = Op::Number, .number = *number});
  }

  // Consumes and returns the next character if it is one of these; otherwise returns 0.
  char Take(std::string_view characters) {
    // On text without any other character the search gives npos, and remove_prefix beyond the end
    // is undefined; min turns this into removing everything.
    rest_.remove_prefix(std::min(rest_.find_first_not_of(kBlanks), rest_.size()));
    if (rest_.empty() || characters.find(rest_.front()) == std::string_view::npos) return 0;
    char taken = rest_.front();
    rest_.remove_prefix(1);
    return taken;
  }

  void Emit(Op op) { steps_.push_back({.op = op}); }

  std::string_view rest_;
  std::vector<Expression::Step>& steps_;
  std::vector<std::string_view> brackets_;
};

Expression::Expression(std::string_view text) {
  std::string_view body = TrimBlanks(text);
  if (body.starts_with('{') && body.ends_with('}')) body = body.substr(1, body.size() - 2);
  try {
    ExpressionCompiler(body, steps_).Compile();
  } catch (const ScriptError& error) {
    fault_ = fmt::format("{}: {}", text, error.what());
  }
}

float Expression::GetValue(const NameSpace& scope) const {
  // A failed compile can leave its first steps behind, so this check must come before they run.
  if (!fault_.empty()) throw ScriptError(fault_);
  std::array<float, kStackSize> below;  // the stack without its top
  int size = 0;
  float top = 0;
  int negativeBrackets = 0;
  // The first push moves the initial 0 down to below[0], where it stays; that is the extra slot in
  // kStackSize. For "2+3", below holds 0 and 2 while top is 3, and Add leaves 5.
  auto push = [&](float value) { below[size++] = std::exchange(top, value); };

  for (const Step& step : steps_) {
    // clang-format off
    switch (step.op) {
      case Op::Number: push(step.number); break;
      case Op::Variable: push(scope.GetVaiable(step.variable).ToFloat()); break;
      case Op::System: push(step.system.Read(scope).ToFloat()); break;
      case Op::Add: top = below[--size] + top; break;
      case Op::Subtract: top = below[--size] - top; break;
      case Op::Multiply: top = below[--size] * top; break;
      case Op::Divide: top = below[--size] / top; break;
      // Products are rounded whatever their sign, whereas a negative bracket keeps all its digits.
      case Op::EndProduct: top = RoundToSevenDigits(top); break;
      case Op::EndBracket:
        if (top < 0 && ++negativeBrackets == MAX_NAG_COUNT) throw ScriptError(kOverflowError);
        [[fallthrough]];
      case Op::EndRepeatedBracket:
        if (top >= 0) top = RoundToSevenDigits(top);
        break;
    }
    // clang-format on
  }
  return top;
}

float RoundToSevenDigits(float value) {
  constexpr int kDigits = 7;
  constexpr float kEightDigits = 1e7f;
  // Whole numbers below 1e7 have seven digits at most. Zero leaves here too, as its logarithm
  // would be minus infinity.
  bool isShortInteger = std::abs(value) < kEightDigits && value == std::trunc(value);
  if (isShortInteger || !std::isfinite(value)) return value;

  // Positive powers of ten are exact in a double, negative ones are not: divide where the scale would be below 1.
  int decimals = kDigits - 1 - static_cast<int>(std::floor(std::log10(std::abs(double{value}))));
  // For 1234.5678 the logarithm is about 3.09, so decimals is 6 - 3 = 3 and the result 1234568 /
  // 1000 = 1234.568. For 123456789 decimals is -2, and the result is 1234568 * 100.
  double scale = std::pow(10.0, std::abs(decimals));
  return static_cast<float>(decimals >= 0 ? std::rint(value * scale) / scale : std::rint(value / scale) * scale);
}

std::string_view TrimBlanks(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  // If nothing is left, npos + 1 wraps to 0 and the result is empty.
  return text.substr(0, text.find_last_not_of(kBlanks) + 1);
}

}  // namespace Tolvane
