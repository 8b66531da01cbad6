// Requests of the activity play's battles.
#pragma once

#include <span>

#include "battle/requests/SettlementRequests.h"

namespace actionmod {
class ExtraInfo;
}
namespace apmod {
class RankDatas;
}
namespace combatmod {
class Basket;
class RoleCombatInfoProto;
}  // namespace combatmod

namespace Tolvane::Mirel::Data::NetIO {

// Rule 5 tells the round: `difficult` is "1" for the lower and "2" for the upper tower, and `isspecial` "True" for the
// final round.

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

  const std::string floor_, mode_, levelid_, apMultTime_, buffid_, remainningTime_, difficult_, isspecial_;
};

class ActivityPlayAccelerateLevelWin : public ActivityWinReport {
 public:
  explicit ActivityPlayAccelerateLevelWin(std::string levelid);
  void AddArgumentsBeforeSend() override;

 private:
  const std::string levelid_;
};

class GetRank : public GameRequest<apmod::RankDatas> {  // who leads in them
 public:
  GetRank();

 private:
  void Apply(const apmod::RankDatas& reply) override;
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

}  // namespace Tolvane::Mirel::Data::NetIO
