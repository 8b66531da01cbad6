// Every text that the game or its content names by a key.
#include <gmock/gmock.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>

#include "config/ManagerCsv.h"
#include "config/TypeCsvDictionaryStatic.h"
#include "core/GlobalErrorCode.h"
#include "engine/files/Files.h"
#include "support/SampleSession.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

using engine::Files;
using Json = nlohmann::json;
using testing::IsEmpty;

// The literals in calls such as GetNameStatic(isWon ? "Victory" : "Defeat"); not the beginnings of composed keys. The
// build links the sources beside the test programs.
std::set<std::string> KeysInSources() {
  const std::regex literals(R"re(([^()"]*"[^"]*")+(?! \+))re"), literal(R"re("([^"]*)")re");
  const std::string folder = std::filesystem::path(Files::DataPath()).parent_path() / "src";
  std::set<std::string> keys;
  for (const std::string& file : Files::List(folder, ".cpp", true)) {
    const std::string text = Files::Read(folder + "/" + file).value_or("");
    for (std::string call : {"GetNameStatic(", "StaticText(", "Translated(", "GetItem(", "AddDictionaryStatic(",
                             " Warn(", "TipByTag(", "ShowState("}) {
      for (size_t at = text.find(call); at != text.npos; at = text.find(call, at + 1)) {
        std::smatch found;
        const auto arguments = text.begin() + static_cast<ptrdiff_t>(at + call.size());
        if (!std::regex_search(arguments, text.end(), found, literals, std::regex_constants::match_continuous))
          continue;
        for (std::sregex_iterator key(found[0].first, found[0].second, literal), end; key != end; ++key)
          keys.insert((*key)[1]);
      }
    }
  }
  return keys;
}

TEST(TextKeysTest, EveryKeyInTheSourcesHasItsText) {
  SampleSession session;
  std::set<std::string> keys = KeysInSources();
  EXPECT_GT(keys.size(), 50);
#define ERROR_CODE(name, key) keys.insert(key);
#include "core/GlobalErrorCodes.inc"
#undef ERROR_CODE
  std::erase_if(keys, [](const std::string& key) { return ManagerCsv::GetInstance().GetDictionaryStatic(key); });
  EXPECT_THAT(keys, IsEmpty()) << "they belong into content/tables/DictionaryStatic/<Feature>.csv";
}

// A refusal without one ends the session.
TEST(TextKeysTest, EveryRefusalOfTheServerHasItsText) {
  const std::set<std::string> sessionEnds = {"A0", "A1", "A2", "A3", "A4", "A5", "A6", "A7", "A8", "B1", "F10"};
  const std::set<std::string> successes = {"Buy Success", "Create Order Success"};
  SampleSession session;
  std::vector<std::string> missing;
  for (const std::string code : {
#define RESULT_CODE(name, code) code,
#include "net/NetIOErrorCodes.inc"
#undef RESULT_CODE
       }) {
    const bool needsNone = sessionEnds.contains(code) || successes.contains(code);
    if (!needsNone && !ManagerCsv::GetInstance().GetDictionaryStatic(code)) missing.push_back(code);
  }
  EXPECT_THAT(missing, IsEmpty()) << "they belong into content/tables/DictionaryStatic/Server.csv";
}

// Words that stand in a template itself, which are the same in all languages.
void CollectWords(const Json& part, std::set<std::string>& words) {
  const std::regex markup(R"(\[[0-9A-Fa-f]{6,8}\]|\[-\])"), word(R"([A-Za-z]{3}|[^\x01-\x7F]{3})");
  for (const auto& [key, value] : part.items()) {
    if (value.is_structured()) CollectWords(value, words);
    const std::string field = key.substr(key.rfind('/') + 1);
    const bool isReference = part.is_object() && part.contains("type");  // to a label
    if (!value.is_string() || isReference || (field != "text" && field != "defaultText")) continue;
    const std::string text = std::regex_replace(value.get<std::string>(), markup, "");
    if (std::regex_search(text, word)) words.insert(text);
  }
}

TEST(TextKeysTest, TheTextsOfTemplatesFollowTheLanguage) {
  const std::string content = std::filesystem::path(Files::DataPath()).parent_path() / "content";
  const auto isForDevelopers = [](const std::string& file) { return file.find("Debug") != file.npos; };
  const auto isRoman = [](const std::string& text) { return text.find_first_not_of("IVX") == text.npos; };
  for (const std::string folder : {"resources/ui/kit", "assetbundle/assets/resources/UI", "assetbundle/scene"}) {
    std::vector<std::string> files = Files::List(content + "/" + folder, ".json", true);
    std::erase_if(files, isForDevelopers);
    EXPECT_GT(files.size(), 5) << folder;
    for (const std::string& file : files) {
      std::set<std::string> words;
      CollectWords(Json::parse(Files::Read(fmt::format("{}/{}/{}", content, folder, file)).value()), words);
      for (const char* name : {"Google", "Facebook", "Twitter", "Game Center", "gold 5000"}) words.erase(name);
      std::erase_if(words, isRoman);
      EXPECT_THAT(words, IsEmpty()) << file << ": name them by \"keyStatic\"";
    }
  }
}

TEST(TextKeysTest, ThePackerRefusesAKeyWithoutText) {
  engine::TestContent content;
  content.Write("assetbundle/Config/ClientExel/DictionaryStatic.csv",
                "tag,content_chinese\nstring,string\nDictionaryStatic\nMail,邮件");
  const auto label = [](const char* name, const char* key) {
    return fmt::format(
        R"({{"name": "{}", "components": [{{"type": "Label"}}, {{"type": "UILabelLanguage", "keyStatic": "{}"}}]}})",
        name, key);
  };
  content.Write("resources/dock.template.json",
                fmt::format(R"({{"name": "dock", "children": [{}, {}, {}]}})", label("post", "Mail"),
                            label("letters", "邮件"), label("bag", "Bag")));
  EXPECT_EQ(content.Pack(),
            "resources/dock.template.json: dock/bag: Tolvane.UILabelLanguage.keyStatic: DictionaryStatic has no text "
            "for Bag\n");
}

}  // namespace
}  // namespace Tolvane
