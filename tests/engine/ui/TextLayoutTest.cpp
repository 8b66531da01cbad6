#include "engine/ui/TextLayout.h"

#include "engine/app/World.h"
#include "engine/ui/Font.h"

namespace engine {
namespace {

class TextLayoutTest : public testing::Test {
 protected:
  float Width(std::string_view text, bool markup = true) const {
    return TextLayout::Size(text, {.fontSize = 20, .markup = markup}).x;
  }
  // As wide as a text, and no wider.
  TextStyle Fitting(std::string_view text, int maxLines = 0) const {
    return {.fontSize = 20, .width = static_cast<int>(std::ceil(Width(text))), .maxLines = maxLines};
  }
  World world_;
};

TEST_F(TextLayoutTest, MarkupTakesNoRoomAndAllElseInBracketsDoes) {
  for (const char* marked : {"[FF0000]ab[-][-]c", "[ff000080]a[i]b[/i]c", "abc[/b][-]", "a[0099FF]b[FF0000]c"}) {
    EXPECT_FLOAT_EQ(Width(marked), Width("abc")) << marked;
  }
  EXPECT_GT(Width("a[b]b[/b]c"), Width("abc")) << "bold letters are wider";
  for (const char* plain : {"[x]", "[FF000]", "[FF0000", "[GG0000]", "[]", "[FF00001]", "[B]", "a]"}) {
    EXPECT_FLOAT_EQ(Width(plain), Width(plain, false)) << plain;
    EXPECT_EQ(TextLayout::TagAt(plain, 0), 0u) << plain;
  }
  EXPECT_EQ(TextLayout::TagAt("a[FF000080]b", 1), 10u);
}

TEST_F(TextLayoutTest, LinesBreakAtBlanksAndBesideEastAsianLetters) {
  struct Case {
    const char *text, *room, *wrapped;
  };
  for (auto [text, room, wrapped] : std::initializer_list<Case>{
           {"aa bb cc", "aa bb", "aa bb\ncc"},
           {"aa bb\ncc", "aa bb cc", "aa bb\ncc"},
           {"中文字", "中文", "中文\n字"},
           {"aa中文", "aa中", "aa中\n文"},
           {"中文字。」", "中文字", "中文\n字。」"},
           {"中文「字」中", "中文「", "中文\n「字」\n中"},
           {"クッキー", "クッキ", "クッ\nキー"},
           {"wwwww", "www", "www\nww"},
           {"[FF0000]aa bb[-]", "bb", "[FF0000]aa\nbb[-]"},
       }) {
    TextLayout::Wrapped result = TextLayout::Wrap(text, Fitting(room));
    EXPECT_EQ(result.text, wrapped);
    EXPECT_TRUE(result.all);
    EXPECT_EQ(result.fitted, std::string_view(text).size());
  }
}

TEST_F(TextLayoutTest, TellsHowMuchFits) {
  struct Case {
    const char *text, *room, *rest;
  };
  for (auto [text, room, rest] : std::initializer_list<Case>{
           {"aa bb", "aa", "bb"},
           {"中文字", "中文", "字"},
           {"中[FF0000]文[-]字", "中文", "[-]字"},
           {"aa\nbb", "aa bb", "\nbb"},
           {"aa\n ", "aa", ""},
           {"中文", "i", "中文"},
       }) {
    TextLayout::Wrapped result = TextLayout::Wrap(text, Fitting(room, 1));
    EXPECT_EQ(std::string_view(text).substr(result.fitted), rest) << text;
    EXPECT_EQ(result.all, *rest == 0) << text;
    EXPECT_EQ(result.text.find('\n'), std::string::npos) << text;
  }
  TextStyle low = Fitting("aa");
  low.height = 45;  // two lines
  EXPECT_EQ(TextLayout::Wrap("aa aa aa", low).fitted, 6u);
}

TEST_F(TextLayoutTest, ForeignTextsShowAsTheyStand) {
  for (std::string foreign : {"[FF0000]x", "[-]", "[[b]]", "FF0000", "-", "b", "/i", "FF0000]x", "[", "plain"}) {
    std::string framed = "[" + TextLayout::Escape(foreign) + "]";
    EXPECT_FLOAT_EQ(Width(framed), Width("[" + foreign + "]", false)) << foreign;
  }
  EXPECT_EQ(TextLayout::Escape("plain"), "plain");
  EXPECT_EQ(TextLayout::Escape("one\nSystem: two"), "one System: two") << "it begins no line of its own";
}

TEST_F(TextLayoutTest, WidthsOfLettersAddUp) {
  TextStyle style{.fontSize = 33, .spacingX = 2};
  float sum = 0;
  char32_t previous = 0;
  for (char32_t letter : U"AVAste 中") {
    if (!letter) break;
    sum += TextLayout::GlyphWidth(letter, previous, style);
    previous = letter;
  }
  EXPECT_NEAR(sum, TextLayout::Size("AVAste 中", style).x, 0.01f);
  EXPECT_EQ(TextLayout::GlyphWidth(U'\n', 'a', style), 0);
}

TEST_F(TextLayoutTest, BrokenBytesAreLettersToo) {
  EXPECT_GT(Width("\xE4\xB8"), 0);
  EXPECT_TRUE(TextLayout::Wrap("\xFF\xC0 a\xF0\x9F", Fitting("mmmmmmmm")).all);
}

}  // namespace
}  // namespace engine
