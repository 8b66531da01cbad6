// Requests of the expedition. What they bring is kept in the player's expedition record.
#pragma once

#include <span>

#include "net/requests/GameRequest.h"

namespace apmod {
class RankDatas;
}
namespace combatmod {
class Basket;
}
namespace cscmod {
class CscCombatInfo;
class CscCommit;
class CscInstance;
}  // namespace cscmod

namespace Tolvane::Mirel::Data::NetIO {

// Its state. While it is closed, nothing changes; a road without its 16 points is left out and logged.

class GetCSCInfo : public GameRequest<cscmod::CscInstance> {
 public:
  explicit GetCSCInfo(bool useClientData);         // true: the battle under way goes on from what the server has kept
  Signal<const cscmod::CscInstance&> useForDebug;  // the whole reply, for developers

 private:
  void OnReply(const cscmod::CscInstance& reply) override;
  void Apply(const cscmod::CscInstance& reply) override;

  const bool useClientData_;
};

class ResetCSC : public GameRequest<cscmod::CscInstance> {  // begins it anew
 public:
  ResetCSC();

 private:
  void OnReply(const cscmod::CscInstance& reply) override;
};

class GetCSCRank : public GameRequest<apmod::RankDatas> {
 public:
  GetCSCRank();

 private:
  void Apply(const apmod::RankDatas& reply) override;
};

// The party: own servants and hired ones, each list joined by "|". Its state is to be fetched after it.
class CSCSvGroup : public GameRequest<cscmod::CscInstance> {
 public:  // of the hired ones their owners, themselves, and since when they are for hire
  CSCSvGroup(const std::string& servantcardids, const std::string& mercenaryownerid,
             const std::string& mercenarysvcardids, const std::string& garrisonTime);
};
class CSCEmployMercenary : public GameRequestBase {
 public:
  CSCEmployMercenary(const std::string& mercenaryownerid, const std::string& mercenarysvcardids,
                     const std::string& garrisonTime);
};

// What a battle is made of: the level, the player's side, the other side

class GetCSCInstanceJson : public GameRequestBase {
 public:
  GetCSCInstanceJson();
  void OnProtoBufData(const engine::Bytes& bytes) override;
  std::string offlineValue() const override;  // the level that is entered
};
class GetCSCRoleInfo : public GameRequest<cscmod::CscCombatInfo> {
 public:  // servants and their weapons, own and hired; 0 stands for nobody
  using Ids = std::span<const int64_t>;
  GetCSCRoleInfo(Ids svccardids, Ids weaponsids, Ids mercenarysvcardids, Ids mercenaryweaponcardids, int64_t intanceId);
  std::string offlineValue() const override;  // the outfit that the hero wears

 private:
  void Apply(const cscmod::CscCombatInfo& reply) override;
};
class GetCSCMob : public GameRequest<combatmod::Basket> {
 public:
  GetCSCMob();

 private:
  void Apply(const combatmod::Basket& reply) override;
};

// How a battle has ended, and what a chest holds

class ExpeditionCommit : public GameRequest<cscmod::CscCommit> {
 protected:
  using GameRequest::GameRequest;
  void OnReply(const cscmod::CscCommit& reply) override;
  virtual void OnLoot(const lootmod::LootResult& loot) = 0;
};

class CSCNormalCommit : public ExpeditionCommit {
 public:  // `data` is the battle as it stands, for one that was lost; `state` 1: won; a servant and its energy by place
  CSCNormalCommit(const std::string& levelid, float hp, const std::string& data, int state,
                  std::span<const int64_t> svcardids, std::span<const float> energys);
  void AddArgumentsBeforeSend() override;
  std::string offlineValue() const override { return isWon_ ? "won" : "lost"; }

  using dealBattleResult = Delegate<void(const lootmod::LootResult&)>;
  static dealBattleResult& DealGetCscBattleLootResult();  // one for all: the play mode's

 private:
  void OnLoot(const lootmod::LootResult& loot) override;

  const int64_t fashioncardid_;
  const bool isWon_;
};

class CscBonusCommit : public ExpeditionCommit {
 public:
  CscBonusCommit();
  Signal<const Entity::LootObjects&> DealGetCscLootResult;
  Signal<const lootmod::LootResult&> DealGetCscBattleLootResult;

 private:
  void OnLoot(const lootmod::LootResult& loot) override;
};

// For developers

class CSCDebug : public GameRequestBase {  // writes the state
 public:
  explicit CSCDebug(const std::string& debugInfo);
};
class CSCCommit : public GameRequest<cscmod::CscInstance> {
 public:
  CSCCommit(float hp, const std::string& data, int state, std::span<const int64_t> svcardids,
            std::span<const float> energys);

 private:
  void OnReply(const cscmod::CscInstance& reply) override;
};
class GetCscLoot : public GameRequest<lootmod::LootResult> {
 public:
  GetCscLoot();
  Signal<const Entity::LootObjects&> DealGetCscLootResult;
  Signal<const lootmod::LootResult&> DealGetCscBattleLootResult;

 private:
  void Apply(const lootmod::LootResult& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
