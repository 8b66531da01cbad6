// Lists and maps that lie in records: #list, list[1], map[key], and the loops over them.
#include "engine/lua/LuaObjects.h"

namespace engine {
namespace {

const LuaObject& ItemsAt(lua_State* lua, int index) {
  if (const LuaObject* items = LuaObject::At(lua, index)) return *items;
  throw ScriptError("this is no list or map");
}

Value::List KeysOf(const LuaObject& items) {
  Value::List keys;
  items.Visit(false, [&](const LuaPlace& place) {
    if (!place.HasItems()) throw ScriptError(place.Name() + " is no list or map");
    keys = place.kind->Keys(place.field);
  });
  return keys;
}

int Count(lua_State* lua) {
  lua_pushinteger(lua, static_cast<lua_Integer>(KeysOf(ItemsAt(lua, 1)).size()));
  return 1;
}

// With the items, their keys and the last place as its upvalues.
int NextItem(lua_State* lua) {
  const lua_Integer place = lua_tointeger(lua, lua_upvalueindex(3)) + 1;
  lua_pushinteger(lua, place);
  lua_replace(lua, lua_upvalueindex(3));
  lua_rawgeti(lua, lua_upvalueindex(2), static_cast<int>(place));
  if (lua_isnil(lua, -1)) return 1;
  lua_pushvalue(lua, -1);
  lua_gettable(lua, lua_upvalueindex(1));
  return 2;
}

int PairsOfItems(lua_State* lua) {
  const Value::List keys = KeysOf(ItemsAt(lua, 1));
  lua_pushvalue(lua, 1);
  LuaState::Push(lua, keys);
  lua_pushinteger(lua, 0);
  lua_pushcclosure(lua, &NextItem, 3);
  return 1;
}

int Pairs(lua_State* lua) {
  if (lua_type(lua, 1) == LUA_TUSERDATA) return Bound<&PairsOfItems>(lua);
  luaL_checktype(lua, 1, LUA_TTABLE);
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_pushvalue(lua, 1);
  lua_pushnil(lua);
  return 3;
}

int NextPlace(lua_State* lua) {
  const int place = static_cast<int>(luaL_checkinteger(lua, 2)) + 1;
  lua_pushinteger(lua, place);
  lua_pushinteger(lua, place);
  if (lua_istable(lua, 1))
    lua_rawget(lua, 1);
  else
    lua_gettable(lua, 1);
  return lua_isnil(lua, -1) ? 0 : 2;
}

int Ipairs(lua_State* lua) {
  if (lua_type(lua, 1) != LUA_TUSERDATA) luaL_checktype(lua, 1, LUA_TTABLE);
  lua_pushcfunction(lua, &NextPlace);
  lua_pushvalue(lua, 1);
  lua_pushinteger(lua, 0);
  return 3;
}

}  // namespace

void PushItems(lua_State* lua, const LuaObject& items) {
  const Value::List keys = KeysOf(items);
  luaL_checkstack(lua, 8, "lists too deep");
  lua_newtable(lua);
  for (const Value& key : keys) {
    LuaFinding finding;
    items.Visit(false, [&](const LuaPlace& place) {
      place.kind->Visit(place.field, key,
                        [&](const FieldKind& kind, void* item) { return finding.Take(kind, item, false), true; });
    });
    LuaState::Push(lua, key);
    finding.Push(lua, items, {nullptr, key});
    lua_rawset(lua, -3);
  }
}

void OpenLuaItems(lua_State* lua) {
  lua_pushcfunction(lua, &Bound<&Count>);
  lua_setfield(lua, -2, "__len");
  lua_getglobal(lua, "next");
  lua_pushcclosure(lua, &Pairs, 1);
  lua_setglobal(lua, "pairs");
  lua_register(lua, "ipairs", &Ipairs);
}

}  // namespace engine
