#include "core/DynamicTokenReplacer.h"

#include <gtest/gtest.h>

namespace Tolvane {
namespace {

TEST(DynamicTokenReplacerTest, FillsWholeTokens) {
  DynamicTokenReplacer tokens;
  EXPECT_EQ(tokens.Replace("Hi [%rolename%]!"), "Hi #主角名未定义!");
  tokens.AddToken(DynamicTokenReplacer::RoleName, "[%安%]");
  tokens.AddToken("[%城市%]", "X");
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"Hi [%rolename%]!", "Hi [%安%]!"},
      {"[%城市%][%rolename%]", "X[%安%]"},
      {"a[%unknown%]b", "ab"},
      {"[%two words%] [%%] [% [%rolename%]", "[%two words%] [%%] [% [%安%]"},
      {"[%rolename% [%rolename", "[%rolename% [%rolename"},
  };
  for (auto [text, filled] : cases) EXPECT_EQ(tokens.Replace(text), filled);
}

}  // namespace
}  // namespace Tolvane
