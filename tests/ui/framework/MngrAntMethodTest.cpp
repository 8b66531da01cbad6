#include "ui/framework/MngrAntMethod.h"

#include <gmock/gmock.h>

#include "config/TypeCsvLessonTrigger.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/guide/LessonTrigger.h"
#include "support/Player.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane {
namespace {

using Items = MngrAntMethodData;
using Item = MngrAntMethod::Item;

// Runs a real item at its real priority, and then waits until the player has tapped a caption.
struct Announced : MngrAntMethod::IMngrAntMethod {
  Announced(std::string caption, Item item) : caption(std::move(caption)), item(std::move(item)) {}
  float SortID() const override { return item->SortID(); }
  bool IsDoneOver() const override { return !alert && item->IsDoneOver(); }
  void Done() override {
    item->Done();
    EXPECT_FALSE(engine::FindFirst<UIAlert>()) << caption << " starts before its predecessor is over";
    alert = GUtilUISuper::show<UIAlert>("UIAlert");
    alert->setButton(true, caption, "");
  }

  std::string caption;
  Item item;
  Ref<UIAlert> alert;
};

struct Broken : MngrAntMethod::IMngrAntMethod {
  bool IsDoneOver() const override { return false; }
  void Done() override { throw std::runtime_error("torn"); }
};

class MngrAntMethodTest : public testing::Test {
 protected:
  MngrAntMethodTest() {
    player.EnterLobby();
    player.Expect("开启 强制引导Lesson失败");  // the lessons are not in the table
  }

  void Add(const char* caption, Item item) { queue->AddAnt(std::make_shared<Announced>(caption, item)); }
  static Item Award() { return std::make_shared<Items::IMngrAntMethod_ShowAward>(std::vector<LotteryLootData>()); }
  static Item LevelUp(int level) {
    return std::make_shared<Items::IMngrAntMethod_ShowLevelUP>(level - 1, level, 10, 20);
  }
  static Item Notice(std::optional<UnlockNotificationPanelData> data) {
    return std::make_shared<Items::IMngrAntMethod_ShowUnlockNotificationPanel>(data);
  }
  static Item Lesson(int recID) {
    const auto row = std::make_shared<TypeCsvLessonTrigger>();
    row->recID = recID;
    row->quest1 = -1;
    row->uiEvtType = "EnterMainScene";
    const auto trigger = std::make_shared<std::pair<decltype(row), Mirel::Guide::DataModel::LessonTrigger>>(row, *row);
    return std::make_shared<Items::IMngrAntMethod_ShowGuide>(
        std::shared_ptr<Mirel::Guide::DataModel::LessonTrigger>(trigger, &trigger->second));
  }
  void TapThrough(std::initializer_list<const char*> captions) {
    for (const char* caption : captions) ASSERT_TRUE(player.Tap(caption));
    player.WaitUntil([&] { return queue->GetCurrPlayListLen() == 0; }, "an empty queue");
  }

  Player player;
  Ref<MngrAntMethod> queue = MngrAntMethod::instance();
};

TEST_F(MngrAntMethodTest, ItemsQueuedTogetherAppearOneAtATimeByPriority) {
  Add("Lesson 3", Lesson(3));
  Add("Level 5", LevelUp(5));
  Add("Award", Award());
  Add("Level 4", LevelUp(4));
  Add("Notice", Notice(UnlockNotificationPanelData{"Chapter 2 is open"}));
  Add("Lesson 10", Lesson(10));
  TapThrough({"Award", "Collect", "Notice", "Lesson 10", "Level 4", "Splendid", "Level 5", "Splendid", "Lesson 3"});
}

TEST_F(MngrAntMethodTest, ANewcomerDoesNotDisplaceTheRunningItem) {
  Add("Level 4", LevelUp(4));
  Add("Level 5", LevelUp(5));
  player.WaitFor("Level 4");
  Add("Award", Award());
  TapThrough({"Level 4", "Splendid", "Award", "Collect", "Level 5", "Splendid"});
}

TEST_F(MngrAntMethodTest, ItemsWaitWhileTheQueueIsHeld) {
  queue->SetRun(false);
  Add("Award", Award());
  queue->AddAnt(Lesson(3));
  player.Wait(3);
  EXPECT_FALSE(player.Sees("Award"));
  EXPECT_TRUE(queue->GetCurrPlayListContainsGuide());
  queue->SetRun(true);
  TapThrough({"Award", "Collect"});
  EXPECT_FALSE(queue->GetCurrPlayListContainsGuide());
}

TEST_F(MngrAntMethodTest, BrokenItemsBlockNothing) {
  player.Expect("torn");
  queue->AddAnt(nullptr);
  queue->AddAnt(std::make_shared<Broken>());
  queue->AddAnt(Notice(std::nullopt));
  queue->AddAnt(std::make_shared<Items::IMngrAntMethod_ShowRankUp>(nullptr, nullptr));
  queue->AddAnt(std::make_shared<Items::IMngrAntMethod_ShowStarUp>(nullptr, 2, nullptr, nullptr));
  queue->AddAnt(std::make_shared<Items::IMngrAntMethod_ShowGuide>(nullptr));
  Add("Award", Award());
  TapThrough({"Award", "Collect"});
}

}  // namespace
}  // namespace Tolvane
