#include "assets/AtlasPool.h"

#include <gtest/gtest.h>

#include "assets/Bundles.h"
#include "core/UtilLog.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using AssetsType = AssetsManager::AssetsType;

// All atlases, each with a sprite of its own; some have another one.
class AtlasPoolTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    content = std::make_unique<engine::TestContent>();
    int count = 0;
#define ATLAS(key, path) Write(key, path), ++count;
#include "assets/Atlases.inc"
#undef ATLAS
    EXPECT_EQ(count, 70);
    content->Write("stencils/dot.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>)");
    ASSERT_EQ(content->Pack(), "");
  }
  static void TearDownTestSuite() { content.reset(); }

  static void Write(const std::string& key, const std::string& path) {
    const std::map<std::string, std::string> more = {{"Mob41", "Mob40_12"},
                                                     {"Weapon10AS", "Weapon10_003s"},
                                                     {"Weapon10A", "Weapon10_004"},
                                                     {"Servant40A", "Servant40_001"},
                                                     {"Spell01", "Spell00_Servant_0012_1"}};
    std::string sprites = fmt::format(R"(" {}": "dot 1")", key);
    if (more.contains(key)) sprites += fmt::format(R"(, "{}": "dot 1")", more.at(key));
    content->Write("assetbundle/assets/resources/" + path + ".atlas/atlas.json", "{\"sprites\": {" + sprites + "}}");
  }
  static std::string KeyOf(const Asset<engine::Atlas>& atlas) { return atlas ? atlas->SpriteNames()[0].substr(1) : ""; }

  static std::unique_ptr<engine::TestContent> content;
  engine::World world{{.data = content->Data()}};
};
std::unique_ptr<engine::TestContent> AtlasPoolTest::content;

TEST_F(AtlasPoolTest, FindsTheAtlasOfEachSprite) {
  struct Case {
    const char* sprite;
    const char* key;
    int outfit = 1;
  };
  for (const Case& each : std::initializer_list<Case>{{"", ""},
                                                      {"0", ""},
                                                      {"Quest", ""},
                                                      {"NewResBar", "NewResBar"},
                                                      {"Mob40_12", "Mob41"},
                                                      {"Mob40_13", "Mob40"},
                                                      {"Mob00_1", "Mob00"},
                                                      {"Mob99_1", ""},
                                                      {"Buff_7", "Buff00"},
                                                      {"Equip5012", "Equip20"},
                                                      {"Equip3001", "Equip30"},
                                                      {"Level01", ""},
                                                      {"Weapon10_003s", "Weapon10AS"},
                                                      {"Weapon10_005s", "Weapon10S"},
                                                      {"Weapon10_004", "Weapon10A"},
                                                      {"Weapon10_005", "Weapon10"},
                                                      {"Weapon80_1", "Weapon80"},
                                                      {"WeaponSpell_1", "WeaponSpell"},
                                                      {"Servant20_003", "Servant20"},
                                                      {"Servant20_003", "Servant20_01", 2},
                                                      {"Servant40_001", "Servant40A"},
                                                      {"Servant40_001", "Servant40_02", 3},
                                                      {"Servant40_002", "Servant40"},
                                                      {"Servant60_107", "Servant60"},
                                                      {"Servant60_108", "Servant61"},
                                                      {"Servant60_116", "Servant62"},
                                                      {"Servant60_131", "Servant63"},
                                                      {"Servant60_103", "Servant60_01", 2},
                                                      {"Servant60_116", "", 2},
                                                      {"player_icon_3", "player_icon"},
                                                      {"Spell00_Servant_0012_1", "Spell01"},
                                                      {"Spell00_Servant_0012_2", "Spell00"},
                                                      {"Item40_1", "Item40"},
                                                      {"Currency_Icon_2", "ItemCurrency"},
                                                      {"Icon_Title_Big", "ItemCurrency"},
                                                      {"Quest00_1", "Quest00"},
                                                      {"Achievement_018", "Achievement00"},
                                                      {"Achievement_019", "Achievement01"},
                                                      {"Achievement_090", "Achievement04"},
                                                      {"Map_Icon_1015", "MapIcon1"},
                                                      {"Map_Icon_1016", "MapIcon2"},
                                                      {"map_1014", "Map1"},
                                                      {"map_1015", "Map2"},
                                                      {"Player_Head_Frame_3", "HeadBoxIcon"},
                                                      {"Player_Head_25", "HeadIcon0"},
                                                      {"Player_Head_26", "HeadIcon1"},
                                                      {"Icon_Action_1", "Action"},
                                                      {"ActivityIcon00_1", "ActivityIcon00"},
                                                      {"Activity00_1", "Activity00"},
                                                      {"Story00_1", "Story00"},
                                                      {"ActivityGames_Buff_1", "ActivityBuff"},
                                                      {"ActivityGames_Buff_BG_21", "ActivityBuffBg1"},
                                                      {"ActivityGames_Enemy_BG_61", "ActivityEnemyBg3"},
                                                      {"ActivityGames_Enemy_Buff_1", "ActivityEnemyBuff0"}}) {
    EXPECT_EQ(KeyOf(AtlasPool::getInstance().getAtlast(each.sprite, each.outfit)), each.key) << each.sprite;
  }
}

TEST_F(AtlasPoolTest, ASpriteWithABrokenNumberHasNoAtlas) {
  engine::TestLog log;
  for (const char* sprite : {"Player_Head_x1", "map_none", "Servant60_x", "Achievement_x", "Map_Icon_none"}) {
    EXPECT_FALSE(AtlasPool::getInstance().getAtlast(sprite)) << sprite;
    EXPECT_EQ(log.Count(sprite), 1) << sprite;
  }
}

TEST_F(AtlasPoolTest, KeepsOneGreyCopyUntilTheCacheGoes) {
  using enum AtlasPool::UIAtlasTypes;
  engine::TestLog log;
  auto colored = AtlasPool::getInstance().getAtlast("Item00_1");
  auto grey = AtlasPool::getInstance().getAtlas("Item00_1", Gray);
  ASSERT_TRUE(grey);
  EXPECT_EQ(grey->Name(), "Item00_Gray");
  EXPECT_TRUE(grey->Find(" Item00"));
  EXPECT_EQ(grey->SpriteMaterial()->Program()->Name(), "Tintloom/Saturation");
  EXPECT_EQ(grey->SpriteMaterial()->MainTexture(), colored->SpriteMaterial()->MainTexture());
  EXPECT_NE(colored->SpriteMaterial(), grey->SpriteMaterial());
  EXPECT_EQ(AtlasPool::getInstance().getAtlas("Item00_2", Gray), grey);
  AssetsManager::UnloadCache();
  EXPECT_NE(AtlasPool::getInstance().getAtlas("Item00_1", Gray), grey);
  EXPECT_FALSE(AtlasPool::getInstance().getAtlas("Nothing", Gray));
  EXPECT_EQ(log.Count("未找到包含名为Nothing的图集。"), 1);
}

TEST_F(AtlasPoolTest, LoadsForTheScreenThatReleasesItsAssets) {
  AssetsManager::SetMemoryUnloadOnClose(true);
  AtlasPool::SetLoadType(AssetsType::Temp_Task);
  AtlasPool::getInstance().getAtlast("Buff_1");
  AssetsManager::UnloadType(AssetsType::Temp_Task);
  EXPECT_FALSE(IsOpen("ui/atlas/buff/buff00"));

  AssetsManager::SetMemoryUnloadOnClose(false);
  AtlasPool::getInstance().getAtlast("Buff_1");
  AssetsManager::UnloadType(AssetsType::Temp_Task);
  EXPECT_TRUE(IsOpen("ui/atlas/buff/buff00"));
}

TEST_F(AtlasPoolTest, FindsFramesAndServantPictures) {
  EXPECT_EQ(AtlasPool::getItemFrame(5), "frame_item_5");
  for (int quality : {0, 1, 6}) EXPECT_EQ(AtlasPool::getItemFrame(quality), "frame_item_1");
  EXPECT_EQ(AtlasPool::getItemPieceFrame(2), "frame_item_2_s");

  UtilLog::SetOutFile(false);  // what players' consoles show
  engine::TestLog log;         // none of them is there: the log tells where they were sought
  AtlasPool::GetServantImage<engine::Texture>("Fox", 1, AssetsType::Temp_1);
  AtlasPool::GetServantImage<engine::Texture>("Fox", 3, AssetsType::Temp_1);
  AtlasPool::GetServantImageBg<engine::Texture>("Fox", 1);
  AtlasPool::GetServantSpecialImageBg<engine::Texture>("Fox", 2);
  for (std::string file : {"_image/fox.ab", "_02_image/fox.ab", "_00_image/fox_bg.ab", "_01_image/fox.ab"})
    EXPECT_EQ(log.Count("ui/uiimage/servant00" + file), 1) << log.All();
}

}  // namespace
}  // namespace Tolvane
