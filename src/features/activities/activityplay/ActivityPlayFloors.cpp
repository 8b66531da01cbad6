// The commands for the floors of rules 1, 3 and 4, and for attribute points.

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/activities/activityplay/AttributeCost.h"
#include "features/activities/activityplay/BookedAhead.h"
#include "features/activities/activityplay/Resets.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/BuffGain.h"
#include "model/activities/RuleData.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/RuleRequests.h"
#include "rules/RewardEntries.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Self = ActivityPlaySystemManagerController;

namespace {

ActivityPlay& Play() { return CurrentUser().getActivityPlay(); }

int64_t TokenItem() {
  const TypeCsvActivityGames* row = GameTables().GetActivityGames(Play().Serial());
  return row ? row->currency_id : 0;
}

template <class T>
void Replace(engine::Collection<T>& shown, const std::vector<T>& entries) {
  shown.Clear();
  for (const T& entry : entries) shown.Add(entry);
}

}  // namespace

// Floors

void Self::Reset(ViewModel& vm, int floor) {
  const std::string refusal = APInfoHelper::CanResetAP(floor, 0);
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("CanResetAP result: {}", refusal);
  const ActivityPlayModeData::Ptr data = Play().ActivityData();
  if (!data || data->Rule5Data) return;
  SendReset({.floor = floor}, {&vm, [&vm, cost = ResetCost::OfFloors()] {
                                 ForgetTeam();
                                 cost.Pay();
                                 vm.FinishReset();
                               }});
}

void Self::ForgetRewards(ViewModel& vm) {
  vm.DrawLoot.Clear();
  vm.ExtraWeapon.Clear();
  vm.LootBuff.Clear();
  vm.LootBuffLayer.Clear();
  vm.ExtraBonus.Clear();
}

namespace {

// In rule 1 each level has its reward; the last one that waits comes first.
int64_t RewardingLevel(const ActivityPlayModeData& data) {
  if (!data.Rule1Data) return 0;
  int64_t id = 0;
  for (const ActivityPlayModeLevelInfo& level : data.CurrentFloorLevels()) {
    if (level.Passed && !level.GetReward) id = level.LevelId;
  }
  return id;
}

}  // namespace

void Self::GetReward(ViewModel& vm) {
  ForgetRewards(vm);
  const ActivityPlayModeData::Ptr data = Play().ActivityData();
  if (!data || data->Floor() < 0) return;  // another rule

  std::vector<ProtocolManager::Request> claims;
  if (!data->Rule4Data || data->Rule4Data->CurProfit != 0) {
    const auto claim = std::make_shared<FinishRoundGetReward>(data->Floor(), static_cast<int>(data->GetModeType()),
                                                              RewardingLevel(*data), "", false);
    claim->DearResult += {this, &Self::dealGetRuleDataResult};
    claims.push_back(claim);
  }
  if (data->Rule4Data && data->Rule4Data->IsBonusDue()) {
    const auto claim = std::make_shared<GetRule4ExtraBonus>();
    claim->DearResult += {this, &Self::dealGetRule4ExtraBonusDataResult};
    claims.push_back(claim);
  }
  ProtocolManager::GetInstance().SendNormalMessageSeq(claims, {&vm, [&vm] { vm.FinishGetRewaed(); }});
}

// Both also serve the towers of rule 5.

void Self::dealGetRuleDataResult(int, const LootObjects& reward, const actionmod::ExtraInfo& sideData, int mode,
                                 const std::string& difficult, bool isspecial) {
  ViewModel& vm = *ActivityPlaySystemManager;
  const ActivityPlayModeData::Ptr data = Play().ActivityData();
  BuffLayers gain;
  if (data && mode == static_cast<int>(ActivityPlayModeType::ActivityPlayMode4))
    gain = BuffGain::InRule4(sideData, *data);
  if (data && mode == static_cast<int>(ActivityPlayModeType::ActivityPlayMode5))
    gain = BuffGain::InRule5(sideData, *data, difficult, isspecial);
  Replace(vm.LootBuff, gain.id != 0 ? std::vector{gain.id} : std::vector<int64_t>());
  Replace(vm.LootBuffLayer, gain.id != 0 ? std::vector{gain.layers} : std::vector<int>());

  const auto [loots, weapons] = RewardEntries::Take(reward);
  Replace(vm.DrawLoot, loots);
  Replace(vm.ExtraWeapon, weapons);
}

void Self::dealGetRule4ExtraBonusDataResult(int, const LootObjects& reward) {
  Replace(ActivityPlaySystemManager->ExtraBonus, RewardEntries::Take(reward).loots);
}

void Self::GoToNextFloorRule1(ViewModel& vm) {
  if (ScreenTools::IsBusy()) return;
  const auto fetch = std::make_shared<GetAllQuest>();
  const Function finish{&vm, [&vm] { vm.FinishGoToNextFloorRule1(); }};
  fetch->OnFailedDelegate += [finish](const std::string&) { finish(); };  // the floor has changed all the same
  ProtocolManager::GetInstance().SendNormalMessageSeq({std::make_shared<GotoNextFloorRule1>(), fetch}, finish);
}

// Attribute points. The reply brings the points that are left, but not the tokens.

namespace {

constexpr int kAttributes = 5;

// What the levels cost together; nothing if the argument does not tell the number for each attribute.
std::optional<int64_t> PriceOf(const std::string& points) {
  const std::vector<std::string> counts = engine::Text::Split(points, "|");
  if (std::ssize(counts) != kAttributes) return std::nullopt;
  const auto& owned = Play().ActivityAttribute();
  int64_t price = 0;
  for (int i = 0; i < kAttributes; ++i) {
    const std::optional<int> count = engine::Text::ToInt(counts[i]);
    if (!count) return std::nullopt;
    const int64_t level = owned && i < std::ssize(owned->AttributeLevel) ? owned->AttributeLevel[i] : 0;
    price += AttributeCost::PriceOfLevels(i + 1, level, level + *count);
  }
  return price;
}

}  // namespace

void Self::AttributeAdd(ViewModel& vm, const std::string& points) {
  if (ScreenTools::IsBusy()) return;
  const auto request = std::make_shared<APAttributeAdd>(points);
  const std::optional<int64_t> price = PriceOf(points);
  const auto& owned = Play().ActivityAttribute();
  if (price)
    BookAhead(*request, TokenItem(), -AttributeCost::Of(*price, owned ? owned->AttributePointNow : 0).tokens);
  else
    UtilLog::LogError("活动加点参数错误 应该是|分割的五个参数组成的字符串！");
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishAttributeAdd(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void Self::AttributeReset(ViewModel& vm) {
  if (ScreenTools::IsBusy()) return;
  const auto request = std::make_shared<APAttributeReset>();
  BookAhead(*request, TokenItem(), -APInfoHelper::GetResetAttrNeedItemNum());
  request->OnSuccessfulDelegate += {&vm, [&vm] { vm.FinishAttributeReset(); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

}  // namespace Tolvane
