#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const std::vector<std::string> kDrawScreen = {"LotteryNewPanel", "CrystalBallButton", "LFP_KindButton",
                                              "LuckDrawButton",  "LotteryAdPanel",    "LAP_IconItem"};

const Tour kGacha({{"Summon", From::Lobby, {Tap("summon"), Wait(1)}, kDrawScreen},
                   {"SummonGold", From::Lobby, {Tap("summon"), Tap("Harbour"), Wait(1)}, {"LotteryNewPanel"}}},
                  {
                      {"LotteryResultPanel", "Incomplete: shows nothing"},
                      {"LotteryUniverse", "Incomplete: shows nothing"},
                  });

}  // namespace
}  // namespace Tolvane::Touring
