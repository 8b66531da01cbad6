// The variables of one cast or buff, and the values that they hold.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Tolvane {

class Entity;
class SkillSystemProperty;
using EntityList = std::vector<Ref<Entity>>;

// A value that cannot be read. It ends the running script function and nothing else.
struct ScriptError : std::runtime_error {
  using runtime_error::runtime_error;
};

class ScriptValue {
 public:
  ScriptValue() = default;  // absent: reads as 0 and as the empty text
  ScriptValue(int32_t value) : content_(value) {}
  ScriptValue(int64_t value) : content_(value) {}
  ScriptValue(float value) : content_(value) {}
  ScriptValue(std::string value) : content_(std::move(value)) {}
  ScriptValue(EntityList value) : content_(std::move(value)) {}

  // Fractions round to the nearest integer, halves to the even one; texts are parsed. Throws ScriptError for a unit
  // list, a text that is no such number, and a number that does not fit.
  float ToFloat() const;
  int32_t ToInt() const;
  int64_t ToLong() const;
  std::string ToString() const;

  template <class T>
  const T* As() const {  // null when it holds another type
    return std::get_if<T>(&content_);
  }
  bool operator==(const ScriptValue&) const = default;

 private:
  std::variant<std::monostate, int32_t, int64_t, float, std::string, EntityList> content_;
};

// The name of a variable, turned into a number when its script is built so that a run compares no texts.
class VariableName {
 public:
  VariableName() = default;  // the empty name
  VariableName(std::string_view name);
  VariableName(const char* name) : VariableName(std::string_view(name)) {}

  const std::string& Text() const;
  bool operator==(const VariableName&) const = default;

 private:
  uint32_t number_ = 0;
};

// One flat table for all functions of a script. Variables are never removed.
class NameSpace {
 public:
  void AddVariable(VariableName id, ScriptValue value);  // a declared variable keeps its value
  void SetVariable(VariableName id, ScriptValue value);  // an undeclared variable stays undeclared
  const ScriptValue& GetVaiable(VariableName id) const;  // absent when undeclared; valid until the next AddVariable
  std::string ToString() const;

  const SkillSystemProperty* systemProperty = nullptr;  // answers the "@" names; buffs have none

 private:
  struct Variable {
    VariableName name;
    ScriptValue value;
  };
  std::vector<Variable> variables_;  // few, so a scan beats a map
};

}  // namespace Tolvane
