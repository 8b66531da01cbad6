// Requests that begin a battle and fetch what it is made of.
#pragma once

#include <span>

#include "net/requests/GameRequest.h"

namespace combatmod {
class Basket;
class CombatTable;
class RoleCombatInfoProto;
}  // namespace combatmod

namespace Tolvane::Mirel::Data::NetIO {

// A battle begins, or begins anew.
class StartBattleLogic : public GameRequestBase {
 public:
  StartBattleLogic(const std::string& instID, const std::string& targetWeapon);  // "": none
  std::string offlineValue() const override { return instID_; }

 private:
  const std::string instID_;
};
class ReBattleLogic : public GameRequestBase {
 public:
  explicit ReBattleLogic(const std::string& instID);
  std::string offlineValue() const override { return instID_; }

 private:
  const std::string instID_;
};

// A fetch of a battle's load-in. A refused one fails a second time, with "-100".
template <class Base>
class LoadInRequest : public Base {
 public:
  void OnInternalError(const std::string& detail) override {
    Base::OnInternalError(detail);
    Base::OnFail("-100");
  }

 protected:
  using Base::Base;
};

// How the level is laid out: a JSON text, which the play mode reads.
class GetMobJsonLogic : public LoadInRequest<GameRequestBase> {
 public:
  explicit GetMobJsonLogic(const std::string& instID);
  void OnProtoBufData(const engine::Bytes& bytes) override;
  std::string offlineValue() const override { return instID_; }

 private:
  const std::string instID_;
};

namespace Combat {

// The constants of all battles, once in a run.
class GetConstTableLogic : public GameRequest<combatmod::CombatTable> {
 public:
  GetConstTableLogic();
  void OnInternalError(const std::string& detail) override;

 private:
  void Apply(const combatmod::CombatTable& reply) override;
};

// The player's side: his hero, and the servants of the chosen places with their weapons. A place with servant 0 is
// empty.
class RoleInfoRequest : public LoadInRequest<GameRequest<combatmod::RoleCombatInfoProto>> {
 protected:
  using LoadInRequest::LoadInRequest;

 private:
  void Apply(const combatmod::RoleCombatInfoProto& reply) override;
};
class GetRoleInfoLogic : public RoleInfoRequest {
 public:
  GetRoleInfoLogic(int64_t intanceId, std::span<const int64_t> svCardIDArr, std::span<const int64_t> svWeaponIDArr);
  std::string offlineValue() const override;  // the outfit that the hero wears
};
class GetRestrictedRoleInfoLogic : public RoleInfoRequest {  // for a level that lends what it allows
 public:
  GetRestrictedRoleInfoLogic(int64_t instanceID, int64_t challengeID, std::span<const int64_t> svCardIDArr,
                             std::span<const int64_t> svWeaponIDArr);
};

// The other side
class MobInfoRequest : public LoadInRequest<GameRequest<combatmod::Basket>> {
 protected:
  using LoadInRequest::LoadInRequest;

 private:
  void Apply(const combatmod::Basket& reply) override;
};
class GetMobInfoLogic : public MobInfoRequest {
 public:
  explicit GetMobInfoLogic(const std::string& instID);
  std::string offlineValue() const override { return instID_; }

 private:
  const std::string instID_;
};
class GetSingleMobInfoLogic : public MobInfoRequest {
 public:
  GetSingleMobInfoLogic(int64_t mobID, int mobType, int mobLv);
  std::string offlineValue() const override { return stored_; }

 private:
  const std::string stored_;
};

}  // namespace Combat
}  // namespace Tolvane::Mirel::Data::NetIO
