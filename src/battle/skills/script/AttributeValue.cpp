#include "battle/skills/script/AttributeValue.h"

#include "battle/skills/script/Expression.h"
#include "engine/base/Text.h"

namespace Tolvane {

AttributeValue::AttributeValue(std::string_view text) : text_(text) {
  if (text.empty()) return;
  std::string_view trimmed = TrimBlanks(text);
  if (isExpression(trimmed)) {
    form_ = Form::Expression;
    expression_ = std::make_shared<const Expression>(trimmed);
  } else if (trimmed.starts_with('$')) {
    form_ = Form::Variable;
    variable_ = trimmed.substr(1);
  } else if (trimmed.starts_with('@')) {
    form_ = Form::SystemVariable;
    system_ = SystemVariable(trimmed);
  } else {
    form_ = Form::Literal;
    number_ = engine::Text::ToFloat(trimmed);
    integer_ = engine::Text::ToInt64(trimmed);
  }
}

bool AttributeValue::IsVariable(std::string_view text) {
  text = TrimBlanks(text);
  return text.starts_with('$') || text.starts_with('@');
}

bool AttributeValue::isExpression(std::string_view text) {
  text = TrimBlanks(text);
  return text.starts_with('{') && text.ends_with('}');
}

std::string_view AttributeValue::GetKeyString(std::string_view text) {
  return IsVariable(text) ? text.substr(1) : text;
}

float AttributeValue::ReadFloat(const NameSpace& scope) const {
  if (form_ == Form::Expression) return expression_->GetValue(scope);
  if (form_ != Form::Literal) return GetObject(scope).ToFloat();
  if (!number_) ThrowNotA("a number");
  return *number_;
}

int32_t AttributeValue::ReadInt(const NameSpace& scope) const { return ScriptValue(GetLong(scope)).ToInt(); }

int64_t AttributeValue::GetLong(const NameSpace& scope) const {
  if (form_ == Form::Expression) return ScriptValue(expression_->GetValue(scope)).ToLong();
  if (form_ != Form::Literal) return GetObject(scope).ToLong();
  if (!integer_) ThrowNotA("an integer");
  return *integer_;
}

std::string AttributeValue::GetString(const NameSpace& scope) const {
  bool isVariable = form_ == Form::Variable || form_ == Form::SystemVariable;
  return isVariable ? GetObject(scope).ToString() : text_;
}

ScriptValue AttributeValue::GetObject(const NameSpace& scope) const {
  if (form_ == Form::Variable) return scope.GetVaiable(variable_);
  if (form_ == Form::SystemVariable) return system_.Read(scope);
  return {};
}

void AttributeValue::ThrowNotA(std::string_view wanted) const {
  throw ScriptError(fmt::format("\"{}\" is not {}", text_, wanted));
}

}  // namespace Tolvane
