// Runs the scripts that come with the content.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Value.h"

namespace engine {

class Bundle;
class LuaState;
struct LuaReference;

// Functions and tables held from here test false once their state has closed, and then do nothing.
class LuaFunction {
 public:
  LuaFunction() = default;
  explicit operator bool() const;
  bool operator==(const LuaFunction&) const = default;

  std::optional<std::vector<Value>> Call(const std::vector<Value>& args = {}) const;  // nullopt: failed, or empty

 private:
  friend class LuaState;
  explicit LuaFunction(std::shared_ptr<LuaReference> reference) : reference_(std::move(reference)) {}
  std::shared_ptr<LuaReference> reference_;
};

class LuaTable {
 public:
  LuaTable() = default;
  explicit operator bool() const;
  bool operator==(const LuaTable&) const = default;

  Value Get(const Value& key) const;
  void Set(const Value& key, const Value& value) const;
  LuaFunction Function(const Value& key) const;  // empty if there is none
  std::optional<std::vector<Value>> Call(const Value& key, const std::vector<Value>& args = {}) const;

 private:
  friend class LuaState;
  explicit LuaTable(std::shared_ptr<LuaReference> reference) : reference_(std::move(reference)) {}
  std::shared_ptr<LuaReference> reference_;
};

// Scripts see all that types describe, under the full names as nested tables. Numbers come back as doubles, whole ones
// beyond 2^53 as int64, filled lists as Value::List, other tables as LuaTable, functions as LuaFunction. An error is
// logged with the script's stack.
class Lua {
 public:
  Lua();
  ~Lua();

  // Where script files are: "a/b/c" is c in the source with the key "lua_a_b", else b/c in "lua_a", and so on, else in
  // the folders. Letter case does not count.
  void AddSource(std::string key, std::shared_ptr<Bundle> bundle);
  void AddFolder(std::string path);

  // These return what the chunk returns.
  std::vector<Value> DoFile(std::string_view file);
  std::vector<Value> DoText(std::string_view text, std::string_view chunkName);

  std::optional<std::vector<Value>> Call(std::string_view dottedName,
                                         const std::vector<Value>& args = {});  // nullopt if missing or failed
  LuaFunction Function(std::string_view dottedName);                            // empty: missing
  void Collect();  // frees what no script and no handle holds any more

 private:
  std::unique_ptr<LuaState> state_;
};

}  // namespace engine
