// The text that models and moves are written in: statements of words, with $values and other files put in.
#pragma once

#include <fmt/core.h>

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Words = std::span<const std::string>;
using ScriptValues = std::map<std::string, std::string, std::less<>>;

// A file cut into statements. A statement ends with its line or at ";", "//" starts a comment, and double quotes make
// one word of several.
struct ModelScript {
  struct Statement {
    int line;
    std::vector<std::string> words;  // never empty
  };

  ModelScript(std::string file, std::string_view text);

  std::string file;  // for error messages
  std::vector<Statement> statements;
};

// Returns the script that `use NAME` means, or null.
using ScriptFinder = std::function<std::shared_ptr<const ModelScript>(const std::string& name)>;

// Looks below `folder` of the open bundles and the built-in resources.
ScriptFinder ScriptsInContent(std::string folder);

// Hands the statements of a script to a visitor, with `with` obeyed and every $value filled in. An exception from the
// visitor leaves with the line in front of its message, and with the file and line of each `use` that led there.
class ScriptReader {
 public:
  using Visitor = std::function<void(const std::string& command, Words words)>;

  ScriptReader(ScriptFinder find, Visitor visit) : find_(std::move(find)), visit_(std::move(visit)) {}

  void Read(const ModelScript& script, ScriptValues values = {});
  // For the visitor: reads another script with the present values, overridden by `given`. "none" and "hair/none" read
  // nothing.
  void Use(const std::string& name, ScriptValues given);

 private:
  void ReadStatement(const ModelScript::Statement& statement, ScriptValues& values);

  struct OpenScript {
    const ModelScript* script;
    const ScriptValues* values;
  };
  ScriptFinder find_;
  Visitor visit_;
  std::vector<OpenScript> open_;  // the outermost first
  int statementsRead_ = 0;
};

// Reads words of the form key=value; any other word is refused.
ScriptValues ReadValues(Words words);

// Returns no value for any other word. Six digits in a row are a colour, not a number.
std::optional<float> ReadNumber(std::string_view word);

// Reports a mistake in a script; the reader adds the place.
template <class... Arguments>
[[noreturn]] void Refuse(fmt::format_string<Arguments...> format, Arguments&&... arguments) {
  throw std::runtime_error(fmt::format(format, std::forward<Arguments>(arguments)...));
}

}  // namespace engine
