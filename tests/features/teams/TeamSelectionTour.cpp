#include "TeamSteps.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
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

// Some of what helps in the festival.
const Step kHelpers = [](Player&) {
  for (int64_t item : {3091, 3093, 3096}) CurrentUser().GetPackage().ChangeItemCount(item, 1);
  CurrentUser().getActivityPlay().SetIsOpen(true);
  CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetCurrentImage(2);
};

const Step kWardLevel = [](Player& player) { OpenStory(player, 3110002003); };

const Tour kTeamSelection(
    {
        {"LevelDetail", From::Lobby, {&Road::OpenMap, &Road::OpenLevel}, {"SelectLevelDetail", "RoleIconItem"}},
        {"LevelDetailEnemy", From::Lobby, {&Road::OpenMap, &Road::OpenLevel, kHoldEnemy}, {"MobTips"}, {}},
        {"LevelDetailAllies", From::Lobby, {kWardLevel, Tap("Allies")}, {"SelectLevelDetail"}},
        {"LevelDetailSweep", From::Lobby, {kClearedDetail}, {"SelectLevelDetail"}},
        {"Leaderboard",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, Tap("info/leaderboard"), WaitFor("Orla"), Wait(0.5f)},
         {"LevelDetailLeaderboard", "LDL_Item", "LDL_WeaponAndSVIcon"}},
        {"LevelSweep",
         From::Lobby,
         {kClearedDetail, Tap("sweeps/once"), WaitFor("SweepLootItem/index"), Wait(1.5f)},
         {"SweepPanel", "SweepLootItem", "SweepRes"},
         {Tap("Collect")}},
        {"TeamEmpty", From::Lobby, {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam}, {"SelectCardsController"}},
        {"TeamList",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, Tap("team/servant1"), Tap("Ember")},
         {"SelectingViewControl"},
         {Tap("corner/cancel")}},
        {"Team",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, &Road::PickTeam},
         {"SelectCardsController"}},
        {"TeamStats",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, &Road::PickTeam, Tap("left/stats")},
         {"SelectProperty"}},
        {"TeamBonuses",
         From::Lobby,
         {kHelpers, &OpenActivity, &Road::OpenTeam, &Road::PickTeam, Tap("left/bonuses")},
         {"SelectActivityAdvance"}},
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
    {});

}  // namespace
}  // namespace Tolvane::Touring
