// Opens the bundles that hold script files.
#pragma once

#include <memory>
#include <string>

namespace Lunvale {

class LuaLoader {
 public:
  static std::shared_ptr<LuaLoader> Create();  // it is the current one from now on
  static std::shared_ptr<LuaLoader> Current();

  // "lua/lua_mirel_ui.ab" is known as "lua_mirel_ui". A downloaded copy stands in for the shipped one, also when it
  // cannot be used: it has to be whole, and to be the very file that the list of downloads names.
  void AddBundle(const std::string& bundleName);

  void Serve(engine::Lua& lua) const;  // its scripts are found there

 private:
  engine::OrderedMap<std::string, std::shared_ptr<engine::Bundle>> bundles_;
};

}  // namespace Lunvale
