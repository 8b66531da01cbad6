// Parts that nothing in the game reaches.
#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "features/chapters/retired/QuestFinish.h"
#include "features/quests/QuestSystemManagerView.h"
#include "features/quests/achievements/AchievementController.h"
#include "features/quests/achievements/AchievementSystemManagerView.h"
#include "features/quests/retired/AchievementUtil.h"
#include "support/Stagehand.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using ResType = GlobalEnum::ResType;

constexpr const char* kIcon =
    R"({"name": "%", "template": "ui/kit/sprite", "children": [{"name": "count", "template": "ui/kit/text"}]})";

class UnreachedPartsTest : public testing::Test {
 protected:
  static std::string Icon(const std::string& name) {
    return std::string(kIcon).replace(std::string_view(kIcon).find('%'), 1, name);
  }
  static DrawResultData Reward(ResType type, int64_t id, int64_t value, int num) {
    return {static_cast<int>(type), id, value, num};
  }
  static std::string CountIn(const SceneObject& icon) { return icon.Child(0)->Get<engine::Label>()->Text(); }

  Stagehand player;
};

TEST_F(UnreachedPartsTest, ARowOfTheConditionFormHasAsManySelectorsAsWereTyped) {
  const auto stage = player.Show(R"({"name": "row", "children": [{"name": "label", "template": "ui/kit/text"}]})");
  const auto form = stage->Add<AchievementUtil>();
  form->ServantNumber = stage->FindChild("row");
  const auto label = form->ServantNumber->Child(0)->Get<engine::Label>();
  for (const auto& [typed, selectors] :
       {std::pair("3", 3), {"", 3}, {"-2", 3}, {"many", 3}, {"1", 1}, {"5000", 100}, {"0", 0}}) {
    label->SetText(typed);
    form->ServantNumberChange();
    EXPECT_EQ(form->ServantNumber->ChildCount() - 1, selectors) << typed;
    if (selectors == 3) {
      EXPECT_EQ(form->ServantNumber->Child(3)->LocalPosition().x, 530);
    }
  }
}

TEST_F(UnreachedPartsTest, TheStarsOfNewGoalsLandSideBySide) {
  const auto stage = player.Show(R"({"name": "card", "children": [{"name": "star", "template": "ui/kit/sprite"}]},
                                    {"name": "target", "position": [40, 0, 0]})");
  const auto card = stage->Add<QuestFinish>();
  card->star = stage->FindChild("card/star")->Get<engine::Sprite>();
  card->toPostion = card->star->Owner()->Add<engine::TweenPosition>();
  for (const int index : {0, 2}) {
    card->SetContent("Unhurt", "", "", "", stage->FindChild("target"), index);
    card->SetTargetPostion();
    EXPECT_NEAR(card->toPostion->to.x, 40 + 120 * index, 0.01f);
  }
}

TEST_F(UnreachedPartsTest, CellsOfOlderTemplatesShowARewardsIconAndCount) {
  const auto stage = player.Show(R"({"name": "cell", "children": [)" + Icon("thing") + "," + Icon("painting") + "]}");
  const auto cell = stage->FindChild("cell");
  const struct {
    DrawResultData reward;
    const char *count, *sprite;
  } cases[] = {{Reward(ResType::Item, 3002, 0, 4), "x4", "Item00_002"},
               {Reward(ResType::Gold, 0, 1500, 0), "x1,500", "Currency_Icon_Gold"},
               {Reward(ResType::Avatar, 0, 1, 9), "x1", "Player_Head_001"},
               {Reward(ResType::Stamina, 0, 20, 0), "x20", ""}};
  for (const auto& [reward, count, sprite] : cases) {
    QuestInfoView::SetItem(cell, reward);
    EXPECT_EQ(CountIn(*cell->Child(0)), count);
    EXPECT_EQ(cell->Child(0)->Get<engine::Sprite>()->SpriteName(), sprite);
    AchievementInProgressView::SetItem(cell, reward);
    EXPECT_EQ(CountIn(*cell->Child(0)), count);
  }
  QuestInfoView::SetItem(cell, Reward(ResType::ServantStandPaint, 1001, 1, 1));
  EXPECT_FALSE(cell->Child(0)->ActiveSelf());
  EXPECT_EQ(CountIn(*cell->Child(1)), "x1");
}

TEST_F(UnreachedPartsTest, TheAchievementScreenShowsOneOfItsLists) {
  const auto stage = player.Show(R"(
      {"name": "panel", "template": "ui/kit/screen",
       "components": [{"type": "AchievementController", "UnfinishedScroll": "panel/open/view", "UnfinishedGrid": "panel/open/view/grid",
                       "FinishedScroll": "panel/done/view", "FinishedGrid": "panel/done/view/grid", "swichButton": "panel/switch"}],
       "children": [{"name": "open", "template": "ui/kit/list"}, {"name": "done", "template": "ui/kit/list"},
                    {"name": "switch", "template": "ui/kit/button", "children": [{"name": "other"}]}]})");
  const auto panel = stage->FindChild("panel")->Get<AchievementController>();
  panel->OpenPanel(nullptr);
  EXPECT_TRUE(panel->UnfinishedScroll->Owner()->ActiveSelf());
  panel->ShowList();
  EXPECT_FALSE(panel->UnfinishedScroll->Owner()->ActiveSelf());
  EXPECT_TRUE(panel->FinishedScroll->Owner()->ActiveSelf());
}

TEST_F(UnreachedPartsTest, AFinishedAchievementShowsItsTexts) {
  const auto stage = player.Show(R"({"name": "row", "template": "ui/kit/entry",
      "components": [{"type": "AchievementCompleteView", "Icon": "row/icon", "Name": "row/label", "ConditionText": "row/note",
                      "DescText": "row/side"}]})");
  AchievementCompleteViewModel achievement;
  achievement.Info =
      std::make_shared<FinishAchievementData>("Achievement_001", "Far Traveller", "Reach level 10", "Well done", "");
  const auto row = stage->FindChild("row")->Get<AchievementCompleteView>();
  row->SetModel(achievement);
  EXPECT_EQ(row->Name->Text() + ": " + row->ConditionText->Text(), "Far Traveller: Reach level 10");
}

TEST_F(UnreachedPartsTest, ItsRewardCellsTellCurrenciesFromThings) {
  const std::string sprite = R"(", "template": "ui/kit/sprite"})";
  std::string parts = R"({"name": "count", "template": "ui/kit/text"})";
  for (const char* part : {"icon", "mark", "currency", "frame"}) parts += R"(,{"name": ")" + std::string(part) + sprite;
  const auto cell = player.Show(R"({"name": "cell", "children": [)" + parts + "]}")->FindChild("cell");
  const auto item = cell->Add<RewardItem>();
  const auto shown = [&] {
    std::string names;
    for (const auto& part : cell->Children()) names += part->ActiveSelf() ? part->Name() + " " : "";
    return names;
  };
  AchievementController::SetItem(cell, Reward(ResType::Gold, 0, 1500, 0));
  EXPECT_EQ(shown(), "count currency ");
  AchievementController::SetItem(cell, Reward(ResType::Item, 3002, 0, 2));
  EXPECT_EQ(shown(), "count icon mark frame ");
  item->OnPress(true);
  EXPECT_TRUE(item->isPress);
  AchievementController::SetItem(cell, Reward(ResType::Item, 77, 0, 2));
  EXPECT_FALSE(cell->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane
