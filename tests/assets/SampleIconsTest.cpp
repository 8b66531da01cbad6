#include <gtest/gtest.h>

#include "assets/AtlasPool.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSpell.h"
#include "engine/app/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Image.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiRoot.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

// With the content that is shipped.
TEST(SampleIconsTest, EveryIconOfTheTablesHasItsPicture) {
  engine::World world;
  engine::TestLog log;
  ManagerCsv& tables = ManagerCsv::GetInstance();
  std::vector<std::string> icons;
  for (auto* item : tables.GetAllItemData()) icons.push_back(tables.GetItemClient(item->item_client_id)->item_icon);
  for (auto* servant : tables.GetAllServant()) {
    auto* client = tables.GetServantClient(servant->client_id);
    icons.insert(icons.end(), {client->head, client->long_head, client->wide_icon, client->item_icon,
                               tables.GetSpell(servant->spell_active)->spell_icon});
  }
  for (auto* weapon : tables.GetServantWeaponTable()) {
    icons.insert(icons.end(), {weapon->weapon_icon, weapon->weapon_wide_icon, weapon->weapon_spell_icon});
  }
  for (auto* level : tables.GetInstanceTable()) icons.push_back(level->instance_icon);
  for (auto* chapter : tables.GetAllInstanceSet()) {
    icons.insert(icons.end(), {chapter->instance_set_icon, chapter->instance_set_image});
  }
  EXPECT_GT(icons.size(), 30u);
  for (const std::string& icon : icons) {
    auto atlas = AtlasPool::getInstance().getAtlast(icon);
    EXPECT_TRUE(atlas && atlas->Find(icon)) << icon;
  }
  EXPECT_EQ(log.All(), "");
}

TEST(SampleIconsTest, AGreyCopyHasNoColours) {
  engine::World world({.offscreen = true});
  auto root = SceneObject::Create("root")->Add<engine::UiRoot>()->Owner();
  auto camera = SceneObject::Create("camera", root)->Add<engine::Camera>();
  camera->Owner()->SetPosition({0, 0, -5});
  camera->SetOrthographic(true);
  camera->SetOrthographicSize(1);
  auto sprite =
      engine::AddChild(SceneObject::Create("panel", root)->Add<engine::Panel>()->Owner())->Add<engine::Sprite>();
  sprite->SetSpriteName("Item00_001");

  auto colours = [&](Asset<engine::Atlas> atlas) {
    sprite->SetSheet(atlas);
    world.Step(0.1, true);
    engine::Image picture = engine::Graphics::Instance().Capture();
    const uint8_t* middle = &picture.rgba[4 * (picture.width * (picture.height / 2 + 30) + picture.width / 2)];
    return std::vector<int>(middle, middle + 3);
  };
  AtlasPool& pool = AtlasPool::getInstance();
  auto colored = colours(pool.getAtlast("Item00_001"));
  EXPECT_NE(colored[0], colored[1]);
  auto grey = colours(pool.getAtlas("Item00_001", AtlasPool::UIAtlasTypes::Gray));
  EXPECT_GT(grey[0], 0);
  EXPECT_EQ(grey[0], grey[1]);
  EXPECT_EQ(grey[1], grey[2]);
}

}  // namespace
}  // namespace Tolvane
