// The commands for the towers of rule 5.

#include "battle/levels/modes/APInfoHelper.h"
#include "config/Constants.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/activityplay/BookedAhead.h"
#include "features/activities/activityplay/Resets.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/RuleData.h"
#include "model/bag/Package.h"
#include "net/ProtocolManager.h"
#include "net/requests/RuleRequests.h"
#include "net/requests/ShopRequests.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Self = ActivityPlaySystemManagerController;
using engine::Text::Of;

namespace {

constexpr int kKeys = 5;

ResetTarget TargetOf(const Rule5Argu& tower, bool isGivenUp) {
  return {.difficult = Of(tower.difficult()), .isspecial = Of(tower.isspecial()), .giveup = Of(isGivenUp)};
}

}  // namespace

// The server decides whether these two are allowed; the screens ask before they run them.

void Self::Rule5Reset(ViewModel& vm, const Rule5Argu& tower) {
  if (tower.isspecial()) UtilLog::LogError("Rule5Reset can not be final round");
  const std::string refusal = APInfoHelper::CanResetAP(0, tower.RoundType());
  if (refusal != GlobalErrorCode::kAllowed) UtilLog::LogError("CanResetAP result: {}", refusal);
  SendReset(TargetOf(tower, false), {&vm, [&vm] {
                                       ForgetTeam();
                                       ResetCost::OfTower().Pay();
                                       vm.FinishRule5Reset();
                                     }});
}

void Self::Rule5GiveUp(ViewModel& vm, const Rule5Argu& tower) {
  if (!tower.isspecial()) UtilLog::LogError("Rule5GiveUp must be final round");
  SendReset(TargetOf(tower, true), {&vm, [&vm] { vm.FinishRule5GiveUp(); }});
}

void Self::Rule5Getreward(ViewModel& vm, const Rule5Argu& tower) {
  ForgetRewards(vm);
  const ActivityPlayModeData::Ptr data = CurrentUser().getActivityPlay().ActivityData();
  const R5RoundData* round = data ? data->GetR5RoundDataByType(tower.RoundType()) : nullptr;
  if (!round) return;

  std::vector<ProtocolManager::Request> claims;
  const std::string difficult = Of(tower.difficult());
  if (round->CurProfit != 0) {
    const auto claim = std::make_shared<FinishRoundGetReward>(round->Floor, static_cast<int>(data->GetModeType()), 0,
                                                              difficult, tower.isspecial());
    claim->DearResult += {this, &Self::dealGetRuleDataResult};
    claims.push_back(claim);
  }
  if (round->IsBonusDue()) {
    const auto claim = std::make_shared<GetRule5ExtraBonus>(difficult, Of(tower.isspecial()));
    claim->DearResult += {this, &Self::dealGetRule4ExtraBonusDataResult};
    claims.push_back(claim);
  }
  ProtocolManager::GetInstance().SendNormalMessageSeq(claims, {&vm, [&vm] { vm.FinishRule5Getreward(); }});
}

// Keys

void Self::Rule5UnlockFinalRound(ViewModel& vm, int difficulty) {
  if (ScreenTools::IsBusy()) return;
  const ActivityPlayModeData::Ptr data = CurrentUser().getActivityPlay().ActivityData();
  if (!data || !data->Rule5Data) return;
  const ResetTarget target = {.difficult = Of(difficulty), .isspecial = Of(true), .giveup = Of(false)};
  const auto request = std::make_shared<ResetActivityPlay>(0, static_cast<int>(data->GetModeType()), target.difficult,
                                                           target.isspecial, target.giveup);
  for (int key = 1; key <= kKeys; ++key)
    BookAhead(*request, Constants::Id(fmt::format("ACTIVITY_GAMES_RULE5_TYPE_KEY_ITEM{}", key)), -1);

  const auto setUnlocked = [towers = data->Rule5Data, difficulty](bool isUnlocked) {
    (difficulty == 1 ? towers->R5DataLower : towers->R5DataUpper).FinalUnlock = isUnlocked;
  };
  setUnlocked(true);
  request->OnFailedDelegate += [setUnlocked](const std::string&) { setUnlocked(false); };
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishRule5UnlockFinalRound(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

namespace {

// Two keys are given for another one: two of a kind, or one each of two kinds.
bool IsExchange(const ChangeKeyArg& keys) {
  constexpr int64_t kGiven = 2;
  const std::vector<int64_t>& items = keys.Item();
  if (items.size() != keys.Num().size()) return false;
  int64_t total = 0;
  for (size_t i = 0; i < items.size(); ++i) {
    const int count = keys.Num()[i];
    const bool isRepeated = std::find(items.begin(), items.begin() + i, items[i]) != items.begin() + i;
    if (isRepeated || count < 1 || CurrentUser().GetPackage().GetItemNum(items[i]) < count) return false;
    total += count;
  }
  return total == kGiven;
}

}  // namespace

void Self::ChangeKey(ViewModel& vm, const ChangeKeyArg& keys) {
  if (ScreenTools::IsBusy()) return;
  if (keys.Target() <= 0) return UtilLog::LogError("ChangeKey arg is null");
  if (!IsExchange(keys)) return UtilLog::LogError("ChangeKey item argu wrong");
  const auto request = std::make_shared<KeyItemExchange>(NetMsgBase::ArgumentText(keys.Item()),
                                                         NetMsgBase::ArgumentText(keys.Num()), Of(keys.Target()));
  for (size_t i = 0; i < keys.Item().size(); ++i) BookAhead(*request, keys.Item()[i], -keys.Num()[i]);
  BookAhead(*request, keys.Target(), 1);
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishChangeKey(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

}  // namespace Tolvane
