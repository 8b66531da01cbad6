/*
 * Assigns, reads and resets named variables while keeping present entries where they are, since
 * parameters hold on to their places. Variables a new state lacks are therefore emptied, not
 * erased.
 */
#include "engine/graph/Blackboard.h"

#include <nlohmann/json.hpp>

#include "engine/types/TypeInfo.h"

namespace engine {

Variables& Variables::operator=(const Variables& other) {
  if (this == &other) return *this;
  // Assigning {b, c} to {a, b} leaves a empty, overwrites b and adds c.
  for (auto& [name, value] : values) {
    if (!other.values.Contains(name)) value = {};
  }
  for (const auto& [name, value] : other.values) values.Set(name, value);
  return *this;
}

bool Variables::Read(const nlohmann::ordered_json& object) {
  if (!object.is_object()) return false;
  bool fits = true;
  // `&=` does not stop at a failure: the remaining variables are still read, and the result is
  // false if one did not fit. Names absent from the object keep their values.
  for (const auto& [name, json] : object.items()) fits &= KindOf<Value>().Read(&values[name], json, "");
  return fits;
}

void Blackboard::Set(std::string_view name, Value value) {
  if (Value* present = variables.values.Find(name))
    *present = std::move(value);
  else
    variables.values.Set(std::string(name), std::move(value));
}

void Blackboard::ResetNumbers() {
  for (auto& [name, value] : variables.values) {
    // Each value gets a zero of its own kind, so that a later Find<float>() or Find<int32_t>()
    // still succeeds. Texts and other kinds stay.
    if (value.Is<float>())
      value = 0.0f;
    else if (value.Is<int32_t>())
      value = 0;
    else if (value.Is<bool>())
      value = false;
  }
}

void Blackboard::Describe(TypeInfo<Blackboard>& type) { FIELDS(variables); }

}  // namespace engine
