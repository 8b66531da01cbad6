#include "rules/UserCombatscoreHelper.h"

#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvGuildModulus.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// The better a servant is among the player's, the more it counts.
double ServantScore() {
  std::vector<int> scores;
  for (const auto& servant : UserInfo::GetInstance().GetServantInfo().GetAllUnlockSv())
    scores.push_back(ServantPropertyInfo(servant->ServantCardID(), 0, false, false).SVCS);
  std::ranges::sort(scores, std::greater());
  scores.resize(std::min<size_t>(scores.size(), GlobalConstant::SERVANT_COMBATSCORE_NEED_SV_NUM));

  double sum = 0;
  int64_t rank = 0;
  for (int score : scores) {
    const TypeCsvGuildModulus* row = NeededRow(&ManagerCsv::GetGuildModulus, ++rank);
    if (row) sum += static_cast<double>(score) * row->servant_modulus / 10000;
  }
  return sum;
}

double LevelScore() {
  using Kind = GlobalEnum::PropertyType;
  const int level = UserInfo::GetInstance().GetPlayer().Level();
  const TypeCsvCharacterLevelInfo* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  if (!row) return 0;
  const auto& weights = GameDataHelper::GetInstance().GetAttributeValues();
  double sum = 0;
  for (auto [value, kind] : {std::pair(row->hp, Kind::HP),
                             {row->physical_attack, Kind::PATK},
                             {row->physical_defense, Kind::PDEF},
                             {row->magical_attack, Kind::MATK},
                             {row->magical_defense, Kind::MDEF}})
    sum += value * weights[static_cast<size_t>(kind)];
  return sum;
}

}  // namespace

int64_t UserCombatscoreHelper::GetTotalCombatscore() { return static_cast<int64_t>(ServantScore() + LevelScore()); }

void UserCombatscoreHelper::Describe(engine::TypeInfo<UserCombatscoreHelper>& type) { STATICS(GetTotalCombatscore); }

}  // namespace Tolvane::Mirel::Data::Entity
