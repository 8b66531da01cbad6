// Requests of the activity play: rule modes that open for a time. Ids come as written numbers.
#pragma once

#include <span>

#include "net/requests/SettlementRequests.h"

namespace actionmod {
class ExtraInfo;
}
namespace apmod {
class ActivityGameInstance;
class RankDatas;
}  // namespace apmod
namespace combatmod {
class Basket;
class RoleCombatInfoProto;
}  // namespace combatmod

namespace Tolvane::Mirel::Data::NetIO {

// The state of the one that is open

class ActivityStateRequest : public GameRequest<apmod::ActivityGameInstance> {  // keeps nothing else of the reply
 protected:
  using GameRequest::GameRequest;

 private:
  void OnReply(const apmod::ActivityGameInstance& reply) override;
};

class GetActivityPlayInfo : public ActivityStateRequest {
 public:
  GetActivityPlayInfo();
};

class GetRank : public GameRequest<apmod::RankDatas> {  // who leads in it
 public:
  GetRank();

 private:
  void Apply(const apmod::RankDatas& reply) override;
};

// What the player does there. The state is to be fetched after a hiring and after a reset.

class ActivityPlayEnter : public GameRequestBase {
 public:
  ActivityPlayEnter();
  void OnProtoBufData(const engine::Bytes& bytes) override;
};
class GainActivityPlayInitStamina : public CommonRequest {
 public:
  GainActivityPlayInitStamina();
};
class GainActivityPlayDailyStamina : public CommonRequest {
 public:
  GainActivityPlayDailyStamina();
};
class ActivityPlayHireMercenary : public CommonRequest {
 public:  // lists joined by "|": the servants, their owners, and since when they are for hire
  ActivityPlayHireMercenary(const std::string& mercenarysvcardids, const std::string& mercenaryownerids,
                            const std::string& mercenarygarrisontimes);
};
class ResetActivityPlay : public CommonRequest {
 public:  // to a floor, or a round of rule 5
  ResetActivityPlay(int floor, int mode, const std::string& difficult, const std::string& isspecial,
                    const std::string& giveup);
};

// Its battles. Rule 5 tells the round: `difficult` is "1" for the lower and "2" for the upper tower, and `isspecial`
// "True" for the final round.

class ActivityPlayStartBattle : public GameRequestBase {
 public:
  ActivityPlayStartBattle(const std::string& levelid, const std::string& floor, const std::string& buffid,
                          const std::string& difficult, const std::string& isspecial, const std::string& confirmbuff);
};

class GetActivityPlayRoleInfo : public GameRequest<combatmod::RoleCombatInfoProto> {
 public:  // servants and their weapons, own and hired; 0 stands for nobody
  using Ids = std::span<const int64_t>;
  GetActivityPlayRoleInfo(Ids svccardids, Ids weaponsids, Ids mercenarysvcardids, Ids mercenaryweaponcardids,
                          int ruleType, int64_t intanceId, const std::string& buffid, const std::string& difficult,
                          const std::string& isspecial);
  std::string offlineValue() const override;  // the outfit that the hero wears

 private:
  void Apply(const combatmod::RoleCombatInfoProto& reply) override;
};

class GetActivityPlayMobs : public GameRequest<combatmod::Basket> {
 public:
  GetActivityPlayMobs(const std::string& floor, const std::string& mode, const std::string& levelid,
                      const std::string& difficult, const std::string& isspecial);

 private:
  void Apply(const combatmod::Basket& reply) override;
};

class ActivityWinReport : public GameRequest<lootmod::LootResult> {  // the play mode gets the reward
 protected:
  using GameRequest::GameRequest;
  void Apply(const lootmod::LootResult& reply) override;
};

class ActivityPlayWin : public ActivityWinReport {
 public:  // `RemainningTime` is what the play mode has noted, in seconds
  ActivityPlayWin(std::string floor, std::string mode, std::string levelid, std::string apMultTime, std::string buffid,
                  std::string RemainningTime, std::string difficult, std::string isspecial);
  void AddArgumentsBeforeSend() override;

  Signal<const actionmod::ExtraInfo&> DearResult;  // what the side data are about to change

 private:
  void OnReply(const lootmod::LootResult& reply) override;

  const std::string floor, mode, levelid, apMultTime, buffid, RemainningTime, difficult, isspecial;
};

// Levels that are entered with tickets

class ActivityPlayAccelerateLevelWin : public ActivityWinReport {
 public:
  explicit ActivityPlayAccelerateLevelWin(std::string levelid);
  void AddArgumentsBeforeSend() override;

 private:
  const std::string levelid;
};

class ApAccelerateLevelSweep : public GameRequest<lootmod::LootResult> {
 public:
  ApAccelerateLevelSweep(int64_t levelid, int ticketnum);
  Signal<int64_t, int, const Entity::LootObjects&> DearResult;  // the level, its tickets, and the reward

 private:
  void Apply(const lootmod::LootResult& reply) override;

  const int64_t levelid;
  const int ticketnum;
};

// Battles of its story

class ActivityStoryStartBattle : public CommonRequest {
 public:
  ActivityStoryStartBattle(const std::string& baseid, const std::string& serial);
};
class ActivityStoryWin : public SettlementRequest {
 public:
  ActivityStoryWin(const std::string& baseid, const std::string& serial);
};
class ActivityStoryLose : public SettlementRequest {
 public:
  ActivityStoryLose(const std::string& baseid, const std::string& serial);
};

// For developers: sets where the player stands in rule 3, which is to be fetched after it.

struct Mode3LevelModData;

class SetData : public CommonRequest {
 public:  // the floor's monsters are better in nothing, "hp", "attack" or "defense"
  SetData(const std::vector<Mode3LevelModData>& lvs, int floor, int enemyBuff);

 private:
  void OnReply(const actionmod::CommonInfo&) override { OnSuccess(); }
};

}  // namespace Tolvane::Mirel::Data::NetIO
