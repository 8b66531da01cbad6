#include "battle/levels/modes/ChallengeData.h"

#include "config/NeededRow.h"
#include "config/TypeCsvChallenge.h"

namespace Tolvane {

std::optional<ChallengeData> ChallengeData::Of(int64_t challengeID) {
  const TypeCsvChallenge* row = NeededRow(&ManagerCsv::GetChallenge, challengeID);
  if (!row) return std::nullopt;
  const std::pair<int64_t, int64_t> slots[] = {{row->servant_id1, row->servant_weapon_id1},
                                               {row->servant_id2, row->servant_weapon_id2},
                                               {row->servant_id3, row->servant_weapon_id3},
                                               {row->servant_id4, row->servant_weapon_id4}};
  ChallengeData data{.restrictedID = challengeID, .diamond = row->diamond};
  for (const auto& [servant, weapon] : slots) {
    if (servant <= 0) continue;  // a free place or a locked one
    data.servants.push_back({servant, weapon, row->servant_star, row->servant_level, row->servant_rank,
                             row->servant_weapon, row->servant_weapon_promote});
  }
  return data;
}

}  // namespace Tolvane
