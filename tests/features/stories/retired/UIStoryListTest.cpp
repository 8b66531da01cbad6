#include "features/stories/retired/UIStoryList.h"

#include <gtest/gtest.h>

#include "config/TypeCsvLessonTrigger.h"
#include "engine/ui/Label.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "support/OnScreen.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

using namespace Mirel::Guide;

TEST(UIStoryListTest, AChapterLeadsToItsLessonsAndBack) {
  Player player;
  player.EnterLobby();
  player.Expect("该剧情播放功能已 废弃了");
  static TypeCsvLessonTrigger row;
  row.recID = 17;
  row.uiEvtType = "EnterMainScene";
  row.comment = "The first lantern";
  row.quest1 = 8101;  // which the sample player has done
  const auto trigger = std::make_shared<DataModel::LessonTrigger>(row);
  trigger->UpdateRecState();
  GuideLessonProgressRecorder::GetInstance().storyMap = {{"60", trigger}};
  for (int lesson = 10; lesson < 15; ++lesson)
    GuideLessonProgressRecorder::GetInstance().storyMap[fmt::format("60{}", lesson)] = trigger;

  const auto list = GUtilUISuper::show<UIStoryList>("UIStoryList");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("btn_01/lock"));
  EXPECT_TRUE(player.Sees("btn_02/lock"));
  player.Tap("btn_01");
  player.Wait(1);
  player.Tap("lesson_17_#5");
  player.Tap("UIStoryList/close");
  player.Wait(1);
  EXPECT_FALSE(player.Sees("The first lantern"));
  EXPECT_TRUE(OnScreen::IsReachable(OnScreen::FindControl("btn_01"))) << "the list stays scrolled";
  player.Tap("UIStoryList/close");
  player.WaitUntil([&] { return !list; }, "the window to close");
}

}  // namespace
}  // namespace Tolvane
