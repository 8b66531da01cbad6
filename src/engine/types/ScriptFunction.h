// A function of a script, as the type table knows it: it passes wherever a delegate is wanted.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Value.h"

namespace engine {

class ScriptFunction {
 public:
  virtual ~ScriptFunction() = default;
  virtual Value Run(const std::vector<Value>& args) = 0;  // a failure is logged, and answers none

  // The one in a value, or null. The script host sets it.
  static inline std::shared_ptr<ScriptFunction> (*find)(const Value& value) = nullptr;

  template <class R, class... A>
  R Call(A... args);  // in FieldKind.h
};

}  // namespace engine
