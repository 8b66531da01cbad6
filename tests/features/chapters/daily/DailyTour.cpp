#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Step kExplore = [](Player& player) {
  player.Tap("Explore");
  player.Wait(1);
};
const Step kTowerIsOpen = [](Player& player) {
  player.Expect("Tabledata null");  // the sample has no levels that high
  CurrentPlayer().SetLevel(25);
};

const Tour kDaily(
    {
        {"Trials", From::Lobby, {kExplore, Tap("Trials"), Tap("tabs/trials")}, {"DailyPanelControl"}, {Close()}, {}, 1},
        {"Errands",
         From::Lobby,
         {kExplore, Tap("Trials")},
         {"DailyPanelControl", "TrialSelectLevel"},
         {Close()},
         {},
         1},
        {"CoinRain", From::Lobby, {kExplore, Tap("Trials"), Tap("tabs/game")}, {"DailyPanelControl"}, {Close()}, {}, 1},
        {"WeaponTower",
         From::Lobby,
         {kTowerIsOpen, kExplore, Tap("Tower")},
         {"ClimbTowerLevelDetail", "CTLD_LevelButton"},
         {Close()},
         {},
         1},
        {"WeaponTowerChoice",
         From::Lobby,
         {kTowerIsOpen, kExplore, Tap("Tower"), Tap("target/change")},
         {"CTLD_SelectWeaponPanel", "CTLD_WeaponIcon", "CTLD_WeaponButton"}},
    },
    {{"TrialPanelController", "an older screen of the trials, which nothing opens"}});

}  // namespace
}  // namespace Tolvane::Touring
