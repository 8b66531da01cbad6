#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Tour kGacha({}, {
                          {"CrystalBallButton", "Incomplete: the draw screen shows it"},
                          {"LotteryNewPanel", "Incomplete: has no window"},
                          {"LotteryResultPanel", "Incomplete: shows nothing"},
                          {"LotteryUniverse", "Incomplete: shows nothing"},
                      });

}  // namespace
}  // namespace Tolvane::Touring
