#include "CatchSteps.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace CatchSteps;

const Step kThreeCatches = [](Player& player) {
  for (int i = 0; i < 3; ++i) PlayRound(player, true);
};
const Step kChase = [](Player& player) {
  player.Wait(1.6f);
  PushStick(player);
  player.Wait(0.35f);
  engine::Time::SetScale(0);  // until the picture is taken
};
const Step kToTheEnd = [](Player& player) {
  for (int i = 0; i < 6; ++i) PlayRound(player, true);
  player.Wait(0.3f);
  engine::Time::SetScale(0);  // so does the banner
};
const Step kGoOn = [](Player& player) {
  engine::Time::SetScale(1);
  player.FingerUp({});
};

const Tour kCatchGame({
    {"CatchHelp", From::Lobby, {&OpenCoinRain, &OpenGame}, {"MoneyGameControl", "UIMoneyGame"}, {Tap("btnClose")}},
    {"CatchGame",
     From::Lobby,
     {&OpenCoinRain, &OpenGame, Tap("Begin"), kThreeCatches, kChase},
     {"UIMoneyGame", "UIMoneyGameJoy"},
     {kGoOn, Tap("btnClose")}},
    {"CatchOver",
     From::Lobby,
     {&OpenCoinRain, &OpenGame, Tap("Begin"), kToTheEnd},
     {"UIMoneyGame"},
     {kGoOn, Tap("btnClose"), Tap("Collect")}},
});

}  // namespace
}  // namespace Tolvane::Touring
