// The library cjson for scripts: encode, decode and null.
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/data/Json.h"
#include "engine/lua/LuaObjects.h"

namespace engine {
namespace {

constexpr int kDeepest = 100;

void PushJson(lua_State* lua, const Json& json, int depth) {
  if (depth > kDeepest) throw ScriptError("the JSON text is too deep");
  luaL_checkstack(lua, 8, "the JSON text is too deep");
  switch (json.type()) {
    case Json::value_t::boolean:
      return lua_pushboolean(lua, json.get<bool>());
    case Json::value_t::number_integer:
      return LuaState::PushWhole(lua, json.get<int64_t>());
    case Json::value_t::number_unsigned: {
      uint64_t number = json.get<uint64_t>();
      if (std::in_range<int64_t>(number)) return LuaState::PushWhole(lua, static_cast<int64_t>(number));
      return lua_pushnumber(lua, static_cast<double>(number));
    }
    case Json::value_t::number_float:
      return lua_pushnumber(lua, json.get<double>());
    case Json::value_t::string: {
      const auto& text = json.get_ref<const std::string&>();
      return lua_pushlstring(lua, text.data(), text.size());
    }
    case Json::value_t::array:
      lua_createtable(lua, static_cast<int>(json.size()), 0);
      for (size_t i = 0; i < json.size(); ++i) {
        PushJson(lua, json[i], depth + 1);
        lua_rawseti(lua, -2, static_cast<int>(i) + 1);
      }
      return;
    case Json::value_t::object:
      lua_createtable(lua, 0, static_cast<int>(json.size()));
      for (const auto& [name, value] : json.items()) {
        lua_pushlstring(lua, name.data(), name.size());
        PushJson(lua, value, depth + 1);
        lua_rawset(lua, -3);
      }
      return;
    default:
      return lua_pushlightuserdata(lua, nullptr);  // cjson.null
  }
}

Json ReadJson(lua_State* lua, int index, int depth, ItemCount& items);

Json ReadTable(lua_State* lua, int index, int depth, ItemCount& items) {
  if (depth > kDeepest) throw ScriptError("the table is too deep for JSON");
  luaL_checkstack(lua, 8, "the table is too deep for JSON");
  if (IsLuaList(lua, index)) {
    Json list = Json::array();
    for (int i = 1, length = static_cast<int>(lua_objlen(lua, index)); i <= length; ++i) {
      lua_rawgeti(lua, index, i);
      list.push_back(ReadJson(lua, lua_gettop(lua), depth + 1, items));
      lua_pop(lua, 1);
    }
    return list;
  }
  Json object = Json::object();
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    lua_pushvalue(lua, -2);  // the walk needs the key as it is
    const char* name = lua_tostring(lua, -1);
    if (!name) throw ScriptError("JSON has no such keys");
    items.AddText(lua_objlen(lua, -1));
    // Appended without the search for an equal key, which takes linear time.
    object.get_ref<Json::object_t&>().emplace_back(name, ReadJson(lua, lua_gettop(lua) - 1, depth + 1, items));
    lua_pop(lua, 1);
  }
  return object;
}

Json ReadJson(lua_State* lua, int index, int depth, ItemCount& items) {
  items.Add();
  if (auto whole = ReadWhole(lua, index)) return *whole;
  switch (lua_type(lua, index)) {
    case LUA_TNIL:
    case LUA_TLIGHTUSERDATA:
      return nullptr;
    case LUA_TBOOLEAN:
      return lua_toboolean(lua, index) != 0;
    case LUA_TSTRING: {
      size_t length = 0;
      const char* text = lua_tolstring(lua, index, &length);
      items.AddText(length);
      return std::string(text, length);
    }
    case LUA_TNUMBER: {
      double number = lua_tonumber(lua, index);
      if (!std::isfinite(number)) throw ScriptError("JSON has no such numbers");
      if (number == std::trunc(number) && std::abs(number) < 0x1p63) return static_cast<int64_t>(number);
      return number;
    }
    case LUA_TTABLE:
      return ReadTable(lua, index, depth, items);
    case LUA_TUSERDATA:
      if (const LuaObject* list = LuaObject::At(lua, index)) {
        PushItems(lua, *list);
        Json read = ReadTable(lua, lua_gettop(lua), depth, items);
        lua_pop(lua, 1);
        return read;
      }
      [[fallthrough]];
    default:
      throw ScriptError(std::string("JSON has no form for a ") + luaL_typename(lua, index));
  }
}

int Encode(lua_State* lua) {
  ItemCount items;
  std::string text = WriteJson(ReadJson(lua, 1, 0, items));
  lua_pushlstring(lua, text.data(), text.size());
  return 1;
}

int Decode(lua_State* lua) {
  size_t length = 0;
  const char* text = lua_tolstring(lua, 1, &length);
  auto json = text ? ParseJson({text, length}) : std::nullopt;
  if (!json) throw ScriptError("this is no JSON");
  PushJson(lua, *json, 0);
  return 1;
}

}  // namespace

int OpenLuaJson(lua_State* lua) {
  lua_newtable(lua);
  lua_pushcfunction(lua, &Bound<&Encode>);
  lua_setfield(lua, -2, "encode");
  lua_pushcfunction(lua, &Bound<&Decode>);
  lua_setfield(lua, -2, "decode");
  lua_pushlightuserdata(lua, nullptr);
  lua_setfield(lua, -2, "null");
  return 1;
}

}  // namespace engine
