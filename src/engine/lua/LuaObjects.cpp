#include "engine/lua/LuaObjects.h"

#include <fmt/core.h>

#include <cmath>

namespace engine {
namespace {

char metatable, pushedObjects;  // in Lua's registry

const Ref<Object>* ReferenceIn(const Value& value) {
  return value.Type() == typeid(Ref<Object>) ? static_cast<const Ref<Object>*>(value.Look()) : nullptr;
}

}  // namespace

// --- to the scripts

void LuaState::Push(lua_State* lua, const Value& value) {
  if (value.IsNone()) return lua_pushnil(lua);
  if (value.Is<bool>()) return lua_pushboolean(lua, value.As<bool>());
  if (value.Is<int32_t>()) return lua_pushinteger(lua, value.As<int32_t>());
  if (value.Is<int64_t>()) return PushWhole(lua, value.As<int64_t>());
  if (value.Is<float>()) return lua_pushnumber(lua, value.As<float>());
  if (value.Is<double>()) return lua_pushnumber(lua, value.As<double>());
  if (value.Is<std::string>()) {
    const auto& text = value.Get<std::string>();
    return lua_pushlstring(lua, text.data(), text.size());
  }
  if (value.Is<LuaFunction>()) return PushReference(lua, ReferenceOf(value.Get<LuaFunction>()).get());
  if (value.Is<LuaTable>()) return PushReference(lua, ReferenceOf(value.Get<LuaTable>()).get());
  if (value.Is<Value::List>()) {
    const auto& list = value.Get<Value::List>();
    luaL_checkstack(lua, 8, "lists too deep");
    lua_createtable(lua, static_cast<int>(list.size()), 0);
    for (size_t i = 0; i < list.size(); ++i) {
      Push(lua, list[i]);
      lua_rawseti(lua, -2, static_cast<int>(i) + 1);
    }
    return;
  }
  if (const FieldKind* kind = FieldKind::Of(value)) {
    Value plain = kind->Plain(value.Look());
    if (plain.Type() != value.Type()) return Push(lua, plain);
  }
  PushObject(lua, {std::make_shared<Value>(value), {}});
}

// The same object is the same thing to a script, which may use it as a key.
void PushObject(lua_State* lua, LuaObject object) {
  const Ref<Object>* reference = object.path.empty() ? ReferenceIn(*object.root) : nullptr;
  if (reference && reference->Id() == 0) return lua_pushnil(lua);
  luaL_checkstack(lua, 8, "too many values");
  if (reference) {
    PushKept(lua, &pushedObjects);
    lua_rawgeti(lua, -1, reference->Id());
    if (!lua_isnil(lua, -1)) return lua_remove(lua, -2);
    lua_pop(lua, 1);
  }
  int id = reference ? reference->Id() : 0;
  if (!reference && object.path.empty()) object.maths = LuaMathsType::Of(*object.root);
  new (lua_newuserdata(lua, sizeof(LuaObject))) LuaObject(std::move(object));
  PushKept(lua, &metatable);
  lua_setmetatable(lua, -2);
  if (id == 0) return;
  lua_pushvalue(lua, -1);
  lua_rawseti(lua, -3, id);
  lua_remove(lua, -2);
}

// --- from the scripts

namespace {

bool IsLuaEmpty(lua_State* lua, int index) {
  lua_pushnil(lua);
  if (!lua_next(lua, index)) return true;
  lua_pop(lua, 2);
  return false;
}

}  // namespace

bool IsLuaList(lua_State* lua, int index) {
  size_t entries = 0, length = lua_objlen(lua, index);
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    double key = lua_type(lua, -2) == LUA_TNUMBER ? lua_tonumber(lua, -2) : 0;
    bool isPlace = key >= 1 && key <= static_cast<double>(length) && key == std::trunc(key);
    if (!isPlace) {
      lua_pop(lua, 2);
      return false;
    }
    ++entries;
  }
  return entries == length && length > 0;
}

Value LuaState::Read(lua_State* lua, int index, Empty empty) {
  ItemCount items;
  return Read(lua, index, empty, 0, items);
}

Value LuaState::Read(lua_State* lua, int index, Empty empty, int depth, ItemCount& items) {
  constexpr int kDeepest = 100;  // a table may lie in itself
  items.Add();
  if (index < 0) index = lua_gettop(lua) + index + 1;
  switch (lua_type(lua, index)) {
    case LUA_TBOOLEAN:
      return lua_toboolean(lua, index) != 0;
    case LUA_TNUMBER:
      return lua_tonumber(lua, index);
    case LUA_TFUNCTION:
      return HoldAs<LuaFunction>(lua, index);
    case LUA_TSTRING: {
      size_t length = 0;
      const char* text = lua_tolstring(lua, index, &length);
      return std::string(text, length);
    }
    case LUA_TUSERDATA: {
      if (auto whole = ReadWhole(lua, index)) return *whole;
      LuaObject* object = LuaObject::At(lua, index);
      if (!object) return {};
      if (object->path.empty()) return *object->root;
      const TypeMember* last = object->path.back();
      LuaObject holder{object->root, {object->path.begin(), object->path.end() - 1}};
      return last->Get(holder.Place().address).value_or(Value());
    }
    case LUA_TTABLE: {
      bool isEmptyList = empty == Empty::List && IsLuaEmpty(lua, index);
      if (depth >= kDeepest || !(isEmptyList || IsLuaList(lua, index))) return HoldAs<LuaTable>(lua, index);
      luaL_checkstack(lua, 8, "tables too deep");
      Value::List list;
      for (int i = 1, length = static_cast<int>(lua_objlen(lua, index)); i <= length; ++i) {
        lua_rawgeti(lua, index, i);
        list.push_back(Read(lua, -1, empty, depth + 1, items));
        lua_pop(lua, 1);
      }
      return list;
    }
    default:
      return {};
  }
}

LuaObject* LuaObject::At(lua_State* lua, int index) {
  if (lua_type(lua, index) != LUA_TUSERDATA || !lua_getmetatable(lua, index)) return nullptr;
  PushKept(lua, &metatable);
  bool isObject = lua_rawequal(lua, -1, -2);
  lua_pop(lua, 2);
  return isObject ? static_cast<LuaObject*>(lua_touserdata(lua, index)) : nullptr;
}

RecordPlace LuaObject::Place() const {
  if (IsGone()) throw ScriptError("the object has been destroyed");
  RecordPlace place = fields::PlaceIn(*root);
  for (const TypeMember* member : path) place = member->Part(place.address);
  if (!place.type) throw ScriptError(root->Text() + " has no members");
  return place;
}

// --- what scripts do with them

namespace {

LuaObject& Self(lua_State* lua) {
  if (LuaObject* self = LuaObject::At(lua, 1)) return *self;
  throw ScriptError("this is no object");
}

std::string Key(lua_State* lua) {
  if (lua_type(lua, 2) != LUA_TSTRING)
    throw ScriptError(fmt::format("an object has no {} for a key", luaL_typename(lua, 2)));
  return lua_tostring(lua, 2);
}

const TypeMember& Member(const RecordPlace& place, const std::string& key) {
  if (const TypeMember* member = place.type->Find(key)) return *member;
  throw ScriptError(fmt::format("{} has no member {}", place.type->Name(), key));
}

int Get(lua_State* lua) {
  LuaObject& self = Self(lua);
  std::string key = Key(lua);
  if (const LuaMathsType* maths = self.maths) {
    float* number = maths->Find(*self.root, key);
    return number ? lua_pushnumber(lua, *number), 1 : 0;
  }
  RecordPlace place = self.Place();
  const TypeMember& member = Member(place, key);
  if (!member.IsField()) {
    PushClass(lua, *place.type);
    lua_getfield(lua, -1, key.c_str());
  } else if (member.Part(place.address).type) {
    LuaObject part = self;
    part.path.push_back(&member);
    PushObject(lua, std::move(part));
  } else {
    LuaState::Push(lua, member.Get(place.address).value_or(Value()));
  }
  return 1;
}

int Set(lua_State* lua) {
  LuaObject& self = Self(lua);
  std::string key = Key(lua);
  if (const LuaMathsType* maths = self.maths) {
    float* number = maths->Find(*self.root, key);
    if (!number || !lua_isnumber(lua, 3)) throw ScriptError(fmt::format("{} has no such number {}", maths->name, key));
    *number = static_cast<float>(lua_tonumber(lua, 3));
    return 0;
  }
  RecordPlace place = self.Place();
  const TypeMember& member = Member(place, key);
  Value value = LuaState::Read(lua, 3, LuaState::Empty::List);
  if (!member.Set(place.address, value))
    throw ScriptError(fmt::format("{}.{} cannot be {}", place.type->Name(), key, value.Text()));
  return 0;
}

int Call(lua_State* lua) {
  Value called = *Self(lua).root;
  if (!called.Is<Delegate<void()>>()) throw ScriptError(called.Text() + " cannot be called");
  called.Get<Delegate<void()>>()();
  return 0;
}

int Equal(lua_State* lua) {
  const LuaObject *a = LuaObject::At(lua, 1), *b = LuaObject::At(lua, 2);
  lua_pushboolean(lua, a && b && a->path == b->path && (a->root == b->root || *a->root == *b->root));
  return 1;
}

int ToText(lua_State* lua) {
  const LuaObject& self = Self(lua);
  std::string text = self.path.empty() ? self.root->Text() : self.Place().type->Name();
  lua_pushlstring(lua, text.data(), text.size());
  return 1;
}

int Free(lua_State* lua) {
  if (LuaObject* self = LuaObject::At(lua, 1)) self->~LuaObject();
  return 0;
}

int IsNil(lua_State* lua) {
  const LuaObject* object = LuaObject::At(lua, 1);
  lua_pushboolean(lua, object ? object->IsGone() : lua_isnoneornil(lua, 1));
  return 1;
}

}  // namespace

void OpenLuaObjects(lua_State* lua) {
  constexpr luaL_Reg kOperators[] = {{"__index", &Bound<&Get>},       {"__newindex", &Bound<&Set>},
                                     {"__call", &Bound<&Call>},       {"__eq", &Bound<&Equal>},
                                     {"__tostring", &Bound<&ToText>}, {"__gc", &Free}};
  lua_newtable(lua);
  for (const luaL_Reg& each : kOperators) {
    lua_pushcfunction(lua, each.func);
    lua_setfield(lua, -2, each.name);
  }
  OpenLuaMaths(lua);
  lua_pushboolean(lua, 0);
  lua_setfield(lua, -2, "__metatable");  // scripts see no more of it
  Keep(lua, &metatable);

  lua_newtable(lua);
  lua_createtable(lua, 0, 1);
  lua_pushliteral(lua, "v");
  lua_setfield(lua, -2, "__mode");
  lua_setmetatable(lua, -2);
  Keep(lua, &pushedObjects);
  lua_register(lua, "IsNil", &Bound<&IsNil>);
}

}  // namespace engine
