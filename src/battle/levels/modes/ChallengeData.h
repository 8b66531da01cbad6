// The team that a challenge level prescribes.
#pragma once

namespace Tolvane {

struct ServantDataOnChallleage {
  int64_t servantID = 0, weaponID = 0;
  int star = 0, level = 0, rank = 0;
  int wpLevel = 0, wpPromote = 0;
  bool operator==(const ServantDataOnChallleage&) const = default;
};

struct ChallengeData {
  static std::optional<ChallengeData> Of(int64_t challengeID);  // nothing, and a log line, when there is no such row

  int64_t restrictedID = 0;                       // the row of the challenge table
  std::vector<ServantDataOnChallleage> servants;  // in the row's order, without gaps
  int diamond = 0;                                // the reward for a win
  int fightingPower = 0;                          // left to the team screen
};

}  // namespace Tolvane
