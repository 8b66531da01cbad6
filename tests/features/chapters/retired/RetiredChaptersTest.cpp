// Older maps and level selections, which nothing in the game opens.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "config/TypeCsvMapPoint.h"
#include "engine/app/World.h"
#include "engine/content/Template.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/retired/AfterBattleMain.h"
#include "features/chapters/retired/ChapterMap.h"
#include "features/chapters/retired/LevelSelectScene.h"
#include "features/chapters/retired/MapPoints.h"
#include "features/chapters/retired/QuestFinish.h"
#include "features/chapters/retired/SampleLevels.h"
#include "support/TestLog.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/touch/retired/TouchHelpers.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

class RetiredChaptersTest : public testing::Test {
 protected:
  static Ref<SceneObject> Make(const std::string& name, Ref<SceneObject> parent = nullptr) {
    return SceneObject::Create(name, std::move(parent));
  }
  template <class T>
  static Ref<T> Make(Ref<SceneObject> parent = nullptr) {
    return Make("part", std::move(parent))->Add<T>();
  }
  engine::World world;
};

TEST_F(RetiredChaptersTest, ARoadLeadsFromEachLevelToTheNext) {
  engine::TestLog log;
  const auto chapter = Make("10001");
  for (const char* part : {"LevelIcon", "Camera", "Road", "LevelPos", "Challenge"}) Make(part, chapter);
  for (int i = 0; i < 4; ++i) {
    const auto level = Make("level", chapter->FindChild("LevelPos"));
    level->SetPosition(Vec3(i * 10, 0, 0));
    level->Add<MPC_LevelPos>();
    Make("bend", level)->SetLocalPosition({4, 4, 0});
  }
  const auto map = chapter->Add<MPC_Chapter>();
  EXPECT_EQ(map->id, 10001);
  ASSERT_EQ(map->roadDict.size(), 3u);
  EXPECT_THAT(map->roadDict[1]->Owner()->Get<engine::LineRenderer>()->Points(),
              testing::ElementsAre(Vec3(4, 4, 0), Vec3(10, 0, 0), Vec3(14, 4, 0)));
  EXPECT_EQ(log.Count("关卡锚点数量错误！4"), 1) << "the chapter has no levels";
}

TEST_F(RetiredChaptersTest, TheArrowStandsAtTheLevelToPlayNext) {
  const auto map = Make("map");
  for (int i = 0; i < 7; ++i) Make("part", map);
  for (const char* id : {"11", "12"}) {
    const auto icon = Make("icon", map->Child(0));
    icon->Add<ButtonEx>();
    icon->Add<LevelMapLvIcon>()->NormalInstanceID = id;
    Make("anchor", map->Child(6))->SetPosition({id[1] - '0', 0, 0});
  }
  const auto chapter = map->Add<SingleLvMap>();
  chapter->normalLevelDic = {{"12", 1}};
  chapter->InitSingleMap(map);
  chapter->SwitchToNormal();
  EXPECT_TRUE(chapter->Arrow->ActiveSelf());
  EXPECT_EQ(chapter->Arrow->Position().x, 2);
  EXPECT_FALSE(chapter->SmallLVIcons[0]->isEnable) << "no state is known of it";
  EXPECT_TRUE(chapter->SmallLVIcons[1]->isEnable);
}

TEST_F(RetiredChaptersTest, LinesJoinPointsToTheirParents) {
  const auto window = Make("window");
  Ref<SceneObject> place = window;
  for (const char* part : {"BottomLeft", "offset", "scrollView", "point", "Point"}) place = Make(part, place);
  const auto map = window->Add<UIMapPointLoad>();
  TypeCsvMapPoint row;
  row.point = {{"1", "0", "0", "0", "0"}, {"2", "1", "100", "10", "0"}, {"3", "1", "100", "11", "0"},
               {"4", "1", "100", "0"},    {"5", "x", "1", "1", "1"},    {"2", "1", "0", "0", "0"}};
  for (int times = 0; times < 2; ++times) map->LoadByData(&row);
  EXPECT_THAT(map->pointID(), testing::ElementsAre(1, 2, 3));
  const auto corners = [&](int64_t id) {
    const auto line = map->GetDataByID(id)->view->Get<engine::MeshRenderer>();
    return line ? line->Shape()->vertices.size() : 0;
  };
  EXPECT_EQ(corners(1), 0u);
  EXPECT_EQ(corners(2), 4u);
  EXPECT_EQ(corners(3), 6u);
  EXPECT_EQ(map->GetDataByID(1)->viewType(), UIMapPointIconType::unlock);
  EXPECT_EQ(map->GetDataByID(2)->viewType(), UIMapPointIconType::islock);

  engine::Destroy(map->GetDataByID(1)->view);
  map->ModfineData();
  EXPECT_THAT(map->pointID(), testing::ElementsAre(2, 3));
  EXPECT_EQ(map->GetDataByID(2)->viewType(), UIMapPointIconType::unlock) << "nothing leads to it any more";
}

TEST_F(RetiredChaptersTest, TheOlderSelectionShowsAChapterAndItsFirstLevel) {
  const auto screen = Make("screen");
  screen->SetActive(false);
  Make("challenge", screen)->Add<engine::Label>();
  const auto panel = screen->Add<LevelSelectScenePanel>();
  panel->levels = Make<engine::Grid>(screen);
  panel->loots = Make<engine::Grid>(screen);
  panel->levelPre = Make("level");
  panel->levelPre->Add<LevelSelect>()->mask = Make<engine::Sprite>(panel->levelPre);
  panel->levelPre->Add<ButtonEx>();
  panel->lootPre = Make("loot");
  panel->lootPre->Add<engine::Sprite>();
  screen->SetActive(true);
  const auto attempts = screen->FindChild("challenge")->Get<engine::Label>();
  EXPECT_EQ(attempts->Text(), "今日挑战次数：4/4");
  EXPECT_TRUE(panel->isStar3Active);
  panel->SelectLevel(3);
  EXPECT_EQ(attempts->Text(), "今日挑战次数：1/24");
  panel->Click_Next_Chapter();
  EXPECT_EQ(panel->currentLevelID, "LV_201");
  panel->Click_Next_Chapter();
  panel->Click_Next_Chapter();
  EXPECT_EQ(panel->currentChapter, 2);
  EXPECT_FALSE(panel->isStar1Active);
}

TEST_F(RetiredChaptersTest, APressedLootShowsItsDetail) {
  const auto box = Make<LootDetail>();
  box->title = Make<engine::Label>(box->Owner());
  const auto icon = Make<LootIcon>();
  icon->lootDetail = engine::Instantiate(box);  // as from a template
  icon->InitContent("ITEM_002");
  const auto shown = engine::Instantiate(icon);
  shown->OnPress(true);
  ASSERT_TRUE(shown->lootDetail->title);
  EXPECT_EQ(shown->lootDetail->title->Text(), "水手服");
  shown->OnPress(false);
  EXPECT_FALSE(shown->lootDetail->Owner()->ActiveSelf());
}

TEST_F(RetiredChaptersTest, ATemplateFillsTheTwoSidesOfAMap) {
  const auto map = engine::AddChild(Make("screen"), engine::ParseTemplate(R"({
    "name": "map", "components": [{"type": "LevelMap", "normalMap": "day", "eliteMap": "night"}],
    "children": [{"name": "day"}, {"name": "night"}]})"))
                       ->Get<LevelMap>();
  EXPECT_EQ(map->normalMap->Name() + map->eliteMap->Name(), "daynight");
}

TEST_F(RetiredChaptersTest, TheSummaryTellsNewStarGoalsFromThoseHeld) {
  const auto summary = Make<AfterBattleMain>();
  summary->levelupPanel = Make("sheet");
  summary->levelup = Make("levelUp");
  const auto sheet = summary->levelup->Add<LevelUPText>();
  sheet->level_Text = Make<engine::Label>(summary->levelup);
  summary->quests = Make<engine::Grid>();
  summary->questFinishPre = Make("card");
  summary->questFinishPre->Add<QuestFinish>();
  summary->star2 = Make<engine::Sprite>();
  summary->cover = Make<CoverGround>();
  world.Steps(1);
  EXPECT_THAT(summary->starsState, testing::ElementsAre(2, 2, 2)) << "the sample's player has them all";
  EXPECT_EQ(summary->lvlupText->level_Text->Text(), "Level:45");

  summary->InitAndShow("LV_202", 1, 1, {"SD_002"}, {}, false, 4);
  EXPECT_THAT(summary->starsState, testing::ElementsAre(0, 1, 0));
  world.Steps(40);
  EXPECT_EQ(summary->starDetails.size(), 1u);
  summary->HideQuest();
  EXPECT_FALSE(summary->starDetails[0]->Owner()->ActiveSelf());
  summary->InitAndShow("LV_202", 1, 1, {"SD_002"}, {}, false, 4);
  EXPECT_EQ(summary->starsState[1], 2);
}

TEST_F(RetiredChaptersTest, HeadsAndListsFollowTheirOwnRules) {
  const auto head = Make<HeroHead>();
  head->frame = Make<engine::Sprite>();
  head->iconSprite = Make<engine::Sprite>();
  head->star5 = Make("star");
  head->SetHeroData({.id = 10, .colorType = 4, .starnum = 7});
  EXPECT_EQ(head->iconSprite->SpriteName(), "");
  EXPECT_TRUE(head->star5->ActiveSelf());
  head->SetColorFrame(0);
  EXPECT_EQ(head->frame->SpriteName(), "frameicoon4_0");

  EXPECT_EQ(TeamList::getCurrY(1), -110);
  const auto box = Make<LevelUPText>();
  box->strengthB = Make<engine::Label>();
  box->SetText(9, 1);
  box->SetText(10, 1);
  EXPECT_EQ(box->strengthB->Text(), "200") << "the values stay raised";
}

TEST_F(RetiredChaptersTest, ATapOnTheSummarysCoverLeadsOn) {
  const auto summary = Make<AfterBattleMain>();
  summary->isAddlv = false;
  const auto cover = Make<CoverGround>();
  cover->main = engine::Instantiate(summary);  // as from a template
  cover->OnPress(true);
  EXPECT_FALSE(cover->Owner()->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane
