#include "TeamSteps.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "support/OnScreen.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace TeamSteps;

const Step kClearedDetail = [](Player& player) { OpenStory(player, kClearedLevel); };
const Step kChallenge = [](Player& player) { OpenDetail(player, Modes().GetNewChallenge(kChallengeLevel)); };

// The finger stays down, so that the tip is in the picture.
const Step kHoldEnemy = [](Player& player) {
  player.FingerDown(OnScreen::TapPointOf(OnScreen::FindControl("cells/RoleIconItem#1")));
  player.Wait(0.5f);
};

const Tour kTeamSelection(
    {
        {"LevelDetail", From::Lobby, {&Road::OpenMap, &Road::OpenLevel}, {"SelectLevelDetail", "RoleIconItem"}},
        {"LevelDetailEnemy", From::Lobby, {&Road::OpenMap, &Road::OpenLevel, kHoldEnemy}, {"MobTips"}, {}},
        {"LevelDetailSweep", From::Lobby, {kClearedDetail}, {"SelectLevelDetail"}},
        {"Leaderboard",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, Tap("info/leaderboard"), WaitFor("Orla"), Wait(0.5f)},
         {"LevelDetailLeaderboard", "LDL_Item", "LDL_WeaponAndSVIcon"}},
        {"LevelSweep",
         From::Lobby,
         {kClearedDetail, Tap("sweeps/once"), WaitFor("Battle 1"), Wait(1.5f)},
         {"SweepPanel", "SweepLootItem", "SweepRes"},
         {Tap("Collect")}},
        {"TeamEmpty", From::Lobby, {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam}, {"SelectCardsController"}},
        {"TeamList",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, Tap("team/servant1"), Tap(kEilin)},
         {"SelectingViewControl"},
         {Tap("corner/cancel")}},
        {"Team",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, &Road::PickTeam},
         {"SelectCardsController"}},
        {"TeamWeapons",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, &Road::PickTeam, Tap("team/weapon1")},
         {"SelectWeaponControl"},
         {Tap("choice4")}},
        {"TeamOutfits",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, Tap("middle/outfit"), WaitFor("Outfits")},
         {"HeroClothForBattlePanel", "SgcClothItem"}},
        {"TeamChallenge", From::Lobby, {kChallenge, &Road::OpenTeam}, {"SelectCardsController"}},
    },
    {
        {"SelectActivityAdvance", "Incomplete: has no template"},
        {"SelectActivityViewControl", "Incomplete: shows nothing"},
        {"SelectExpeditionViewControl", "Incomplete: the expedition map leads there"},
        {"SelectProperty", "Incomplete: has no template"},
    });

}  // namespace
}  // namespace Tolvane::Touring
