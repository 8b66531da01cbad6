#include "battle/levels/modes/TowerRuleModes.h"

#include "core/GMath.h"
#include "model/activities/RuleData.h"
#include "net/requests/RuleRequests.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using Data::Entity::BuffGain;
using Data::Entity::ClimbData;
using Data::Entity::R5RoundData;

bool IsBonusDue(const ClimbData* tower) { return tower && tower->IsBonusDue(); }

template <class Bonus, class... Round>
IPlayMode::Request MakeBonus(RewardingActivityPlayMode* mode, Round... round) {
  const auto claim = std::make_shared<Bonus>(round...);
  claim->DearResult += {mode, &RewardingActivityPlayMode::dealGetExtraBonusDataResult};
  return claim;
}

}  // namespace

void TowerRuleMode::SetLevel(int levelIndex, int r5RoundType) {
  BasicActivityPlayMode::SetLevel(levelIndex, r5RoundType);
  if (levelIndex >= 1 && levelIndex <= std::ssize(LevelsOf(r5RoundType))) FindTower(r5RoundType)->Floor = levelIndex;
}

const TowerRuleMode::Levels& TowerRuleMode::LevelsOf(int r5RoundType) const {
  static const Levels kNone;
  const ClimbData* tower = FindTower(r5RoundType);
  return tower ? tower->CurrentFloorLevels : kNone;
}

int TowerRuleMode::GetCurrentFloor(int r5RoundType) const {
  const ClimbData* tower = FindTower(r5RoundType);
  return tower ? tower->Floor : -1;
}

int TowerRuleMode::GetMaxFloor(int r5RoundType) const {
  const ClimbData* tower = FindTower(r5RoundType);
  return tower ? tower->MaxFloor : -1;
}

ActionResult TowerRuleMode::CanGetReward(int r5RoundType) const {
  const ClimbData* tower = FindTower(r5RoundType);
  const bool hasProfit = tower && tower->CurProfit != 0;
  return hasProfit || IsBonusDue(tower) ? ActionResult::succ : ActionResult::actvitiyRule4NoProfit;
}

ActionResult TowerRuleMode::CanGotoNextFloor(int r5RoundType) const {
  return GetCurrentFloor(r5RoundType) < GetMaxFloor(r5RoundType) ? ActionResult::succ
                                                                 : ActionResult::actvitiyRule4FloorCannotOverMaxFloor;
}

void TowerRuleMode::OnLoadOutBegin() {
  ChooseCurrentLevelAndBuff(-1, -1);
  RewardingActivityPlayMode::OnLoadOutBegin();
}

// Rule 4

ClimbData* Rule4ActivityPlayMode::FindTower(int) const { return Record().Rule4Data.get(); }

int Rule4ActivityPlayMode::CountBuffs() const {
  int layers = 0;
  for (const auto& buff : GetBuffStatus()) layers = GMath::Sum(layers, buff.Count);
  return layers;
}

std::vector<IPlayMode::Request> Rule4ActivityPlayMode::BuildRewardMsgList() {
  std::vector<Request> claims = TowerRuleMode::BuildRewardMsgList();
  if (IsBonusDue(FindTower(0))) claims.push_back(MakeBonus<Data::NetIO::GetRule4ExtraBonus>(this));
  return claims;
}

void Rule4ActivityPlayMode::GenerateBuffLoot(const actionmod::ExtraInfo& extraInfo) {
  SetBuffLoot(BuffGain::InRule4(extraInfo, Record()));
}

// Rule 5

ClimbData* Rule5ActivityPlayMode::FindTower(int r5RoundType) const {
  return Record().GetR5RoundDataByType(r5RoundType);
}

const TowerRuleMode::Buffs& Rule5ActivityPlayMode::CurrentLevelBuff(int r5RoundType) const {
  static const Buffs kNone;
  const R5RoundData* round = Record().GetR5RoundDataByType(r5RoundType);
  return round ? round->RandomBuffs : kNone;
}

int Rule5ActivityPlayMode::CurBattleScore() const {
  const R5RoundData* round = Record().GetR5RoundDataByType(currentR5RoundType);
  return round ? round->CurBattleScore : 0;
}

std::vector<IPlayMode::Request> Rule5ActivityPlayMode::BuildRewardMsgList() {
  const ClimbData* round = FindTower(currentR5RoundType);
  std::vector<Request> claims;
  if (round && round->CurProfit != 0)
    claims.push_back(MakeFloorReward(round->Floor, 0, DifficultyText(), GetR5IsSpByType(currentR5RoundType)));
  if (IsBonusDue(round))
    claims.push_back(MakeBonus<Data::NetIO::GetRule5ExtraBonus>(this, DifficultyText(), SpecialText()));
  return claims;
}

void Rule5ActivityPlayMode::OnRewardReply(const actionmod::ExtraInfo& extraInfo, const std::string& difficult,
                                          bool isspecial) {
  SetBuffLoot(BuffGain::InRule5(extraInfo, Record(), difficult, isspecial));
}

}  // namespace Tolvane::Mirel::Playmode
