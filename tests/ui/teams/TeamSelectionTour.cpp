#include "TeamSteps.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace TeamSteps;

const Step kClearedDetail = [](Player& player) { OpenStory(player, kClearedLevel); };
const Step kChallenge = [](Player& player) { OpenDetail(player, Modes().GetNewChallenge(kChallengeLevel)); };

const Tour kTeamSelection(
    {
        {"LevelDetail", From::Lobby, {&Road::OpenMap, &Road::OpenLevel}, {"SelectLevelDetail", "RoleIconItem"}},
        {"LevelDetailSweep", From::Lobby, {kClearedDetail}, {"SelectLevelDetail"}},
        {"TeamEmpty", From::Lobby, {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam}, {"SelectCardsController"}},
        {"TeamList",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, Tap("team/servant1"), Tap(kEilin)},
         {"SelectingViewControl"},
         {Tap("Cancel")}},
        {"Team",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, &Road::PickTeam},
         {"SelectCardsController"}},
        {"TeamWeapons",
         From::Lobby,
         {&Road::OpenMap, &Road::OpenLevel, &Road::OpenTeam, &Road::PickTeam, Tap("team/weapon1")},
         {"SelectWeaponControl"},
         {Tap("choice4")}},
        {"TeamChallenge",
         From::Lobby,
         {Expect("instanceId=50801"), kChallenge, &Road::OpenTeam},
         {"SelectCardsController"}},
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
