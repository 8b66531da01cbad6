// A server reply, as passed to scripts.
#pragma once

#include <string>

namespace Tolvane {

struct Response {
  std::string bytes;
  int length = 0;  // of `bytes`
  std::string url, tag;

  // For use by scripts: any data, a loot result, its loot objects and the resulting rewards.
  Value data, lootResult, repeatedField, loots;

  std::string ToString() const { return "request url: " + url; }
  static void Describe(engine::TypeInfo<Response>& type);
};

}  // namespace Tolvane
