#include "ui/items/SmallComponents.h"

#include <gmock/gmock.h>

#include "assets/AssetsManager.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Label.h"
#include "support/Stagehand.h"
#include "ui/items/Article.h"
#include "ui/items/PlayerIcons.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

class SmallComponentsTest : public testing::Test {
 protected:
  SmallComponentsTest() : stage(player.Show(R"({"name": "text", "template": "ui/kit/text"})")) {}
  Ref<engine::Label> Text() const { return stage->FindChild("text")->GetInChildren<engine::Label>(); }

  Stagehand player;
  Ref<SceneObject> stage;
};

TEST_F(SmallComponentsTest, ACellsCountHasAnUpperEndOnly) {
  const Ref<CommonEquipment> cell = stage->Add<CommonEquipment>();
  cell->nameLabel = Text();
  cell->SetData(
      std::make_shared<CommonEquipmentData>(7005, "", 2, "Boots", "Warm", 997, 999, 50, "", std::vector<UIDataPtr>()));
  EXPECT_EQ(Text()->Text(), "Boots");
  cell->Get(5);
  EXPECT_EQ(cell->eData->count, 999);
  cell->Use(2996);
  EXPECT_EQ(cell->eData->count, -1997);
}

TEST_F(SmallComponentsTest, TheRefreshQuestionIsWrittenOnceForEachRequest) {
  const Ref<BoxText> question = Text()->Owner()->Add<BoxText>();
  question->challengeNum = 2;
  question->swi = true;
  player.world.Steps(1);
  EXPECT_THAT(Text()->Text(), testing::HasSubstr("2/3"));
  question->challengeNum = 1;
  player.world.Steps(1);
  EXPECT_THAT(Text()->Text(), testing::HasSubstr("2/3"));
}

TEST_F(SmallComponentsTest, ABoxTakesItsTextsFromAnEvent) {
  const Ref<BoxController> box = stage->Add<BoxController>();
  box->boxContent = Text()->Owner();
  stage->SendMessage("RefreshBox", {std::string("Gate"), std::string("It is shut.")});
  EXPECT_EQ(Text()->Text(), "It is shut.");
}

TEST_F(SmallComponentsTest, ABadgeTakesItsNumberFromAnEvent) {
  stage->Add<CommonLove>()->loveLabel = Text();
  stage->SendMessage("SetValue", {std::string("7")});
  EXPECT_EQ(Text()->Text(), "7");
  const Ref<SceneObject> power = engine::AddChild(stage);
  power->Add<CommonPower>()->powerLabel = Text();
  power->SendMessage("SetValue", {std::string("-3")});
  EXPECT_EQ(Text()->Text(), "-3");
}

TEST_F(SmallComponentsTest, AChapterKnowsItsPlacesWhichAreNotSeen) {
  const Ref<BMChapter> chapter = SceneObject::Create("chapter")->Add<BMChapter>();
  const Ref<BMLevelPos> place = SceneObject::Create("place", chapter->Owner())->Add<BMLevelPos>();
  const Ref<engine::MeshRenderer> mesh = place->Owner()->Add<engine::MeshRenderer>();
  player.world.Steps(1);
  chapter->Owner()->SendMessage("UpdateChild");  // as an event does
  EXPECT_THAT(chapter->levelList, testing::ElementsAre(place));
  EXPECT_FALSE(mesh->Enabled());
}

TEST_F(SmallComponentsTest, ANameWithoutAKnownGroupKeepsTheAtlas) {
  const Ref<SelectAtlas> chooser = stage->Add<SelectAtlas>();
  chooser->SetEnabled(false);  // its start chooses too
  const auto items =
      AssetsManager::LoadResources<engine::Atlas>("UI/Atlas/ItemIcon/Item00/Item00", AssetsManager::AssetsType::Atlas);
  chooser->atlas = items;
  for (const char* name : {"Equip_Icon_Green_401_009", "Equip", ""})
    EXPECT_EQ(chooser->ChangeAtlas(name), items) << name;
}

}  // namespace
}  // namespace Tolvane
