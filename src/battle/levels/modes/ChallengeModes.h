// The modes of levels that prescribe the team.
#pragma once

#include "battle/levels/modes/ChallengeData.h"
#include "battle/levels/modes/StoryModes.h"

namespace Tolvane::Mirel::Playmode {

// What both have in common. Neither has a stored team.
class BasicChallengeMode : public NormalMode {
 public:
  std::optional<ChallengeData> GetRestrictedServants() const;  // nothing when the level names no usable challenge
  void RefreshData() { challengeData = GetRestrictedServants(); }

  // The challenge's outfit; 0 and "" without one.
  int GetFashionSnForChallengeMode() const;
  std::string GetFashionPrefabNameForChallengeMode() const;

  std::optional<ChallengeData> challengeData;

 protected:
  void InitChallenge(ModeType kind);
  const TypeCsvFashion* Fashion() const;
};

class ChallengeMode : public BasicChallengeMode {
 public:
  ActionResult IsAllow2Fight() const override;
  ActionResult IsAble2BeginGame() const override;  // the player need not choose anybody
  const TypeCsvFashion* GetImposedFashion() const override { return Fashion(); }
  void ParseBattleResult(const levelmod::BattleResult* result) override;

 protected:
  void Init() override { InitChallenge(ModeType::challenge); }
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
  void HandleSettlementAnimation() override;
};

// A challenge that is an entry of an activity. The hero keeps the player's outfit.
class ActivityChallengeMode : public BasicChallengeMode {
 public:
  ActivityChallengeMode(int64_t baseID, int serial, int battleCount, int battleMaxCount)
      : baseID(baseID), serial(serial), battleCount(battleCount), battleMaxCount(battleMaxCount) {}

  void OnTryStartBegin() override;
  void OnCombatRestart() override;

  const int64_t baseID;  // these two name the entry
  const int serial;
  int battleCount, battleMaxCount;

 protected:
  void Init() override { InitChallenge(ModeType::activityChallenge); }
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;

 private:
  template <class EntryRequest>
  Request Make() const;
};

}  // namespace Tolvane::Mirel::Playmode
