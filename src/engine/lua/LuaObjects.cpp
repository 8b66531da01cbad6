/*
 * Carries values between C++ and Lua: Push turns a Value into a Lua value or into a userdata that
 * holds a LuaObject, and Read turns it back. A LuaObject is a shared root and a path of steps;
 * Visit walks the path through Go and hands the place it reaches to a callback, where Get and Set
 * do their work. Get gives out either a copied value or a LuaObject whose path is one step longer.
 * Userdata with an identity are remembered in a registry table, so that one object stays one key.
 * OpenLuaObjects must run before objects are pushed or recognised, since both need its metatable.
 */
#include "engine/lua/LuaObjects.h"

#include <fmt/core.h>

#include <cmath>

namespace engine {
namespace {

// Only their addresses count, as keys; nothing is stored in the chars themselves.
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
    // Each list leaves its table on the stack while its items are pushed, so nested lists need
    // more room at every level.
    luaL_checkstack(lua, 8, "lists too deep");
    lua_createtable(lua, static_cast<int>(list.size()), 0);
    for (size_t i = 0; i < list.size(); ++i) {
      Push(lua, list[i]);
      lua_rawseti(lua, -2, static_cast<int>(i) + 1);
    }
    return;
  }
  // A kind may have a plainer form that scripts take more easily. Comparing the types ends the
  // recursion: a value that is its own plain form goes on to become an object.
  if (const FieldKind* kind = FieldKind::Of(value)) {
    Value plain = kind->Plain(value.Look());
    if (plain.Type() != value.Type()) return Push(lua, plain);
  }
  PushObject(lua, {std::make_shared<Value>(value), {}});
}

// What stands for it among the pushed objects: an object's id, or the address of a record that is shared or stays for
// good. Returns false if only its value identifies it.
static bool PushIdentity(lua_State* lua, Value& root) {
  // Pushes one value when it returns true and nothing when it returns false; PushObject counts on
  // this for its stack positions.
  if (const Ref<Object>* reference = ReferenceIn(root)) return lua_pushinteger(lua, reference->Id()), true;
  if (root.Type() == typeid(RecordPlace)) return lua_pushlightuserdata(lua, root.As<RecordPlace>().address), true;
  const FieldKind* kind = FieldKind::Of(root);
  if (!kind || kind->IsConst() || !kind->Keeper(root.Look())) return false;
  RecordPlace place = kind->Place(root.Look());
  // An object held in another way gets the same key as a Ref to it, its id, so that both find the
  // same entry.
  if (place.type && place.type->IsObject())
    lua_pushinteger(lua, static_cast<Object*>(place.address)->Id());
  else
    lua_pushlightuserdata(lua, place.type ? place.address : kind->Keeper(root.Look()).get());
  return true;
}

// The same object is the same thing to a script, which may use it as a key. A weak reference stands for one that the
// script holds, and never the other way round.
void PushObject(lua_State* lua, LuaObject object) {
  const Ref<Object>* reference = object.path.empty() ? ReferenceIn(*object.root) : nullptr;
  // An id of 0 stands for no object, which a script sees as nil.
  if (reference && reference->Id() == 0) return lua_pushnil(lua);
  luaL_checkstack(lua, 8, "too many values");
  PushKept(lua, &pushedObjects);
  const bool isOne = object.path.empty() && PushIdentity(lua, *object.root);
  if (isOne) {
    lua_pushvalue(lua, -1);
    lua_rawget(lua, -3);
    const LuaObject* known = LuaObject::At(lua, -1);
    // A remembered weak reference must not answer for a shared one, or the script would lose its
    // hold on the object. In that case a new userdata is made below and takes over the entry.
    if (known && (reference || !ReferenceIn(*known->root))) {
      // The stack holds the table, the identity and the known object; this moves the object below
      // the other two, which are then dropped.
      lua_insert(lua, -3);
      return lua_pop(lua, 2);
    }
    lua_pop(lua, 1);
  }
  // Parts do not count as vectors themselves: Get and Set reach their numbers by the path, not
  // through maths.
  if (object.path.empty()) object.maths = LuaMathsType::Of(*object.root);
  // The object is built before it gets its metatable, so that __gc meets only finished ones.
  new (lua_newuserdata(lua, sizeof(LuaObject))) LuaObject(std::move(object));
  PushKept(lua, &metatable);
  lua_setmetatable(lua, -2);
  if (isOne) {
    // From table, identity, object to table, object, identity, object: rawset then takes the upper
    // two, and one object is left above the table.
    lua_pushvalue(lua, -1);
    lua_insert(lua, -3);
    lua_rawset(lua, -4);
  }
  lua_remove(lua, -2);
}

// --- from the scripts

namespace {

// The index must be absolute, since the nil pushed here would shift a relative one. When lua_next
// finds nothing it has already taken the key off, so there is nothing to pop.
bool IsLuaEmpty(lua_State* lua, int index) {
  lua_pushnil(lua);
  if (!lua_next(lua, index)) return true;
  lua_pop(lua, 2);
  return false;
}

}  // namespace

// A list has whole keys from 1 to its length and no others. {10, 20} is one; {10, 20, x = 1} fails
// at x, whose key counts as 0, and a table with a hole fails because it has fewer entries than its
// length. An empty table is none either; Read decides about that.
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

// The count of items starts anew here and is then shared by all the nested tables of one reading.
Value LuaState::Read(lua_State* lua, int index, Empty empty) {
  ItemCount items;
  return Read(lua, index, empty, 0, items);
}

Value LuaState::Read(lua_State* lua, int index, Empty empty, int depth, ItemCount& items) {
  constexpr int kDeepest = 100;  // a table may lie in itself
  items.Add();
  // Reading a table pushes keys and items, which would shift a relative index: with five values on
  // the stack, -1 becomes 5.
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
      items.AddText(length);
      return std::string(text, length);
    }
    case LUA_TUSERDATA: {
      // Whole numbers can come as userdata of their own, so they are tried before objects. Other
      // userdata that is no LuaObject reads as an empty value.
      if (auto whole = ReadWhole(lua, index)) return *whole;
      LuaObject* object = LuaObject::At(lua, index);
      return object ? object->Read() : Value();
    }
    case LUA_TTABLE: {
      bool isEmptyList = empty == Empty::List && IsLuaEmpty(lua, index);
      // Tables that are no lists, and those nested 100 deep, are held as Lua tables instead of
      // copied. This also ends the descent into a table that contains itself.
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

// Leaves the stack as it was, so that a relative index still points to the same value at the end.
// Comparing metatables comes before the cast because userdata from elsewhere has another layout.
LuaObject* LuaObject::At(lua_State* lua, int index) {
  if (lua_type(lua, index) != LUA_TUSERDATA || !lua_getmetatable(lua, index)) return nullptr;
  PushKept(lua, &metatable);
  bool isObject = lua_rawequal(lua, -1, -2);
  lua_pop(lua, 2);
  return isObject ? static_cast<LuaObject*>(lua_touserdata(lua, index)) : nullptr;
}

// The part shares the root, and so keeps it alive, but has its own copy of the path.
LuaObject LuaObject::Part(LuaStep step) const {
  LuaObject part{root, path};
  part.path.push_back(std::move(step));
  return part;
}

// --- the way to a part

LuaPlace::LuaPlace(Value& root)
    : kind(FieldKind::Of(root)), record(fields::PlaceIn(root)), isConst(root.Type() == typeid(RecordPlace)) {
  if (!kind) return;
  field = root.Edit();
  isConst |= kind->IsConst();
}

// What lies inside something constant is constant too, whatever its own kind says.
LuaPlace::LuaPlace(const FieldKind& kind, void* field, bool isConst)
    : kind(&kind), field(field), record(kind.Place(field)), isConst(isConst || kind.IsConst()) {}

const TypeMember* LuaPlace::Find(const Value& key) const {
  return record.type && key.Is<std::string>() ? record.type->Find(key.Get<std::string>()) : nullptr;
}

std::string LuaPlace::Name() const { return record.type ? record.type->Name() : HasItems() ? "a list or map" : "it"; }

std::string LuaPlace::NameOf(const Value& member) const {
  return Find(member) ? fmt::format("{}.{}", Name(), member.Text()) : "item " + member.Text();
}

// Takes one step and calls itself for the next from inside the visitor, so work runs while all the
// visits on the way are still open. For the path Goods, item 5, it visits the member, then the
// item, then calls work. Returns false as soon as a step finds nothing.
static bool Go(const LuaPlace& at, const LuaStep* step, const LuaStep* end, bool change, LuaObject::Work work) {
  if (step == end) return work(at), true;
  const TypeMember* member = step->member;
  const bool isConst = at.isConst || (member && member->readOnly);
  const auto goOn = [&](const FieldKind& kind, void* field) {
    return Go(LuaPlace(kind, field, isConst), step + 1, end, change, work);
  };
  if (!member) return at.HasItems() && at.kind->Visit(at.field, step->key, goOn);
  // Below something read-only the visit is no change, even if the caller asked for one.
  if (!member->IsLookUp()) return member->Visit(at.record.address, change && !isConst, goOn);
  void* found = member->LookUp(at.record.address, step->key.Get<Value::List>());
  return found && goOn(*member->type, found);
}

void LuaObject::Visit(bool change, Work work) const {
  if (!*root || !Go(LuaPlace(*root), path.data(), path.data() + path.size(), change, work))
    throw ScriptError("the object has been destroyed");
}

Value LuaObject::Read() const {
  Value value;
  if (path.empty()) return *root;
  Visit(false, [&](const LuaPlace& place) { value = place.kind->Get(place.field); });
  return value;
}

// Walks the path with work that does nothing, and so learns whether the place is there without the
// exception that Visit would throw.
bool LuaObject::IsGone() const {
  return !*root || (!path.empty() && !Go(LuaPlace(*root), path.data(), path.data() + path.size(), false, [](auto&) {}));
}

// A part must lie in the field itself, so that a later change reaches it: items, or a record at
// the field's own address. What is computed has no lasting place, so its value is copied at once.
void LuaFinding::Take(const FieldKind& kind, void* field, bool isComputed) {
  isPart_ = !isComputed && (kind.HasItems() || kind.Place(field).address == field);
  if (!isPart_) value_ = kind.Get(field);
}

void LuaFinding::Push(lua_State* lua, const LuaObject& holder, LuaStep step) const {
  if (isPart_)
    PushObject(lua, holder.Part(std::move(step)));
  else
    LuaState::Push(lua, value_);
}

// --- what scripts do with them

namespace {

LuaObject& Self(lua_State* lua) {
  if (LuaObject* self = LuaObject::At(lua, 1)) return *self;
  throw ScriptError("this is no object");
}

float* NumberOf(LuaObject& self, const Value& key) {
  return key.Is<std::string>() ? self.maths->Find(*self.root, key.Get<std::string>()) : nullptr;
}

[[noreturn]] void ThrowMissing(const LuaPlace& place, const Value& key) {
  throw ScriptError(fmt::format("{} has no member {}", place.Name(), key.Text()));
}

// Vectors answer with their numbers, records with fields, and lists or maps with items. Methods
// and values of the class are only noted during the visit and looked up afterwards.
int Get(lua_State* lua) {
  LuaObject& self = Self(lua);
  const Value key = LuaState::Read(lua, 2);
  if (self.maths) {
    float* number = NumberOf(self, key);
    // An unknown name returns no result, which the script sees as nil.
    return number ? lua_pushnumber(lua, *number), 1 : 0;
  }

  const Type* holder = nullptr;  // of a method or a value of the class
  const TypeMember* member = nullptr;
  LuaFinding finding;
  const auto take = [&](const FieldKind& kind, void* field) {
    finding.Take(kind, field, member && member->isComputed);
    return true;
  };
  self.Visit(false, [&](const LuaPlace& place) {
    member = place.Find(key);
    if (member && !member->IsField())
      holder = place.record.type;
    else if (member)
      member->Visit(place.record.address, false, take);
    else if (place.HasItems())
      place.kind->Visit(place.field, key, take);
    else
      ThrowMissing(place, key);
  });
  // For an item that was not found, take never ran, so the finding is still empty and no part is
  // made of it.
  if (!holder) return finding.Push(lua, self, {member, member ? Value() : key}), 1;
  PushClass(lua, *holder);
  lua_pushvalue(lua, 2);
  lua_gettable(lua, -2);
  return 1;
}

int Set(lua_State* lua) {
  LuaObject& self = Self(lua);
  // With Empty::List, an assigned {} arrives as an empty list and not as a Lua table.
  const Value key = LuaState::Read(lua, 2), value = LuaState::Read(lua, 3, LuaState::Empty::List);
  if (self.maths) {
    float* number = NumberOf(self, key);
    if (!number || !value.Is<double>())
      throw ScriptError(fmt::format("{} has no such number {}", self.maths->name, key.Text()));
    *number = static_cast<float>(value.As<double>());
    return 0;
  }
  self.Visit(true, [&](const LuaPlace& place) {
    const TypeMember* member = place.Find(key);
    if (!member && !place.HasItems()) ThrowMissing(place, key);
    // Checked after the missing member and before the value, so that the error names the first
    // thing that stands in the way.
    if (place.isConst || (member && member->readOnly)) throw ScriptError(place.NameOf(key) + " can only be read");
    if (!(member ? member->Set(place.record.address, value) : place.kind->Put(place.field, key, value)))
      throw ScriptError(fmt::format("{} cannot be {}", place.NameOf(key), value.Text()));
  });
  return 0;
}

int Call(lua_State* lua) {
  // A copy of the value is called, so that the call does not depend on the userdata while it runs.
  Value called = *Self(lua).root;
  if (!called.Is<Delegate<void()>>()) throw ScriptError(called.Text() + " cannot be called");
  called.Get<Delegate<void()>>()();
  return 0;
}

// Parts get a new userdata each time they are read, so two of them are equal when the same path
// leads from the same root.
int Equal(lua_State* lua) {
  const LuaObject *a = LuaObject::At(lua, 1), *b = LuaObject::At(lua, 2);
  const auto isSame = [](Value& a, Value& b) {  // one may be held by a weak reference, the other by a shared one
    RecordPlace place = fields::PlaceIn(a);
    return a == b || (place.type && place.type->IsObject() && place == fields::PlaceIn(b));
  };
  lua_pushboolean(lua, a && b && a->path == b->path && (a->root == b->root || isSame(*a->root, *b->root)));
  return 1;
}

int ToText(lua_State* lua) {
  const LuaObject& self = Self(lua);
  std::string text = self.root->Text();
  if (!self.path.empty()) self.Visit(false, [&](const LuaPlace& place) { text = place.Name(); });
  lua_pushlstring(lua, text.data(), text.size());
  return 1;
}

// Only runs the destructor, since the memory belongs to Lua.
int Free(lua_State* lua) {
  if (LuaObject* self = LuaObject::At(lua, 1)) self->~LuaObject();
  return 0;
}

// True for nothing, nil and an object or part that is gone; false for any other value, even false.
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
  // Both add their functions to the metatable, so it must still be on top of the stack here.
  OpenLuaItems(lua);
  OpenLuaMaths(lua);
  lua_pushboolean(lua, 0);
  lua_setfield(lua, -2, "__metatable");  // scripts see no more of it
  Keep(lua, &metatable);

  // Strong entries would keep every remembered object from being collected.
  KeepWeakTable(lua, &pushedObjects);
  lua_register(lua, "IsNil", &Bound<&IsNil>);
}

}  // namespace engine
