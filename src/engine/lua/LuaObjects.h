// C++ values as scripts hold them.
#pragma once

#include <memory>
#include <vector>

#include "engine/lua/LuaState.h"
#include "engine/types/Type.h"

namespace engine {

struct LuaMathsType;

// An object, a record, a vector ... Or a record that lies inside another: then `path` leads to it, so that changes
// reach the place itself, and the way is gone anew each time, so that nothing points to what is gone.
struct LuaObject {
  std::shared_ptr<Value> root;
  std::vector<const TypeMember*> path;
  const LuaMathsType* maths = nullptr;  // of the root, once it has been pushed

  static LuaObject* At(lua_State* lua, int index);  // null: something else
  RecordPlace Place() const;                        // throws when it is destroyed or has no members
  bool IsGone() const { return !*root; }
};

void PushObject(lua_State* lua, LuaObject object);

// Vectors and the like: they count, and their numbers have names.
struct LuaMathsType {
  const char* name;
  const std::type_info& type;
  std::vector<std::string_view> fields;
  Value (*make)(const float* numbers);

  static const LuaMathsType* Of(const Value& value);
  float* Find(Value& value, std::string_view field) const;  // null: no such field
};
void OpenLuaMaths(lua_State* lua);  // their constructors, and what the metatable on top needs to count

}  // namespace engine
