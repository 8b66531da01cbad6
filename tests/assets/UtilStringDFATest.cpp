#include "assets/UtilStringDFA.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

constexpr const char *kEnglish = "62", *kKorean = "80";

TEST(UtilStringDFATest, FindsAndMasksWords) {
  const struct {
    const char *channel, *words, *text, *masked;
  } cases[] = {
      {kEnglish, "", "ab", "ab"},
      {kEnglish, "ab", "", ""},
      {kEnglish, "ab", "xabab", "x****"},
      {kEnglish, "ab", "a b c", "*** c"},
      {kKorean, "ab", "a b c", "a b c"},
      {kKorean, "ab ", "ab ab", "***ab"},
      {kEnglish, "ab ", "ab ab", "ab ab"},
      {kKorean, "ab", "a\r\nb", "****"},
      {kEnglish, "ab", "\n \r\n", "\n \r\n"},
      {kEnglish, "ab", " ab", " **"},
      {kEnglish, "ab\r\nabc\r\n\r\nz", "abc z", "**c *"},  // the shorter word wins
      {kEnglish, "abc\nbd", "abd", "a**"},                 // goes on behind where it had begun
      {kEnglish, "abc\nb", "ab", "a*"},                    // also when the text ends
      {kEnglish, "aab", "aaab", "a***"},
      {kEnglish, "ab", "AB", "AB"},
      {kEnglish, "胡话", "真是胡话！", "真是**！"},
      {kEnglish, "😀", "a😀", "a**"},  // two characters in UTF-16
      {kEnglish, "\xEF\xBB\xBF", "ab", "ab"},
  };
  for (const auto& each : cases) {
    engine::World world;
    engine::Options::Set("channelId", each.channel);
    UtilStringDFA::AddFuck(each.words);
    EXPECT_EQ(UtilStringDFA::RepaceFuck(each.text, "*"), each.masked) << each.words << " in " << each.text;
    EXPECT_EQ(UtilStringDFA::IsHasFuck(each.text), each.text != std::string(each.masked)) << each.text;
  }
}

TEST(UtilStringDFATest, ReadsTheListOfItsLanguageOnce) {
  engine::World world;
  UtilLog::SetOutFile(false);  // what players' consoles show
  engine::TestLog log;
  UtilStringDFA::Init();
  UtilStringDFA::Init();
  EXPECT_FALSE(UtilStringDFA::IsHasFuck("what a drivel"));
  world.Steps(2);
  EXPECT_TRUE(UtilStringDFA::IsHasFuck("what a drivel"));
  EXPECT_EQ(engine::FindAll<UtilStringDFA>().size(), 1u);
  EXPECT_EQ(log.Count(), 0) << log.All();
}

TEST(UtilStringDFATest, EachEditionHasItsList) {
  for (const char* channel : {"22", "60", kEnglish, "70", kKorean}) {
    engine::World world;
    engine::Options::Set("channelId", channel);
    engine::TestLog log;
    UtilStringDFA::Init();
    world.Steps(2);
    EXPECT_EQ(log.Count("init Shielding file"), 1) << log.All();
  }
}

TEST(UtilStringDFATest, WithoutAListAllWordsPass) {
  engine::World world({.data = "/none"});
  engine::TestLog log;
  UtilStringDFA::Init();
  world.Steps(3);
  EXPECT_FALSE(UtilStringDFA::IsHasFuck("what a drivel"));
  EXPECT_EQ(log.Count("Error : Unfind Shielding file >> Config/UI/Shielding-"), 1) << log.All();
}

}  // namespace
}  // namespace Tolvane
