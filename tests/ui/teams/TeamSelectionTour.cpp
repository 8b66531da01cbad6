#include "TeamSteps.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace TeamSteps;

const Step kDetail = [](Player& player) {
  player.Tap("Adventure");
  player.Tap("2-2");
};
const Step kClearedDetail = [](Player& player) { OpenStory(player, kClearedLevel); };
const Step kChallenge = [](Player& player) { OpenDetail(player, Modes().GetNewChallenge(kChallengeLevel)); };
const Step kPickBoth = [](Player& player) { Pick(player, {kEilin, kMia}); };
const Step kTeam = Tap("Choose team");

const Tour kTeamSelection(
    {
        {"LevelDetail", From::Lobby, {kDetail}, {"SelectLevelDetail", "RoleIconItem"}},
        {"LevelDetailSweep", From::Lobby, {kClearedDetail}, {"SelectLevelDetail"}},
        {"TeamEmpty", From::Lobby, {kDetail, kTeam}, {"SelectCardsController"}},
        {"TeamList",
         From::Lobby,
         {kDetail, kTeam, Tap("team/servant1"), Tap(kEilin)},
         {"SelectingViewControl"},
         {Tap("Cancel")}},
        {"Team", From::Lobby, {kDetail, kTeam, kPickBoth}, {"SelectCardsController"}},
        {"TeamWeapons",
         From::Lobby,
         {kDetail, kTeam, kPickBoth, Tap("team/weapon1")},
         {"SelectWeaponControl"},
         {Tap("choice4")}},
        {"TeamChallenge", From::Lobby, {Expect("instanceId=50801"), kChallenge, kTeam}, {"SelectCardsController"}},
    },
    {
        {"HeroClothPanel", "Incomplete: has no template"},
        {"LevelLeaderboardPanel", "Incomplete: has no template"},
        {"SelectActivityAdvance", "Incomplete: has no template"},
        {"SelectActivityViewControl", "Incomplete: shows nothing"},
        {"SelectExpeditionViewControl", "Incomplete: the expedition map leads there"},
        {"SelectProperty", "Incomplete: has no template"},
    });

}  // namespace
}  // namespace Tolvane::Touring
