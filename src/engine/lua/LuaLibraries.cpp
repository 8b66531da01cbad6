// The libraries that scripts have. Only source text runs: there is no way to byte code, native libraries, files or the
// operating system.
#include <cmath>

#include "engine/core/Log.h"
#include "engine/lua/LuaState.h"
#include "engine/math/Math.h"
#include "engine/time/Time.h"

extern "C" {
int luaopen_bit(lua_State* lua);
int luaopen_lpeg(lua_State* lua);
}

namespace engine {
namespace {

// --- what the text below builds upon

int Print(lua_State* lua) {
  size_t length = 0;
  const char* text = lua_tolstring(lua, 1, &length);
  Log::Info("{}", std::string_view(text, length));
  return 0;
}

int Load(lua_State* lua) {  // text, name: a function, or nil and a message
  size_t length = 0;
  const char* text = lua_tolstring(lua, 1, &length);
  if (!text) throw ScriptError("only a text can be loaded");
  if (LoadLuaText(lua, {text, length}, lua_isstring(lua, 2) ? lua_tostring(lua, 2) : text)) return 1;
  lua_pushnil(lua);
  lua_insert(lua, -2);
  return 2;
}

int Find(lua_State* lua) {  // the text of a script file, or nil
  if (!lua_isstring(lua, 1)) throw ScriptError("a script file has a text for a name");
  auto text = LuaState::Of(lua).sources.Find(lua_tostring(lua, 1));
  if (text) lua_pushlstring(lua, text->data(), text->size());
  return text ? 1 : 0;
}

int Miss(lua_State* lua) {
  Log::Warning("a script asks for the library {}, which does not exist here", lua_tostring(lua, 1));
  return 0;
}

int Draw(lua_State* lua) {  // from 0 to below 1, or a whole number within the bounds
  Random& random = LuaState::Of(lua).random;
  if (lua_gettop(lua) == 0) {
    lua_pushnumber(lua, random.Int(0, 1 << 30) / static_cast<double>(1 << 30));
    return 1;
  }
  double low = lua_tonumber(lua, 1), high = lua_tonumber(lua, 2);
  if (!(low <= high)) throw ScriptError("the interval is empty");
  lua_pushnumber(lua, low + std::floor((high - low + 1) * random.Int(0, 1 << 30) / (1 << 30)));
  return 1;
}

int Seed(lua_State* lua) {
  LuaState::Of(lua).random.Seed(static_cast<uint32_t>(RoundEven64(lua_tonumber(lua, 1))));
  return 0;
}
int Now(lua_State* lua) {
  lua_pushnumber(lua, static_cast<double>(Time::Utc().Unix()));
  return 1;
}
int SystemClock(lua_State* lua) {
  lua_pushnumber(lua, Time::Real());
  return 1;
}
int Overdue(lua_State* lua) {
  lua_pushboolean(lua, LuaState::Of(lua).IsOverdue());
  return 1;
}

constexpr luaL_Reg kHost[] = {{"print", &Bound<&Print>},      {"load", &Bound<&Load>},
                              {"find", &Bound<&Find>},        {"miss", &Bound<&Miss>},
                              {"draw", &Bound<&Draw>},        {"seed", &Bound<&Seed>},
                              {"now", &Bound<&Now>},          {"clock", &Bound<&SystemClock>},
                              {"json", &Bound<&OpenLuaJson>}, {"overdue", &Bound<&Overdue>}};

constexpr std::string_view kPrelude = R"lua(
local host, lpeg = ...

newproxy, string.dump = nil, nil

function print(...)
  local texts = {...}
  for i = 1, select("#", ...) do texts[i] = tostring(texts[i]) end
  host.print(table.concat(texts, "\t"))
end

-- Lua counts no steps while it handles the error that stops a script: no handler of the script may run then.
local protect = xpcall
function xpcall(run, handler)
  return protect(run, function(message)
    if host.overdue() then return message end
    return handler(message)
  end)
end

-- The library's own count of the results overflows for bounds near the ends of an int.
local unpackAny, farthest = unpack, 2^29
function unpack(list, first, last)
  for _, bound in ipairs{first or 1, last or 1} do
    bound = tonumber(bound) or 1
    if not (bound > -farthest and bound < farthest) then error("too many results to unpack", 2) end
  end
  if type(list) == "userdata" then
    local items = {}
    for i, item in ipairs(list) do items[i] = item end
    list = items
  end
  return unpackAny(list, first, last)
end

-- Matching recurses once for each item of the pattern.
local longestPattern = 2000
for _, name in ipairs{"find", "match", "gmatch", "gfind", "gsub"} do
  local match = string[name]
  string[name] = match and function(text, pattern, ...)
    local isPlain = name == "find" and select(2, ...)
    if type(pattern) == "string" and #pattern > longestPattern and not isPlain then error("the pattern is too long", 2) end
    return match(text, pattern, ...)
  end
end

loadstring = host.load

function load(piece, name)
  local pieces = {}
  for text in piece do
    if text == "" then break end
    pieces[#pieces + 1] = text
  end
  return host.load(table.concat(pieces), name or "=(load)")
end

function loadfile(name)
  local text = host.find(name)
  if not text then return nil, "there is no script " .. name end
  return host.load(text, "@" .. name)
end

function dofile(name)
  local chunk, message = loadfile(name)
  if not chunk then error(message, 2) end
  return chunk()
end

local missing = {pb = true, ["protobuf.c"] = true, sproto = true, ["sproto.core"] = true}
package.loadlib, package.path, package.cpath, package.config = nil, "", "", nil
package.loaders = {package.loaders[1], function(name)
  if missing[name] then host.miss(name) end
  local path = name:gsub("%.lua$", ""):gsub("%.", "/")
  local text = host.find(path)
  if not text then return "\n\tthere is no script " .. path end
  local chunk, message = host.load(text, "@" .. path)
  return chunk or error(message, 0)
end}
package.preload.cjson = host.json
package.preload.lpeg = lpeg

local date, time = os.date, os.time
os = {
  clock = host.clock,
  time = function(parts) return parts and time(parts) or host.now() end,
  date = function(format, at) return date(format or "%c", at or host.now()) end,
}
package.loaded.os = os

function math.random(low, high)
  if not low then return host.draw() end
  if not high then low, high = 1, low end
  return host.draw(low, high)
end
math.randomseed = host.seed
)lua";

}  // namespace

bool LoadLuaText(lua_State* lua, std::string_view text, const char* name) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors mark their files so
  if (!text.starts_with(LUA_SIGNATURE[0])) return luaL_loadbuffer(lua, text.data(), text.size(), name) == 0;
  lua_pushfstring(lua, "%s: only source text runs here", *name == '@' ? name + 1 : name);
  return false;
}

void OpenLuaLibraries(lua_State* lua) {
  constexpr luaL_Reg kLibraries[] = {{"", luaopen_base},         {"package", luaopen_package}, {"table", luaopen_table},
                                     {"string", luaopen_string}, {"math", luaopen_math},       {"os", luaopen_os},
                                     {"bit", luaopen_bit}};
  for (const luaL_Reg& each : kLibraries) {
    lua_pushcfunction(lua, each.func);
    lua_pushstring(lua, each.name);
    lua_call(lua, 1, 0);
  }
  if (!LoadLuaText(lua, kPrelude, "=prelude")) lua_error(lua);
  lua_newtable(lua);
  for (const luaL_Reg& each : kHost) {
    lua_pushcfunction(lua, each.func);
    lua_setfield(lua, -2, each.name);
  }
  lua_pushcfunction(lua, luaopen_lpeg);
  lua_call(lua, 2, 0);
}

}  // namespace engine
