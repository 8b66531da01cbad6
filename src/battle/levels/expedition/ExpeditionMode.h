// A battle of the expedition, whose hit points and energies carry over from level to level.
#pragma once

#include <nlohmann/json_fwd.hpp>

#include "battle/levels/BasicPlayMode.h"

namespace cscmod {
class CscCombatInfo;
}
namespace lootmod {
class LootResult;
}

namespace Tolvane::Mirel::Playmode {

class ExpeditionSave;

// A win is committed at once. After a loss the player retries, or gives up, which commits the battle as it stands; the
// server hands that state back at the next load-in, and the battle goes on from it. Quitting commits nothing.
class ExpeditionMode : public BasicPlayMode {
 public:
  // What hero and servants have left from the levels before.
  struct ExpeditionInfoStruct {
    void UpdateForBattle(const cscmod::CscCombatInfo& reply, const Selection& servants);
    int GetInBattleHP() const { return InBattleHP; }
    const std::array<int, kTeamSize>& GetEnergy(const Selection& servants);  // by slot, from the player's record
    static int GetEnergy(int64_t cardId);                                    // 0 for a servant that is new to the run

    int InBattleHP = 0;
    std::array<int, kTeamSize> Energy{};
  };

  // The hit points that the player's outfit adds to the pool, which each outfit does once in a run.
  static int64_t UnusedOutfitHp();

  void SetInstanceID(int64_t levelId) { SetInstance(levelId); }  // the node that the player has opened

  ActionResult IsAllow2Fight() const override { return ActionResult::succButNeedMoreCheck; }
  ActionResult IsAble2BeginGame() const override;
  std::vector<Request> BuildInitialNetMsgList() override;
  void ParseInstanceSettingData(const std::string& jsonStr) override;

  // The saved state
  virtual void SetLevelState(const std::string& jsonText);  // as the server has kept it
  bool LevelStateLoaded() const { return isLevelStateLoaded; }
  const Level::ISavedLevel* GetSavedLevel() const override;
  std::string GenSaveData() const;  // empty before the first zone is entered, and when that battle is beyond saving

  // The end
  void DoRestart() { OnCombatRestart(); }
  void DoCommitBattleResult();
  void ParseBattleResult(const levelmod::BattleResult*) override { SettleLocally(); }
  void DealGetCscBattleLootResult(const lootmod::LootResult& loot) { mc.battleResult.ParseForExpeditionAndAP(&loot); }
  void OnCombatExit() override;

  ExpeditionInfoStruct ExpeditionInfo;
  bool UseLevelState = false;       // the server has sent a battle to go on from
  bool isLevelStateLoaded = false;  // and it could be read

 protected:
  void Init() override;
  void HandleLoadInCustomPart() override;
  void OnPlayerEnterInitialArea(const Level::Event::PlayerEnterInitialAreaEvent& e) override;
  void HandleRestartCustomPart() override;
  void RestartFailed(const std::string& failStr) override;
  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
  void OnLoseAnimationOver() override { AskRetryOrGiveUp(); }

 private:
  void ForgetLevelState();
  void RestoreMonsterInfo();
  void RestoreQuest();
  void AskRetryOrGiveUp();

  std::shared_ptr<const nlohmann::ordered_json> levelState_;
  std::shared_ptr<const ExpeditionSave> save_;  // `levelState_`, checked against the level
  bool isWin_ = false;
};

}  // namespace Tolvane::Mirel::Playmode
