// What the installation decides: addresses, salts, tokens, edition, developer switches. Never logged.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Later ones win: `options.json` of the shipped folder, `options.json` of the persistent folder, `--set key=value`.
struct Options {
  static std::string Text(std::string_view key, std::string_view fallback = "");
  static double Number(std::string_view key, double fallback = 0);
  static bool Flag(std::string_view key);  // true, a number other than 0, or such a text

  // For the command line and tests: wins over the files, until the services are reset.
  static void Set(std::string_view key, std::string_view value);
};

}  // namespace engine
