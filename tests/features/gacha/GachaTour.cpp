#include "features/gacha/PickStars.h"
#include "features/login/OtherEditions.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

constexpr float kDive = 3;  // seconds until the stars are there

Step Pick(int count) {
  return [count](Player& player) { PickStars(player, count); };
}

void SeeAll(Player& player) { SeeLoots(player); }

// For what passes quickly.
Step StopTime(float scale) {
  return [scale](Player&) { engine::Time::SetScale(scale); };
}

const std::vector<std::string> kDrawScreen = {"LotteryNewPanel", "CrystalBallButton", "LFP_KindButton",
                                              "LuckDrawButton",  "LotteryAdPanel",    "LAP_IconItem"};

const Tour kGacha(
    {
        {"Summon", From::Lobby, {Tap("summon"), Wait(1)}, kDrawScreen},
        {"SummonChances", From::Lobby, {Tap("summon"), Tap("Chances"), Wait(1.5f)}, {"UIPublicity"}},
        {"SummonGold", From::Lobby, {Tap("summon"), Tap("Harbour"), Wait(1)}, {"LotteryNewPanel"}},
        {"SummonStars",
         From::Lobby,
         {Tap("summon"), Tap("Harbour"), Tap("Draw 1"), Wait(kDive)},
         {"LotteryResultPanel", "LotteryUniverse"}},
        {"SummonPicked",
         From::Lobby,
         {Tap("summon"), Tap("Lighthouse"), Tap("Draw 10"), Wait(kDive), Pick(6), Wait(1)},
         {"LotteryResultPanel", "LotteryUniverse"}},
        {"SummonReveal",
         From::Lobby,
         {Tap("summon"), Tap("Harbour"), Tap("Draw 1"), Wait(kDive), Pick(1), Wait(1.3f), StopTime(0)},
         {"LotteryResultPanel", "LotteryUniverse", "LotteryCard"},
         {StopTime(1), Back(), WaitFor("buttons/done"), Back()}},
        {"SummonResult",
         From::Lobby,
         {Tap("summon"), Tap("Lighthouse"), Tap("Draw 10"), Wait(kDive), Pick(10), &SeeAll, Wait(2)},
         {"LotteryResultPanel", "LotteryResultResolve"}},
        {"SummonOne",
         From::Lobby,
         {Tap("summon"), Tap("Harbour"), Tap("Draw 1"), Wait(kDive), Pick(1), &SeeAll, Wait(1)},
         {"LotteryResultPanel"}},
        {"SummonTicket",
         From::Start,
         {&OtherEditions::EnterLobbyInJapan, Tap("summon"), Tap("Stars"), Wait(1)},
         {"LotteryNewPanel"},
         {Close()},
         {.options = {{"channelId", "70"}}}},
    },
    {
        {"DrawProbPanel", "the board of published tables tells the odds"},
        {"Lottery", "an earlier draw screen, which no template carries"},
        {"RESP_Detail", "nothing opens it"},
        {"RESP_PropItem", "nothing opens it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
