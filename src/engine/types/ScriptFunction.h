// What scripts pass, as the type system sees it: a function is accepted wherever a delegate is expected, and a table
// wherever a map is.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Borrowed.h"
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

struct ScriptTable {
  using Take = Borrowed<bool(const Value& key, const Value& item)>;

  // Returns false if the value holds no table, or `take` refuses an entry. Set by the script host.
  static inline bool (*read)(const Value& value, Take take) = nullptr;
};

}  // namespace engine
