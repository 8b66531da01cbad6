#include "engine/base/Text.h"

#include <gtest/gtest.h>

#include <limits>
#include <locale>

namespace engine {
namespace {

using namespace std::string_literals;

struct GermanNumbers : std::numpunct<char> {
  char do_decimal_point() const override { return ','; }
  char do_thousands_sep() const override { return '.'; }
  std::string do_grouping() const override { return "\3"; }
};

// Every test here runs under a locale that writes 1.234,5.
class TextTest : public testing::Test {
 protected:
  TextTest() : before_(std::locale::global(std::locale(std::locale::classic(), new GermanNumbers))) {}
  ~TextTest() override { std::locale::global(before_); }

 private:
  std::locale before_;
};

TEST_F(TextTest, WritesNumbers) {
  const std::pair<std::string, std::string> cases[] = {
      {Text::Of(0.75f), "0.75"},
      {Text::Of(500.0f), "500"},
      {Text::Of(0.1f + 0.2f), "0.3"},
      {Text::Of(1234567.8f), "1234568"},
      {Text::Of(9999999.0f), "9999999"},
      {Text::Of(15000000.0f), "1.5E+07"},
      {Text::Of(-1e10f), "-1E+10"},
      {Text::Of(0.00001234f), "0.00001234"},
      {Text::Of(0.000001234f), "1.234E-06"},
      {Text::Of(-0.0f), "0"},
      {Text::Of(0.1 + 0.2), "0.3"},
      {Text::Of(123456789012345.0), "123456789012345"},
      {Text::Of(1e15), "1E+15"},
      {Text::Of(1e-100), "1E-100"},
      {Text::Of(std::numeric_limits<double>::quiet_NaN()), "NaN"},
      {Text::Of(-std::numeric_limits<double>::infinity()), "-Infinity"},
      {Text::Of(1234567), "1234567"},
      {Text::Of(std::numeric_limits<int64_t>::min()), "-9223372036854775808"},
      {Text::Of(std::numeric_limits<uint64_t>::max()), "18446744073709551615"},
      {Text::Of(true), "True"},
      {Text::Of(false), "False"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST_F(TextTest, WritesFixedDecimals) {
  const struct {
    double value;
    int decimals;
    const char* expected;
  } cases[] = {
      {0.5, 2, "0.50"},
      {0.125, 2, "0.13"},
      {1.005, 2, "1.01"},
      {-2.5, 0, "-3"},
      {2.5, 0, "3"},
      {0.5, 0, "1"},
      {0.49, 0, "0"},
      {9.999, 2, "10.00"},
      {99.95, 1, "100.0"},
      {0.05, 1, "0.1"},
      {0.04, 1, "0.0"},
      {-0.001, 2, "0.00"},
      {1e-300, 3, "0.000"},
      {1234567, 2, "1234567.00"},
      {1e20, 1, "100000000000000000000.0"},
      {12.3, -1, "12"},
  };
  for (const auto& [value, decimals, expected] : cases) EXPECT_EQ(Text::Fixed(value, decimals), expected) << value;
}

TEST_F(TextTest, ReadsWholeNumbersOnly) {
  EXPECT_EQ(Text::ToInt(" -42\r\n"), -42);
  EXPECT_EQ(Text::ToInt("+7"), 7);
  EXPECT_EQ(Text::ToInt("2147483647"), 2147483647);
  EXPECT_EQ(Text::ToInt64("2147483648"), 2147483648);
  for (const char* text : {"", " ", "1.5", "2147483648", "1.234", "1,5", "4 2", "12a", "+-1", "++1", "0x10", "--1"}) {
    EXPECT_EQ(Text::ToInt(text), std::nullopt) << text;
  }

  EXPECT_EQ(Text::ToFloat("0.1"), 0.1f);
  EXPECT_EQ(Text::ToDouble("\u30001.5E+07"), 1.5e7);
  EXPECT_EQ(Text::ToDouble("-.5"), -0.5);
  for (const char* text : {"", "1,5", "1.5.", "nan", "inf", "1e999", "0x1p3", "1.5f"}) {
    EXPECT_EQ(Text::ToDouble(text), std::nullopt) << text;
  }
  EXPECT_EQ(Text::ToFloat("1e39"), std::nullopt);
  EXPECT_EQ(Text::ToFloat("-1e-60"), 0);
  EXPECT_EQ(Text::ToDouble("1e-400"), 0);
}

TEST_F(TextTest, CountsAndCutsAsUtf16) {
  const std::string text = "a英😀b";
  EXPECT_EQ(Text::Length16(text), 5);
  EXPECT_EQ(Text::Length16("a\xFF\xE8\x8B"), 3);

  const struct {
    int from, count;
    const char* expected;
  } cases[] = {
      {0, 2, "a英"}, {0, 3, "a英"}, {0, 4, "a英😀"},
      {3, 9, "😀b"}, {4, 1, "b"},   {-1, 1, "a"},
      {0, -1, ""},   {9, 1, ""},    {1, std::numeric_limits<int>::max(), "英😀b"},
  };
  for (const auto& [from, count, expected] : cases) EXPECT_EQ(Text::Slice16(text, from, count), expected) << from;
  EXPECT_EQ(Text::Slice16(text, 0, 3) + Text::Slice16(text, 3, 2), text) << "slices side by side lose nothing";
}

TEST_F(TextTest, RepairsBrokenBytes) {
  EXPECT_EQ(Text::Points("a😀"), U"a😀");
  EXPECT_EQ(Text::FromPoints(U"a😀"), "a😀");
  EXPECT_EQ(Text::Repair("a\xFFz\xE8\x8B"), "a\uFFFDz\uFFFD");
  EXPECT_EQ(Text::Points("\xC0\x80"), U"\uFFFD") << "an overlong zero";
  EXPECT_EQ(Text::FromPoints(std::u32string{0xD800, 0x110000}), "\uFFFD\uFFFD");
}

TEST_F(TextTest, SplitsJoinsAndTrims) {
  using List = std::vector<std::string>;
  EXPECT_EQ(Text::Split("a,b;;c,", ",;"), (List{"a", "b", "", "c", ""}));
  EXPECT_EQ(Text::Split("", ","), (List{""}));
  EXPECT_EQ(Text::Split("a,b", ""), (List{"a,b"}));
  EXPECT_EQ(Text::Split("英、，雄", "、"), (List{"英", "，雄"})) << "characters, not bytes";
  EXPECT_EQ(Text::Join({"a", "", "b"}, ", "), "a, , b");
  EXPECT_EQ(Text::Replace("a-b--", "-", "--"), "a--b----");
  EXPECT_EQ(Text::Replace("ab", "", "-"), "ab");
  EXPECT_EQ(Text::Trim("\u3000\t 名 字\u00A0\r\n"), "名 字");
  EXPECT_EQ(Text::Trim(" \n "), "");
  EXPECT_EQ(Text::Lower("ÀBCz_Ä1"), "Àbcz_Ä1");
}

}  // namespace
}  // namespace engine
