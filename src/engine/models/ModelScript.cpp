/*
 * Cuts script text into statements of words and later plays them to a visitor with their $values
 * filled in. The cutting is done once, in the constructor; the filling is done at each reading, so
 * one script can be read again with other values. Read and Use call each other through the
 * visitor, and open_ is the stack of scripts under way: it gives the values to pass on, finds
 * circles and bounds the depth. A mistake is thrown as text and gains its place on the way out
 * through Read.
 */
#include "engine/models/ModelScript.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/content/Library.h"

namespace engine {
namespace {

// Bounds that no sensible script comes near. They keep a damaged one from taking all time or memory.
constexpr size_t kMaxDepth = 16;
constexpr int kMaxStatements = 100'000;
constexpr size_t kMaxWordLength = 200;
constexpr float kMaxNumber = 1000;

constexpr std::string_view kBlanks = " \t\r", kLetters = "abcdefghijklmnopqrstuvwxyz", kDigits = "0123456789";
constexpr size_t kColorDigits = 6;

// Takes the first word off `text`. An open quote runs to the end.
std::string TakeWord(std::string_view& text) {
  bool quoted = text.starts_with('"');
  if (quoted) text.remove_prefix(1);
  std::string_view word = text.substr(0, text.find_first_of(quoted ? "\"" : kBlanks));
  // The one character more is the closing quote or the blank; a word that runs to the end has
  // none, hence the min.
  text.remove_prefix(std::min(word.size() + 1, text.size()));
  return std::string(word);
}

std::vector<std::string> SplitWords(std::string_view text) {
  std::vector<std::string> words;
  for (size_t start; (start = text.find_first_not_of(kBlanks)) != text.npos;) {
    text.remove_prefix(start);
    words.push_back(TakeWord(text));
  }
  return words;
}

std::string FillIn(std::string_view word, const ScriptValues& values) {
  std::string filled;
  for (size_t dollar; (dollar = word.find('$')) != word.npos;) {
    // A name is lower-case letters alone, so "$size2" is the value of "size" followed by 2.
    size_t end = std::min(word.find_first_not_of(kLetters, dollar + 1), word.size());
    std::string_view name = word.substr(dollar + 1, end - dollar - 1);
    auto value = values.find(name);
    if (value == values.end()) Refuse("${} has no value", name);
    // The value is not searched again: a '$' in it stays as it is.
    filled.append(word.substr(0, dollar)).append(value->second);
    word.remove_prefix(end);
  }
  filled.append(word);
  // Without a limit, a chain such as `with b=$a$a` and `with c=$b$b` would double the length at
  // each step.
  if (filled.size() > kMaxWordLength) Refuse("a word is longer than {} characters", kMaxWordLength);
  return filled;
}

}  // namespace

ModelScript::ModelScript(std::string name, std::string_view text) : file(std::move(name)) {
  int number = 0;
  for (const std::string& line : Text::Split(text, "\n")) {
    ++number;
    for (const std::string& part : Text::Split(line.substr(0, line.find("//")), ";")) {
      if (auto words = SplitWords(part); !words.empty()) statements.push_back({number, std::move(words)});
    }
  }
}

ScriptFinder ScriptsInContent(std::string folder) {
  return [folder = std::move(folder)](const std::string& name) -> std::shared_ptr<const ModelScript> {
    Library& library = Library::Instance();
    StoredAsset* asset = library.FindContent(folder + name, TypeName<ModelScript>());
    if (!asset) return nullptr;
    if (asset->loading) Refuse("\"{}\" uses itself", name);
    return library.Load(*asset, TypeName<ModelScript>()).As<ModelScript>();
  };
}

void ScriptReader::Read(const ModelScript& script, ScriptValues values) {
  // Points to this call's own copy of the values, which `with` adds to, so Use sees the additions.
  // The entry must be gone before the call returns.
  open_.push_back({&script, &values});
  for (const ModelScript::Statement& statement : script.statements) {
    try {
      ReadStatement(statement, values);
    } catch (const std::runtime_error& error) {
      std::string file = open_.size() > 1 ? script.file + ": " : "";  // the caller knows the outermost one
      open_.pop_back();
      Refuse("{}line {}: {}", file, statement.line, error.what());
    }
  }
  open_.pop_back();
}

void ScriptReader::ReadStatement(const ModelScript::Statement& statement, ScriptValues& values) {
  // Counts the statements of used scripts too and is not reset, as short files that use others
  // several times can multiply.
  if (++statementsRead_ > kMaxStatements) Refuse("more than {} statements", kMaxStatements);
  std::vector<std::string> words;
  for (const std::string& word : statement.words) words.push_back(FillIn(word, values));
  Words rest = Words(words).subspan(1);
  if (words[0] == "with") {
    // merge skips keys that exist: once size=2 was given, `with size=1` changes nothing.
    values.merge(ReadValues(rest));  // what was given stays
  } else {
    visit_(words[0], rest);
  }
}

void ScriptReader::Use(const std::string& name, ScriptValues given) {
  if (name == "none" || name.ends_with("/none")) return;
  std::shared_ptr<const ModelScript> script = find_(name);
  if (!script) Refuse("there is no \"{}\" to use", name);
  bool isOpen = std::ranges::any_of(open_, [&](const OpenScript& each) { return each.script->file == script->file; });
  if (isOpen) Refuse("\"{}\" uses itself", name);
  if (open_.size() >= kMaxDepth) Refuse("more than {} files use each other", kMaxDepth);
  // insert keeps what `given` has, so the present values fill in just the missing ones.
  given.insert(open_.back().values->begin(), open_.back().values->end());
  Read(*script, std::move(given));
}

ScriptValues ReadValues(Words words) {
  ScriptValues values;
  for (const std::string& word : words) {
    size_t equals = word.find('=');
    if (equals == word.npos) Refuse("\"{}\" is not of the form key=value", word);
    values[word.substr(0, equals)] = word.substr(equals + 1);
  }
  return values;
}

std::optional<float> ReadNumber(std::string_view word) {
  // Has to come first, or the colour 001000 would pass as the number 1000.
  if (word.size() == kColorDigits && word.find_first_not_of(kDigits) == word.npos) return std::nullopt;
  float number = 0;
  const char* end = word.data() + word.size();
  auto read = std::from_chars(word.data(), end, number, std::chars_format::fixed);
  if (word.empty() || read.ptr != end) return std::nullopt;
  // Written with a negation so that NaN, which from_chars accepts, is refused too.
  if (read.ec != std::errc() || !(std::abs(number) <= kMaxNumber)) Refuse("{} is beyond {}", word, kMaxNumber);
  return number;
}

}  // namespace engine
