// A script's function as the type system sees it. It is accepted wherever a delegate is expected.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Value.h"

namespace engine {

class ScriptFunction {
 public:
  virtual ~ScriptFunction() = default;
  virtual Value Run(const std::vector<Value>& args) = 0;  // Logs a failure and returns an empty value.

  // Returns the function in a value, or null. Set by the script host.
  static inline std::shared_ptr<ScriptFunction> (*find)(const Value& value) = nullptr;

  template <class R, class... A>
  R Call(A... args);  // in FieldKind.h
};

}  // namespace engine
