// The zones that the account may play in, and its roles there.
#pragma once

#include <string>
#include <vector>

#include "engine/core/Services.h"
#include "model/player/SvrZone.h"

namespace Tolvane::Mirel::Data::Entity {

// Filled by each sign-in. Zones and roles are known by their ids; each zone has one role at most. Null: no such zone.
class ZoneRoleInfo {
 public:
  static ZoneRoleInfo& GetInstance() { return engine::Services::Get<ZoneRoleInfo>(); }

  void Clear();
  void AddSvrZone(SvrZone sz);
  void AddZRPair(const std::string& zid, const std::string& rid);
  void AddLastLoginZone(const std::string& zid);

  const OrderedMap<std::string, SvrZone>& GetServerZoneDict() const { return svrZoneDict_; }
  std::string GetExistedRoleIDOfZone(const std::string& zid) const;  // "": none

  // The one to play in
  const SvrZone* GetCurrZone() const { return svrZoneDict_.Find(currZone_); }
  void SetSvrZone(const std::string& zid);
  const SvrZone* GetLastVisitZone() const;
  const SvrZone* GetLatestZone();  // the newest open one, which is then the current one

 private:
  OrderedMap<std::string, SvrZone> svrZoneDict_;
  OrderedMap<std::string, std::string> zrDict_;
  std::vector<std::string> lastLoginZoneList_;
  std::string currZone_;
};

}  // namespace Tolvane::Mirel::Data::Entity
