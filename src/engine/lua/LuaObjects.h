// C++ values as scripts hold them.
#pragma once

#include <memory>
#include <vector>

#include "engine/lua/LuaState.h"
#include "engine/types/Type.h"

namespace engine {

struct LuaMathsType;

// One step from an object to a part of it: into a field, to an item of a list or map, or to what a look-up finds.
struct LuaStep {
  const TypeMember* member = nullptr;  // null: to an item
  Value key;                           // of the item; of a look-up the list of its arguments
  bool operator==(const LuaStep&) const = default;
};

// What a script can read and write by name or key: a record, a list, a map.
struct LuaPlace {
  explicit LuaPlace(Value& root);
  LuaPlace(const FieldKind& kind, void* field, bool isConst);

  const TypeMember* Find(const Value& key) const;  // of the record
  bool HasItems() const { return kind && kind->HasItems(); }
  std::string Name() const;                       // for errors
  std::string NameOf(const Value& member) const;  // "Tolvane.Shop.Goods", or "item 5"

  const FieldKind* kind = nullptr;  // null: an object, or a record that stays for good
  void* field = nullptr;
  RecordPlace record;
  bool isConst = false;
};

// An object, a record, a vector ... Or a part that lies inside another: then `path` leads to it, so that changes reach
// the place itself, and the way is gone anew each time, so that nothing points to what is gone.
struct LuaObject {
  std::shared_ptr<Value> root;
  std::vector<LuaStep> path;
  const LuaMathsType* maths = nullptr;  // of the root, once it has been pushed

  static LuaObject* At(lua_State* lua, int index);  // null: something else
  LuaObject Part(LuaStep step) const;

  // Calls work with the place, and throws when it is gone. After a change, the properties on the way are set again.
  using Work = Borrowed<void(const LuaPlace&)>;
  void Visit(bool change, Work work) const;
  Value Read() const;  // a copy of the part
  bool IsGone() const;
};

void PushObject(lua_State* lua, LuaObject object);

// What a script gets one step further: a part that it can go on into, or else a value.
class LuaFinding {
 public:
  void Take(const FieldKind& kind, void* field, bool isComputed);
  void Push(lua_State* lua, const LuaObject& holder, LuaStep step) const;

 private:
  bool isPart_ = false;
  Value value_;
};

// Lists and maps that lie in records: scripts walk them as they walk tables.
void PushItems(lua_State* lua, const LuaObject& items);  // as a table of the script's own
void OpenLuaItems(lua_State* lua);                       // pairs, ipairs, and the length for the metatable on top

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
