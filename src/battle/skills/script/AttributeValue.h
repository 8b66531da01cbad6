// The text of a tag's attribute, compiled once and read in the scope of each run.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "battle/skills/script/NameSpace.h"
#include "battle/skills/script/SystemVariable.h"

namespace Tolvane {

class Expression;

// "$name" is a variable, "@NAME" a system variable, "{1+$name}" an expression, and anything else a literal. The empty
// text reads as 0. Reading a value that is no number of the wanted type throws ScriptError.
class AttributeValue {
 public:
  AttributeValue() = default;
  explicit AttributeValue(std::string_view text);

  static bool IsVariable(std::string_view text);
  static bool isExpression(std::string_view text);
  static std::string_view GetKeyString(std::string_view text);  // a variable form without its first character

  float GetFloat(const NameSpace& scope) const { return form_ == Form::Empty ? 0 : ReadFloat(scope); }
  int32_t GetInt(const NameSpace& scope) const { return form_ == Form::Empty ? 0 : ReadInt(scope); }
  int64_t GetLong(const NameSpace& scope) const;
  std::string GetString(const NameSpace& scope) const;  // an expression is not evaluated
  ScriptValue GetObject(const NameSpace& scope) const;  // absent for a literal and an expression

  const std::string& Text() const { return text_; }  // as written
  bool IsEmpty() const { return form_ == Form::Empty; }
  bool IsLiteral() const { return form_ == Form::Literal; }

 private:
  enum class Form : uint8_t { Empty, Literal, Variable, SystemVariable, Expression };
  float ReadFloat(const NameSpace& scope) const;
  int32_t ReadInt(const NameSpace& scope) const;
  [[noreturn]] void ThrowNotA(std::string_view wanted) const;

  Form form_ = Form::Empty;
  VariableName variable_;
  std::optional<float> number_;     // of a literal
  std::optional<int64_t> integer_;  // of a literal
  SystemVariable system_;
  std::shared_ptr<const Expression> expression_;
  std::string text_;
};

}  // namespace Tolvane
