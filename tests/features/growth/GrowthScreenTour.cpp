#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/OnScreen.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const std::vector<Step> kOpenGrowth = {Tap("dock/servants"), Tap("Ember"), Wait(0.5f)};

std::vector<Step> Then(std::vector<Step> steps, std::vector<Step> more) {
  steps.insert(steps.end(), more.begin(), more.end());
  return steps;
}

// The finger stays down, so that the tip is in the picture.
void PressRank(Player& player) {
  player.FingerDown(OnScreen::TapPointOf(OnScreen::FindControl("pill/rank")));
  player.Wait(0.5f);
}

void WearOutfit(Player&) { CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->SetCurrentImage(2); }

const Tour kGrowthScreen(
    {
        {"ServantGrowth",
         From::Lobby,
         kOpenGrowth,
         {"VGUMain", "VGUBgContainer", "VGUPhoto", "VGUDevelop", "VGUInfoLeft", "VGUInfoLeftCommon"}},
        {"ServantGrowthOutfit",
         From::Lobby,
         {WearOutfit, Tap("dock/servants"), Tap("Ember"), Wait(1)},
         {"ServantGiftCloth"}},
        {"ServantRankTip", From::Lobby, Then(kOpenGrowth, {&PressRank}), {"RankTips"}, {}},
        {"ServantGrowthPart", From::Lobby, Then(kOpenGrowth, {Tap("Skills"), Wait(0.5f)}), {"VGUMain"}},
    },
    {});

}  // namespace
}  // namespace Tolvane::Touring
