// Fields of nodes and tasks that designers fill with a value or with the name of a variable.
#pragma once

#include <string>
#include <utility>

#include "engine/graph/Blackboard.h"
#include "engine/types/FieldKind.h"

namespace engine {

// A variable by name. Remembers where it stands on the blackboard that was handed in last.
class ParamVariable {
 protected:
  bool ReadName(const nlohmann::ordered_json& json);  // {"var": "count"}; false: something else
  Value* Find(Blackboard& board) const;               // null when the board has none of that name
  Value& Make(Blackboard& board, Value value) const;

  std::string name_;  // empty: a fixed value

 private:
  mutable int board_ = 0;  // its id
  mutable Value* place_ = nullptr;
};

template <class T>
class Param : public ParamVariable {
 public:
  Param(T value = {}) : value_(std::move(value)) {}
  bool Read(const nlohmann::ordered_json& json) { return ReadName(json) || KindOf<T>().Read(&value_, json, ""); }

  T Get(Blackboard& board) const {
    if (name_.empty()) return value_;
    const Value* variable = Find(board);
    if (!variable) return Make(board, value_).template As<T>();
    if (variable->Is<T>()) return variable->As<T>();
    T converted = value_;  // a number of another width
    KindOf<T>().Set(&converted, *variable);
    return converted;
  }
  void Set(Blackboard& board, T value) {
    if (name_.empty())
      value_ = std::move(value);
    else if (Value* variable = Find(board))
      *variable = std::move(value);
    else
      Make(board, std::move(value));
  }

 private:
  T value_;  // also what a missing variable begins with
};

}  // namespace engine
