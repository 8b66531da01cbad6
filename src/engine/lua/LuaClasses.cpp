// Described types as tables: Tolvane.Shop.New(), Time.Now(), Tolvane.Shop.Size.Large. Their functions are made when a
// script first asks for them.
#include <fmt/core.h>

#include "engine/lua/LuaObjects.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

const Type& TypeAt(lua_State* lua) { return *static_cast<const Type*>(lua_touserdata(lua, lua_upvalueindex(1))); }

std::vector<Value> ReadFrom(lua_State* lua, int first) {
  std::vector<Value> args;
  for (int i = first; i <= lua_gettop(lua); ++i) args.push_back(LuaState::Read(lua, i, LuaState::Empty::List));
  return args;
}

int Construct(lua_State* lua, int first) {
  const Type& type = TypeAt(lua);
  std::vector<Value> args = ReadFrom(lua, first);
  const TypeMember* best = nullptr;
  for (const TypeMember& each : type.Members()) {
    if (each.kind == TypeMember::Constructor && (!best || each.parameters == static_cast<int>(args.size())))
      best = &each;
  }
  if (!best) throw ScriptError(type.Name() + " is not made by scripts");
  LuaState::Push(lua, best->Call(static_cast<void*>(nullptr), args).value_or(Value()));
  return 1;
}

int New(lua_State* lua) { return Construct(lua, 1); }
int CallClass(lua_State* lua) { return Construct(lua, 2); }  // behind the class itself

int CallStatic(lua_State* lua) {
  std::vector<Value> args = ReadFrom(lua, 1);
  const char* name = lua_tostring(lua, lua_upvalueindex(2));
  const TypeMember* member = TypeAt(lua).FindMethod(name, args.size());
  if (member->IsMethod()) throw ScriptError(fmt::format("call it as object:{}()", name));
  LuaState::Push(lua, member->Call(static_cast<void*>(nullptr), args).value_or(Value()));
  return 1;
}

int CallMethod(lua_State* lua) {
  const char* name = lua_tostring(lua, lua_upvalueindex(2));
  LuaObject* self = LuaObject::At(lua, 1);
  RecordPlace place = self && !self->maths ? self->Place() : RecordPlace();
  if (!place.type || !place.type->Is(TypeAt(lua))) return CallStatic(lua);  // the name may stand for one of those, too
  auto kept = self->root;
  std::vector<Value> args = ReadFrom(lua, 2);
  const TypeMember* member = place.type->FindMethod(name, args.size());
  LuaState::Push(lua, member->Call(place.address, args).value_or(Value()));
  return 1;
}

int Get(lua_State* lua) {
  const Type& type = TypeAt(lua);
  const char* key = lua_type(lua, 2) == LUA_TSTRING ? lua_tostring(lua, 2) : "";
  const TypeMember* member = *key ? type.Find(key) : nullptr;
  if (member && member->kind == TypeMember::Constant) {
    LuaState::Push(lua, *member->Get(static_cast<void*>(nullptr)));
    return 1;
  }

  lua_CFunction function = member && member->kind == TypeMember::Static ? &Bound<&CallStatic>
                           : member && member->IsMethod()               ? &Bound<&CallMethod>
                           : std::string_view(key) == "New"             ? &Bound<&New>
                                                                        : nullptr;
  if (!function) return 0;
  lua_pushvalue(lua, lua_upvalueindex(1));
  lua_pushvalue(lua, 2);
  lua_pushcclosure(lua, function, 2);
  lua_pushvalue(lua, 2);
  lua_pushvalue(lua, -2);
  lua_rawset(lua, 1);
  return 1;
}

void SetClosure(lua_State* lua, const char* name, lua_CFunction function, const Type& type) {
  lua_pushlightuserdata(lua, const_cast<Type*>(&type));
  lua_pushcclosure(lua, function, 1);
  lua_setfield(lua, -2, name);
}

// Puts the table on top of the stack at its place, and moves there what already stands below that name.
void SetGlobal(lua_State* lua, std::string_view name) {
  lua_pushvalue(lua, LUA_GLOBALSINDEX);
  for (size_t cut; (cut = name.find('.')) != name.npos; name.remove_prefix(cut + 1)) {
    lua_pushlstring(lua, name.data(), cut);
    lua_rawget(lua, -2);
    if (!lua_istable(lua, -1)) {
      lua_pop(lua, 1);
      lua_newtable(lua);
      lua_pushlstring(lua, name.data(), cut);
      lua_pushvalue(lua, -2);
      lua_rawset(lua, -4);
    }
    lua_remove(lua, -2);
  }
  lua_pushlstring(lua, name.data(), name.size());
  lua_rawget(lua, -2);
  if (lua_istable(lua, -1) && !lua_rawequal(lua, -1, -3)) {
    for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) {
      lua_pushvalue(lua, -2);
      lua_pushvalue(lua, -2);
      lua_rawset(lua, -7);
    }
  }
  lua_pop(lua, 1);
  lua_pushlstring(lua, name.data(), name.size());
  lua_pushvalue(lua, -3);
  lua_rawset(lua, -3);
  lua_pop(lua, 2);
}

}  // namespace

void PushClass(lua_State* lua, const Type& type) {
  PushKept(lua, &type);
  if (lua_isnil(lua, -1)) {
    lua_pop(lua, 1);
    lua_newtable(lua);
    lua_newtable(lua);
    SetClosure(lua, "__index", &Bound<&Get>, type);
    SetClosure(lua, "__call", &Bound<&CallClass>, type);
    lua_pushboolean(lua, 0);
    lua_setfield(lua, -2, "__metatable");
    lua_setmetatable(lua, -2);
    lua_pushvalue(lua, -1);
    Keep(lua, &type);
  }
}

void ShowTypes(lua_State* lua) {
  const auto& registry = TypeRegistry::Instance();
  for (const Type* each : registry.All()) {
    PushClass(lua, *each);
    SetGlobal(lua, each->Name());
  }
  for (const TypeRegistry::EnumValues* each : registry.Enums()) {
    lua_newtable(lua);
    for (const auto& [name, number] : each->values) {
      lua_pushnumber(lua, static_cast<double>(number));
      lua_setfield(lua, -2, name.c_str());
    }
    SetGlobal(lua, each->name);
  }
}

}  // namespace engine
