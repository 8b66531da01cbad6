// One server reply as the scripts get it.
#pragma once

#include <string>

namespace Tolvane {

struct Response {
  std::string bytes;
  int length = 0;  // of `bytes`
  std::string url, tag;

  // Free for the scripts: anything, a loot result, its loot objects, and the rewards that these make.
  Value data, lootResult, repeatedField, loots;

  std::string ToString() const { return "request url: " + url; }
  static void Describe(engine::TypeInfo<Response>& type);
};

}  // namespace Tolvane
