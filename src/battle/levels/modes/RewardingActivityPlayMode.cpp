#include "battle/levels/modes/RewardingActivityPlayMode.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/CombatRequests.h"
#include "core/UtilLog.h"
#include "net/requests/RuleRequests.h"
#include "net/requests/TimeRequests.h"
#include "rules/RewardEntries.h"
#include "ui/framework/NetworkWatingBoxBase.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Data::NetIO;
using Data::Entity::LootObjects;
using Data::Entity::RewardEntries;
using engine::Text::Of;
using Mode = RewardingActivityPlayMode;

}  // namespace

std::string Mode::DifficultyText() const {
  return RuleType == ActivityPlayModeRuleType::rule5 ? Of(GetR5DifficultByRoundType(currentR5RoundType)) : "";
}

std::string Mode::SpecialText() const {
  return RuleType == ActivityPlayModeRuleType::rule5 ? Of(GetR5IsSpByType(currentR5RoundType)) : "";
}

int Mode::CurBattleScore() const {
  UtilLog::LogError("应该客户端自己算 这个字段废弃了");
  return 0;
}

std::vector<IPlayMode::Request> Mode::BuildInitialNetMsgList() {
  const int rule = static_cast<int>(RuleType);
  const int64_t level = GetInstanceID();
  const auto [own, hired] = SplitTeam();
  return {std::make_shared<GetMobJsonLogic>(Of(level)),
          std::make_shared<GetActivityPlayRoleInfo>(own.servants, own.weapons, hired.servants, hired.weapons, rule,
                                                    level, Of(GetBuffID()), DifficultyText(), SpecialText()),
          std::make_shared<GetActivityPlayMobs>(Of(GetFloor()), Of(rule), Of(level), DifficultyText(), SpecialText())};
}

// The win report

void Mode::HandleFetchBattleResult(bool isWin, int) {
  if (!isWin) return SettleLocally();
  DrawLoot.clear();
  ExtraWeapon.clear();
  ExtraBonus.clear();
  LootBuff.clear();
  LootBuffLayer.clear();

  FloorBeforeBattle = GetFloor();
  BuffCountBeforeBattle = CountBuffs();
  SendSettlementSeq({MakeWinReport(), std::make_shared<GetServerTime>()}, {this, &Mode::ClaimRewards});
}

IPlayMode::Request Mode::MakeWinReport() {
  const int multiple = Data::Entity::APInfoHelper::GetCurrentApMultyTime(GetInstanceID());
  const auto report = std::make_shared<ActivityPlayWin>(Of(GetFloor()), Of(static_cast<int>(RuleType)),
                                                        Of(GetInstanceID()), Of(multiple), Of(GetBuffID()),
                                                        Of(questRemainningTime), DifficultyText(), SpecialText());
  report->DearResult += {this, &Mode::OnWinReply};
  return report;
}

// The rewards. By now the win's reply has replaced the player's record.

void Mode::ClaimRewards() {
  const std::vector<Request> claims = BuildRewardMsgList();
  if (claims.empty()) return OnBattleResultBack();
  SendSettlementSeq(claims, {this, [this] { OnBattleResultBack(); }});
}

// The result names them. It does not wait for ever, since a reply that comes later still brings its reward.
engine::Routine Mode::HandleFurtherRewards() {
  constexpr double kPatience = 2 * View::Panel::NetworkWatingBoxBase::maxWaitTime;  // the player may try once more
  const double end = engine::Time::Now() + kPatience;
  co_await engine::Until([&] { return engine::Time::Now() >= end || !IsReporting(); });
}

std::vector<IPlayMode::Request> Mode::BuildRewardMsgList() {
  return {MakeFloorReward(Record().Floor(), GetInstanceID(), "", false)};
}

IPlayMode::Request Mode::MakeFloorReward(int floor, int64_t levelID, const std::string& difficult, bool isspecial) {
  const int rule = static_cast<int>(Record().GetModeType());
  const auto claim = std::make_shared<FinishRoundGetReward>(floor, rule, levelID, difficult, isspecial);
  claim->DearResult += {this, &Mode::dealGetRuleDataResult};
  return claim;
}

void Mode::dealGetRuleDataResult(int, const LootObjects& loots, const actionmod::ExtraInfo& extraInfo, int mode,
                                 const std::string& difficult, bool isspecial) {
  if (mode == static_cast<int>(RuleType)) OnRewardReply(extraInfo, difficult, isspecial);
  RewardEntries reward = RewardEntries::Take(loots);
  DrawLoot = std::move(reward.loots);
  ExtraWeapon = std::move(reward.weapons);
}

void Mode::dealGetExtraBonusDataResult(int, const LootObjects& loots) { ExtraBonus = RewardEntries::Take(loots).loots; }

void Mode::SetBuffLoot(Data::Entity::BuffLayers gain) {
  LootBuff.clear();
  LootBuffLayer.clear();
  if (gain.id == 0) return;
  LootBuff = {gain.id};
  LootBuffLayer = {gain.layers};
}

}  // namespace Tolvane::Mirel::Playmode
