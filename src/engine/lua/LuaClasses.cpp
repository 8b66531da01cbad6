// Described types as tables: Tolvane.Shop.New(), Time.Now, Tolvane.Shop.Size.Large. Their functions are made when a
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

// Where the ways begin that lead through a class: its values and its look-ups.
LuaObject Nobody() { return {std::make_shared<Value>(true), {}}; }

// What a look-up finds is a part of the object that was asked: the way to it leads through the look-up.
int PushFound(lua_State* lua, const LuaObject& self, const TypeMember& lookUp, const std::vector<Value>& args) {
  const LuaObject found = self.Part({&lookUp, args});
  if (found.IsGone())
    lua_pushnil(lua);
  else
    PushObject(lua, found);
  return 1;
}

bool IsOf(const Type& type, Value& value) {
  const Type* own = fields::PlaceIn(value).type;
  return own && own->Is(type);
}

int CallStatic(lua_State* lua) {
  const Type& type = TypeAt(lua);
  std::vector<Value> args = ReadFrom(lua, 1);
  const char* name = lua_tostring(lua, lua_upvalueindex(2));
  const TypeMember* member = type.FindMethod(name, args.size());
  if (std::ssize(args) > member->parameters && IsOf(type, args.front())) {  // it was called as object:Name()
    args.erase(args.begin());
    member = type.FindMethod(name, args.size());
  }
  if (member->IsMethod()) throw ScriptError(fmt::format("call it as object:{}()", name));
  if (member->IsLookUp()) return PushFound(lua, Nobody(), *member, args);
  LuaState::Push(lua, member->Call(static_cast<void*>(nullptr), args).value_or(Value()));
  return 1;
}

int CallMethod(lua_State* lua) {
  const LuaObject* self = LuaObject::At(lua, 1);
  if (!self || self->maths) return CallStatic(lua);  // the name may stand for one of those, too

  const char* name = lua_tostring(lua, lua_upvalueindex(2));
  const std::vector<Value> args = ReadFrom(lua, 2);
  const LuaObject kept = *self;  // the call may end the script's host
  const TypeMember* member = nullptr;
  std::optional<Value> answer;
  const auto call = [&](const LuaPlace& place) { answer = member->Call(place.record.address, args).value_or(Value()); };
  kept.Visit(false, [&](const LuaPlace& place) {
    if (!place.record.type || !place.record.type->Is(TypeAt(lua))) return;
    member = place.record.type->FindMethod(name, args.size());
    if (!member->IsLookUp() && (member->isConst || kept.path.empty())) call(place);
  });
  if (!member) return CallStatic(lua);
  if (member->IsLookUp()) return PushFound(lua, kept, *member, args);
  if (!answer) kept.Visit(true, call);
  LuaState::Push(lua, answer.value_or(Value()));
  return 1;
}

bool IsValue(const TypeMember* member) {
  return member && (member->kind == TypeMember::Constant || member->kind == TypeMember::ClassField);
}

int Get(lua_State* lua) {
  const Type& type = TypeAt(lua);
  const char* key = lua_type(lua, 2) == LUA_TSTRING ? lua_tostring(lua, 2) : "";
  const TypeMember* member = *key ? type.Find(key) : nullptr;
  if (member && member->kind == TypeMember::Constant)
    return LuaState::Push(lua, *member->Get(static_cast<void*>(nullptr))), 1;
  if (IsValue(member)) {
    LuaFinding finding;
    member->Visit(nullptr, false, [&](const FieldKind& kind, void* value) {
      return finding.Take(kind, value, member->isComputed), true;
    });
    return finding.Push(lua, Nobody(), {member, {}}), 1;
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

// Scripts may also add functions of their own to a class.
int Set(lua_State* lua) {
  const Type& type = TypeAt(lua);
  const TypeMember* member = lua_type(lua, 2) == LUA_TSTRING ? type.Find(lua_tostring(lua, 2)) : nullptr;
  if (!IsValue(member)) {
    lua_rawset(lua, 1);
    return 0;
  }
  const Value value = LuaState::Read(lua, 3, LuaState::Empty::List);
  if (member->readOnly || member->kind == TypeMember::Constant)
    throw ScriptError(fmt::format("{}.{} can only be read", type.Name(), member->name));
  if (!member->Set(static_cast<void*>(nullptr), value))
    throw ScriptError(fmt::format("{}.{} cannot be {}", type.Name(), member->name, value.Text()));
  return 0;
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
    SetClosure(lua, "__newindex", &Bound<&Set>, type);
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
