// Requests of the activity play: rule modes that open for a time. Ids come as written numbers.
#pragma once

#include "net/requests/GameRequest.h"

namespace apmod {
class ActivityGameInstance;
class RankDatas;
}  // namespace apmod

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

class ApAccelerateLevelSweep : public GameRequest<lootmod::LootResult> {  // wins a level without a battle
 public:
  ApAccelerateLevelSweep(int64_t levelid, int ticketnum);
  Signal<int64_t, int, const Entity::LootObjects&> DearResult;  // the level, its tickets, and the reward

 private:
  void Apply(const lootmod::LootResult& reply) override;

  const int64_t levelid_;
  const int ticketnum_;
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
