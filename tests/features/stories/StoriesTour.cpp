#include "features/stories/StoryMiniPanel.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View;

void AnnounceStory(Player& player) {
  engine::FindAll<Panel::StoryMiniPanel>().front()->ShowNewStoryTips();
  player.Wait(0.5f);
}

const Tour kStories(
    {
        {"StoryStrip", From::Lobby, {Tap("unfold"), Wait(1)}, {"SMP_Story"}, {Tap("strip/fold")}},
        {"StoryStripOnMap",
         From::Lobby,
         {Tap("Adventure"), Wait(3), Tap("unfold"), Wait(1)},
         {"SMP_Story"},
         {Tap("strip/fold")}},
        {"StoryNews", From::Lobby, {AnnounceStory}, {"StoryMiniPanel"}, {}},
        {"Stories",
         From::Lobby,
         {Tap("StoryMiniPanel/book"), Wait(1)},
         {"PRP_DetailListPanel", "PRP_ChapterIcon", "PRP_LevelIcon"}},
        {"StoryLibrary",
         From::Lobby,
         {Tap("Options"), Tap("UserSettingPanel/tab1"), Tap("Stories"), Wait(1)},
         {"PlotReviewPanel", "PRP_EnterButton", "ResBarPanelController"}},
        {"FestivalChapters",
         From::Lobby,
         {Tap("Options"), Tap("UserSettingPanel/tab1"), Tap("Stories"), Tap("Festival stories"), Wait(1)},
         {"PRP_ActivityPanel", "PRP_ActivityIcon"}},
        {"FestivalChapterOver",
         From::Lobby,
         {Tap("Options"), Tap("UserSettingPanel/tab1"), Tap("Stories"), Tap("Festival stories"),
          Tap("The Night of Lanterns"), Wait(1)},
         {"PRP_ActivityDetail"}},
    },
    {
        {"PRP_TuitionDetail", "the entrance of the lessons says that they have not opened"},
        {"PRP_TuitionIcon", "the entrance of the lessons says that they have not opened"},
        {"UIStoryList", "an older list, which nothing opens"},
        {"PRP_TuitionPanel", "the entrance of the lessons says that they have not opened"},
    });

}  // namespace
}  // namespace Tolvane::Touring
