// Vectors, colours and the like for scripts: Vec3(1, 2, 3).y, and sums and multiples of them.
#include <cstring>

#include "engine/lua/LuaObjects.h"
#include "engine/math/Shapes.h"

namespace engine {
namespace {

// Copies as many bytes as the type takes, so Make<Vec2> reads two floats and Make<Rect> four. The
// type must therefore hold nothing but floats, in the order of its names in kTypes.
template <class T>
Value Make(const float* numbers) {
  T made;
  std::memcpy(static_cast<void*>(&made), numbers, sizeof(T));
  return made;
}

// New finds its type by its index here and gives entries 3 and 4 their own defaults, so Quat and
// Color must keep their places. The names must match the type's floats in number and order, since
// Operand and Find count by them.
const LuaMathsType kTypes[] = {
    {"Vec2", typeid(Vec2), {"x", "y"}, &Make<Vec2>},
    {"Vec3", typeid(Vec3), {"x", "y", "z"}, &Make<Vec3>},
    {"Vec4", typeid(Vec4), {"x", "y", "z", "w"}, &Make<Vec4>},
    {"Quat", typeid(Quat), {"x", "y", "z", "w"}, &Make<Quat>},
    {"Color", typeid(Color), {"r", "g", "b", "a"}, &Make<Color>},
    {"Rect", typeid(Rect), {"x", "y", "width", "height"}, &Make<Rect>},
};

struct Operand {
  const LuaMathsType* type = nullptr;  // null: a plain number
  float numbers[4] = {};

  Operand(lua_State* lua, int index) {
    LuaObject* object = LuaObject::At(lua, index);
    type = object ? object->maths : nullptr;
    // A Vec2 fills two of the four numbers and leaves the others 0. A plain number fills all four,
    // so that Vec3(1, 2, 3) * 2 and 2 * Vec3(1, 2, 3) both give (2, 4, 6).
    if (type)
      std::memcpy(numbers, object->root->Look(), type->fields.size() * sizeof(float));
    else if (lua_isnumber(lua, index))
      std::fill_n(numbers, 4, static_cast<float>(lua_tonumber(lua, index)));
    else
      throw ScriptError("only vectors of one kind, or one and a number, can be counted together");
  }
};

template <class Count>
int Combine(lua_State* lua, bool takesNumbers, Count count) {
  Operand a(lua, 1), b(lua, 2);
  const LuaMathsType* type = a.type ? a.type : b.type;
  // Both kinds must match, unless the operator takes numbers and one side is one: Vec3 * 2 passes,
  // Vec3 + 2 and Vec2 * Vec3 do not.
  if (!type || (a.type != b.type && !(takesNumbers && (!a.type || !b.type))))
    throw ScriptError("only vectors of one kind, or one and a number, can be counted together");
  float result[4];
  // All four are counted whatever the type, and make then copies only those that it needs.
  for (int i = 0; i < 4; ++i) result[i] = count(a.numbers[i], b.numbers[i]);
  PushObject(lua, {std::make_shared<Value>(type->make(result)), {}});
  return 1;
}

int Add(lua_State* lua) {
  return Combine(lua, false, [](float a, float b) { return a + b; });
}
int Subtract(lua_State* lua) {
  return Combine(lua, false, [](float a, float b) { return a - b; });
}
int Multiply(lua_State* lua) {
  return Combine(lua, true, [](float a, float b) { return a * b; });
}

int New(lua_State* lua) {
  const LuaMathsType& type = kTypes[lua_tointeger(lua, lua_upvalueindex(1))];
  float numbers[4] = {};
  if (&type == &kTypes[3] || &type == &kTypes[4]) numbers[3] = 1;  // no rotation, and opaque black
  // Given arguments replace the defaults, so Color(1, 0, 0) stays opaque. One that is passed but
  // is no number counts as 0, even nil.
  for (int i = 0; i < 4 && i < lua_gettop(lua); ++i) numbers[i] = static_cast<float>(lua_tonumber(lua, i + 1));
  PushObject(lua, {std::make_shared<Value>(type.make(numbers)), {}});
  return 1;
}

}  // namespace

const LuaMathsType* LuaMathsType::Of(const Value& value) {
  for (const LuaMathsType& each : kTypes) {
    if (value.Type() == each.type) return &each;
  }
  return nullptr;
}

float* LuaMathsType::Find(Value& value, std::string_view field) const {
  for (size_t i = 0; i < fields.size(); ++i) {
    // Points into the value itself, so that writing through it changes the vector: z of a Vec3 is
    // two floats on.
    if (fields[i] == field) return static_cast<float*>(value.Edit()) + i;
  }
  return nullptr;
}

void OpenLuaMaths(lua_State* lua) {
  constexpr luaL_Reg kOperators[] = {
      {"__add", &Bound<&Add>}, {"__sub", &Bound<&Subtract>}, {"__mul", &Bound<&Multiply>}};
  for (const luaL_Reg& each : kOperators) {
    lua_pushcfunction(lua, each.func);
    lua_setfield(lua, -2, each.name);
  }
  for (const LuaMathsType& each : kTypes) {
    // The index becomes the closure's upvalue, so that one New can serve all the types.
    lua_pushinteger(lua, &each - kTypes);
    lua_pushcclosure(lua, &Bound<&New>, 1);
    lua_setglobal(lua, each.name);
  }
}

}  // namespace engine
