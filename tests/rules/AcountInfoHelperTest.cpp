#include "rules/AcountInfoHelper.h"

#include <gtest/gtest.h>

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(AcountInfoHelperTest, NamesAreLettersAndChineseCharacters) {
  const std::pair<const char*, bool> cases[] = {
      {"Ann", true},    {"王小明", true}, {"王Ann", true}, {"", false},  {"Ann Li", false}, {"Ann1", false},
      {"王·明", false}, {"Zoë", false},   {"[]", false},   {"龥", true}, {"龦", false},     {"\xE7\x8E", false},
  };
  for (const auto& [name, valid] : cases) EXPECT_EQ(AcountInfoHelper::CheckRealName(name), valid) << name;
}

TEST(AcountInfoHelperTest, IdentityNumbersHaveARegionABirthdayAndACheckCharacter) {
  const std::pair<const char*, bool> cases[] = {
      {"11010519491231002X", true},  {"11010519491231002x", true},
      {"440524188001010014", true},  {"110105194912310021", false},  // another check character
      {"110105194902300020", false},                                 // 30 February
      {"190105194912310024", false},                                 // no region
      {"010105194912310026", false}, {"110105491231002", false},
      {"1101051949123100XX", false}, {"", false},
  };
  for (const auto& [number, valid] : cases) EXPECT_EQ(AcountInfoHelper::CheckIDCard18(number), valid) << number;
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
