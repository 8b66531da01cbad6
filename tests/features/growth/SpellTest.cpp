#include "features/growth/servant/Spell.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

class SpellTest : public testing::Test {
 protected:
  SpellTest() {
    UseTables({{"Spell",
                "ID,spell_name,spell_desc_floor,spell_icon,string_argu1,string_argu2\n1,10,11,blaze,10,2.5\n"
                "2,10,11,blaze,1,0.5\n3,10,11,blaze,0,0.5\n4,10,11,blaze,many,\n5,10,12,blaze,1,1"},
               {"Dictionary", "ID,content_chinese,content_en\n10,Blaze,Blaze\n11,## $$ ##,## $$ ##\n12,a\\nb,a\\nb"},
               {"ServantLevelInfo", "ID,spell_cost_active,spell_cost_passive\n3,150,120"}});
  }
  engine::World world;
};

TEST_F(SpellTest, FillsTheNumbersOfItsLevelIn) {
  struct {
    int64_t id;
    int level;
    const char* effect;
  } cases[] = {{1, 3, "18 3 18"}, {2, 1, "2 1 2"}, {3, 1, "0 1 0"}, {4, 9, "0 9 0"}, {5, 1, "a\nb"}};
  for (const auto& [id, level, effect] : cases) EXPECT_EQ(Spell(id, level, Spell::kActive).SpellEffect(), effect);
}

TEST_F(SpellTest, ItsSlotGivesTypeAndCost) {
  std::string seen;
  for (int slot = 0; slot <= 5; ++slot) {
    const Spell spell(1, 3, slot);
    seen += fmt::format("{}{} ", spell.SpellType(), spell.SpellCost());
  }
  EXPECT_EQ(seen, "0 召唤技150 守护技120 被动技能120 被动技能120 0 ");
  EXPECT_EQ(Spell(1, 99, Spell::kActive).SpellCost(), 0);  // no such level
  EXPECT_EQ(Spell(0, 3, Spell::kActive).SpellType(), "");
}

}  // namespace
}  // namespace Tolvane
