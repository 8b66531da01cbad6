#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "support/Road.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kOpenMap = [](Player& player) {
  Road::OpenMap(player);
  player.Wait(1.5f);
};

void WinLevelBesideGate(Player&) { CurrentUser().GetProgress().GetLevelByID(3110001010)->SetIsClear(true); }

void WinNewestLevel(Player&) {
  auto& progress = CurrentUser().GetProgress();
  progress.GetLevelByID(3110002002)->SetIsClear(true);
  progress.GetLevelByID(3110002003)->SetUnLocok(true);
  progress.UpdateNewUnLockMainLevel();
}

void LevelUp(Player&) { MainUIRoot::showLevelUp(9, 10, 31, 41); }

const Tour kChapters({
    {"ChapterMap", From::Lobby, {kOpenMap}, {"MapPanelControl"}},
    {"ChapterMapNext", From::Lobby, {&WinNewestLevel, kOpenMap}, {"MapPanelControl"}},
    {"ChapterMapHard", From::Lobby, {kOpenMap, Tap("Hard"), Tap("Drops"), WaitFor("2-4")}, {"MapPanelControl"}},
    {"ChapterMapFirst", From::Lobby, {kOpenMap, Tap("Previous"), WaitFor("1-3"), Wait(1)}, {"MapPanelControl"}},
    {"ChapterMapGate",
     From::Lobby,
     {&WinLevelBesideGate, kOpenMap, Tap("Previous"), WaitFor("1-4"), Wait(1)},
     {"PortalButton"}},
    {"ChallengeDetail",
     From::Lobby,
     {&WinLevelBesideGate, kOpenMap, Tap("Previous"), WaitFor("1-4"), Tap("portalButtons/PortalButton"), Wait(1)},
     {"SelectLevelDetail"}},
    {"LevelUp", From::Lobby, {LevelUp, WaitFor("opened/label")}, {"ChapterLevelUpPanel"}, {Tap("Splendid")}},
    {"ChapterMapPhone", From::Lobby, {kOpenMap, Tap("right/phone"), WaitFor("Honours")}, {"TelphoneUI"}},
    {"ChapterMapHelp", From::Lobby, {kOpenMap, Tap("Help")}, {"HelpPanelControl"}},
});

}  // namespace
}  // namespace Tolvane::Touring
