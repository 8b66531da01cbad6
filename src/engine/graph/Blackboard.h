// Named variables that the nodes of a graph share.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "engine/scene/Component.h"

namespace engine {

// In content {"isWin": false, "count": 0.0}: 0.0 is a float, 0 an int. Parameters remember where their variable stands,
// so assigning and reading keep present ones in their place, and nobody erases one that a graph may use.
struct Variables {
  OrderedMap<std::string, Value> values;

  Variables() = default;
  Variables(const Variables&) = default;
  Variables& operator=(const Variables& other);
  bool Read(const nlohmann::ordered_json& object);
};

// Also made without a scene object, inside a graph.
class Blackboard : public Component {
 public:
  Variables variables;

  template <class T>
  T* Find(std::string_view name) {  // null when missing or of another kind
    Value* value = variables.values.Find(name);
    return value ? value->Edit<T>() : nullptr;
  }
  void Set(std::string_view name, Value value);
  void ResetNumbers();  // floats, ints and bools to 0

  static void Describe(TypeInfo<Blackboard>& type);
};

}  // namespace engine
