#include "tour/Tour.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/screens/QuestUIData.h"

namespace Tolvane::Touring {
namespace {

void OpenFestivalQuests(Player& player) {
  using Mirel::View::Panel::QuestUIData;
  ScreenTools::GoTo(ScreenTools::UISceneID::TASK_SCENE,
                    std::make_shared<QuestUIData>(QuestUIData::TaskMode::ActivityTask));
  player.WaitFor("A Light for Two");
}

const Tour kQuests(
    {
        {"Tasks", From::Lobby, {Tap("Quests")}, {"TaskPanelController", "LotteryLoot"}},
        {"TasksStory", From::Lobby, {Tap("Quests"), Tap("Story")}, {"TaskPanelController"}},
        {"TasksClaimed", From::Lobby, {Tap("Quests"), Tap("Claim all"), Wait(2)}, {"GetLootsPanel"}},
        {"TasksHonours", From::Lobby, {Tap("Quests"), Tap("Honours")}, {"TaskPanelController"}},
        {"TasksFestival", From::Lobby, {Wait(1), &OpenFestivalQuests}, {"TaskPanelController"}},
    },
    {
        {"AchievementController", "nothing opens it: the task screen lists the achievements"},
    });

}  // namespace
}  // namespace Tolvane::Touring
