// Whole numbers beyond 2^53, which Lua's own cannot hold. Sums and differences that fit become plain numbers again;
// Int64(5) stays one of these, since Lua only compares like with like.
#include <cmath>

#include "engine/base/Text.h"
#include "engine/lua/LuaState.h"

namespace engine {
namespace {

char metatable, pushedWholes;  // in Lua's registry
// Up to here a double holds each whole number exactly; 2^53 + 1 is the first it would round.
constexpr int64_t kExact = int64_t(1) << 53;

// Equal ones are the same thing to Lua, so that tables can have them for keys.
void PushLarge(lua_State* lua, int64_t number) {
  // The number itself, taken for a pointer, is the key under which its object is found.
  static_assert(sizeof(void*) == sizeof(number));
  void* const key = reinterpret_cast<void*>(number);
  luaL_checkstack(lua, 8, "too many values");
  PushKept(lua, &pushedWholes);
  lua_pushlightuserdata(lua, key);
  lua_rawget(lua, -2);
  // The table is weak, so an object that scripts no longer use may be gone and is made anew.
  if (lua_isnil(lua, -1)) {
    lua_pop(lua, 1);
    *static_cast<int64_t*>(lua_newuserdata(lua, sizeof(number))) = number;
    PushKept(lua, &metatable);
    lua_setmetatable(lua, -2);
    lua_pushlightuserdata(lua, key);
    lua_pushvalue(lua, -2);
    lua_rawset(lua, -4);
  }
  // Takes out the table from under the object.
  lua_remove(lua, -2);
}

int64_t Operand(lua_State* lua, int index) {
  if (auto large = ReadWhole(lua, index)) return *large;
  double number = lua_tonumber(lua, index);
  // A text such as "5" would pass lua_tonumber, so the type is checked as well. NaN differs from
  // its own trunc, and infinity fails the range check.
  if (lua_type(lua, index) != LUA_TNUMBER || number != std::trunc(number) || std::abs(number) >= 0x1p63)
    throw ScriptError("only whole numbers count with such a large one");
  return static_cast<int64_t>(number);
}

template <class Operation>
int Count(lua_State* lua, Operation operation) {
  // Unsigned, since signed overflow is undefined: 2^63 - 1 plus 1 becomes -2^63.
  auto a = static_cast<uint64_t>(Operand(lua, 1)), b = static_cast<uint64_t>(Operand(lua, 2));  // these wrap
  LuaState::PushWhole(lua, static_cast<int64_t>(operation(a, b)));
  return 1;
}

int64_t Divisor(lua_State* lua) {
  int64_t divisor = Operand(lua, 2);
  if (divisor == 0) throw ScriptError("a whole number is divided by zero");
  return divisor;
}

int Add(lua_State* lua) {
  return Count(lua, [](uint64_t a, uint64_t b) { return a + b; });
}
int Subtract(lua_State* lua) {
  return Count(lua, [](uint64_t a, uint64_t b) { return a - b; });
}
int Multiply(lua_State* lua) {
  return Count(lua, [](uint64_t a, uint64_t b) { return a * b; });
}
int Negate(lua_State* lua) {
  LuaState::PushWhole(lua, static_cast<int64_t>(-static_cast<uint64_t>(Operand(lua, 1))));
  return 1;
}
int Divide(lua_State* lua) {  // without a fraction
  int64_t divisor = Divisor(lua);
  // -2^63 / -1 does not fit and would be undefined, so Negate does it and wraps. Other quotients
  // are cut towards zero: -7 / 2 gives -3.
  return divisor == -1 ? Negate(lua) : (LuaState::PushWhole(lua, Operand(lua, 1) / divisor), 1);
}
int Remain(lua_State* lua) {
  int64_t divisor = Divisor(lua);
  // The sign follows the first operand: Int64(-7) % 2 is -1, where Lua's own numbers give 1. The
  // divisor -1 is set apart for the same reason as in Divide.
  LuaState::PushWhole(lua, divisor == -1 ? 0 : Operand(lua, 1) % divisor);
  return 1;
}
int Equal(lua_State* lua) {
  lua_pushboolean(lua, Operand(lua, 1) == Operand(lua, 2));
  return 1;
}
int Less(lua_State* lua) {
  lua_pushboolean(lua, Operand(lua, 1) < Operand(lua, 2));
  return 1;
}
int LessOrEqual(lua_State* lua) {
  lua_pushboolean(lua, Operand(lua, 1) <= Operand(lua, 2));
  return 1;
}

int ToText(lua_State* lua) {
  lua_pushstring(lua, std::to_string(Operand(lua, 1)).c_str());
  return 1;
}
int Join(lua_State* lua) {
  std::string text;
  for (int i : {1, 2}) {
    auto large = ReadWhole(lua, i);
    // ReadWhole has to come first, as lua_isstring is false for a userdata.
    if (!large && !lua_isstring(lua, i)) throw ScriptError("only texts and numbers can be joined");
    text += large ? std::to_string(*large) : lua_tostring(lua, i);
  }
  lua_pushlstring(lua, text.data(), text.size());
  return 1;
}

int NewWhole(lua_State* lua) {  // of a text or a number
  if (lua_type(lua, 1) != LUA_TSTRING) {
    PushLarge(lua, Operand(lua, 1));
    return 1;
  }
  // The text does not pass through a Lua number, which would round 9007199254740993 to
  // 9007199254740992.
  auto number = Text::ToInt64(lua_tostring(lua, 1));
  if (!number) throw ScriptError(std::string(lua_tostring(lua, 1)) + " is no whole number");
  PushLarge(lua, *number);
  return 1;
}

}  // namespace

void LuaState::PushWhole(lua_State* lua, int64_t number) {
  if (number <= kExact && number >= -kExact)
    lua_pushnumber(lua, static_cast<double>(number));
  else
    PushLarge(lua, number);
}

std::optional<int64_t> ReadWhole(lua_State* lua, int index) {
  if (lua_type(lua, index) != LUA_TUSERDATA || !lua_getmetatable(lua, index)) return {};
  PushKept(lua, &metatable);
  // Only the metatable tells these from other userdata. Both tables are popped before `index` is
  // used again, so that a negative one still fits.
  bool isWhole = lua_rawequal(lua, -1, -2);
  lua_pop(lua, 2);
  return isWhole ? std::optional(*static_cast<int64_t*>(lua_touserdata(lua, index))) : std::nullopt;
}

void OpenLuaWholes(lua_State* lua) {
  constexpr luaL_Reg kOperators[] = {
      {"__add", &Bound<&Add>},         {"__sub", &Bound<&Subtract>}, {"__mul", &Bound<&Multiply>},
      {"__div", &Bound<&Divide>},      {"__mod", &Bound<&Remain>},   {"__unm", &Bound<&Negate>},
      {"__eq", &Bound<&Equal>},        {"__lt", &Bound<&Less>},      {"__le", &Bound<&LessOrEqual>},
      {"__tostring", &Bound<&ToText>}, {"__concat", &Bound<&Join>}};
  lua_newtable(lua);
  for (const luaL_Reg& each : kOperators) {
    lua_pushcfunction(lua, each.func);
    lua_setfield(lua, -2, each.name);
  }
  // getmetatable then gives scripts false in place of the table, so they cannot reach the
  // operators through it.
  lua_pushboolean(lua, 0);
  lua_setfield(lua, -2, "__metatable");
  Keep(lua, &metatable);
  KeepWeakTable(lua, &pushedWholes);
  lua_register(lua, "Int64", &Bound<&NewWhole>);
}

}  // namespace engine
