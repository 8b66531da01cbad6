// What the program was asked to do.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct CommandLine {
  // Returns nullopt and sets `reason` if a flag is unknown or incomplete.
  static std::optional<CommandLine> Parse(const std::vector<std::string>& arguments, std::string& reason);
  static std::string Help();  // the known flags, one a line

  bool help = false;
  bool headless = false;   // no window, sound device or graphics
  bool offscreen = false;  // draws without a window
  bool fast = false;       // does not wait for the clock
  bool developer = false;
  int frames = 0;  // ends after this many steps; 0: no limit
  int width = 0, height = 0;
  std::optional<uint32_t> seed;
  std::string data, persistent, scene, shots;
  std::vector<std::pair<std::string, std::string>> options;
  std::string content, target, version;  // to pack instead of playing
  std::string types;                     // the file for their listing, instead of playing
};

}  // namespace engine
