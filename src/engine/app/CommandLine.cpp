#include "engine/app/CommandLine.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Text.h"

namespace engine {
namespace {

using Arguments = const std::string*;  // as many as the flag takes

bool ReadSize(CommandLine& line, const std::string& text) {
  auto sides = Text::Split(text, "x");
  auto width = Text::ToInt(sides[0]), height = Text::ToInt(sides.back());
  if (sides.size() != 2 || !width || !height || *width < 1 || *height < 1 || *width > 16384 || *height > 16384)
    return false;
  line.width = *width;
  line.height = *height;
  return true;
}

bool ReadOption(CommandLine& line, const std::string& text) {
  size_t equals = text.find('=');
  if (equals == text.npos || equals == 0) return false;
  line.options.emplace_back(text.substr(0, equals), text.substr(equals + 1));
  return true;
}

bool ReadFrames(CommandLine& line, const std::string& text) {
  line.frames = Text::ToInt(text).value_or(0);
  return line.frames > 0;
}

bool ReadSeed(CommandLine& line, const std::string& text) {
  auto seed = Text::ToInt64(text);
  if (!seed || *seed < 0 || *seed > UINT32_MAX) return false;
  line.seed = static_cast<uint32_t>(*seed);
  return true;
}

struct Flag {
  std::string name, takes, meaning;
  bool (*read)(CommandLine& line, Arguments given);  // false: the arguments make no sense

  size_t Count() const { return takes.empty() ? 0 : Text::Split(takes, " ").size(); }
};

const Flag kFlags[] = {
    {"--headless", "", "without window, sound and graphics",
     [](CommandLine& line, Arguments) { return line.headless = true; }},
    {"--offscreen", "", "draws, but without a window",
     [](CommandLine& line, Arguments) { return line.offscreen = true; }},
    {"--fast", "", "does not wait for the clock", [](CommandLine& line, Arguments) { return line.fast = true; }},
    {"--frames", "<count>", "ends after so many steps",
     [](CommandLine& line, Arguments given) { return ReadFrames(line, given[0]); }},
    {"--size", "<width>x<height>", "of the window or picture",
     [](CommandLine& line, Arguments given) { return ReadSize(line, given[0]); }},
    {"--scene", "<name>", "begins there",
     [](CommandLine& line, Arguments given) { return line.scene = given[0], true; }},
    {"--seed", "<number>", "for the same chances each time",
     [](CommandLine& line, Arguments given) { return ReadSeed(line, given[0]); }},
    {"--data", "<folder>", "the installation: its content lies in <folder>!assets",
     [](CommandLine& line, Arguments given) { return line.data = given[0], true; }},
    {"--persistent", "<folder>", "what the program keeps",
     [](CommandLine& line, Arguments given) { return line.persistent = given[0], true; }},
    {"--set", "<key>=<value>", "an option of the installation",
     [](CommandLine& line, Arguments given) { return ReadOption(line, given[0]); }},
    {"--developer", "", "opens the game's log, and keys and panels that are not for players",
     [](CommandLine& line, Arguments) { return line.developer = true; }},
    {"--shots", "<folder>", "saves a picture of each second",
     [](CommandLine& line, Arguments given) { return line.shots = given[0], true; }},
    {"--pack", "<content> <target>", "packs content and ends",
     [](CommandLine& line, Arguments given) { return line.content = given[0], line.target = given[1], true; }},
    {"--index", "<version>", "packs a list of the bundles too, for updates",
     [](CommandLine& line, Arguments given) { return line.version = given[0], true; }},
    {"--types", "<file>", "lists there what content can name and ends; an equal file stays untouched",
     [](CommandLine& line, Arguments given) { return line.types = given[0], true; }},
    {"--help", "", "shows this", [](CommandLine& line, Arguments) { return line.help = true; }},
};

}  // namespace

std::optional<CommandLine> CommandLine::Parse(const std::vector<std::string>& arguments, std::string& reason) {
  CommandLine line;
  for (size_t i = 0; i < arguments.size(); ++i) {
    auto flag = std::ranges::find(kFlags, arguments[i], &Flag::name);
    if (flag == std::end(kFlags)) {
      reason = "unknown flag " + arguments[i];
      return std::nullopt;
    }
    if (i + flag->Count() >= arguments.size() || !flag->read(line, arguments.data() + i + 1)) {
      reason = flag->name + " takes " + flag->takes;
      return std::nullopt;
    }
    i += flag->Count();
  }
  if (line.headless && line.offscreen) {
    reason = "--headless and --offscreen exclude each other";
    return std::nullopt;
  }
  return line;
}

std::string CommandLine::Help() {
  std::string help;
  for (const Flag& flag : kFlags) help += fmt::format("  {:<32} {}\n", flag.name + " " + flag.takes, flag.meaning);
  return help;
}

}  // namespace engine
