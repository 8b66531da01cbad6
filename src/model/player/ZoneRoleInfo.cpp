#include "model/player/ZoneRoleInfo.h"

#include "core/UtilLog.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane::Mirel::Data::Entity {

void ZoneRoleInfo::Clear() { *this = {}; }

void ZoneRoleInfo::AddSvrZone(SvrZone sz) {
  const std::string zid = sz.zid;
  svrZoneDict_.Set(zid, std::move(sz));
}

void ZoneRoleInfo::AddZRPair(const std::string& zid, const std::string& rid) {
  if (!svrZoneDict_.Contains(zid)) return UtilLog::LogError("zone不存在,zid:{}", zid);
  if (zrDict_.Contains(zid)) UtilLog::LogError("zone {} has another role: {} takes its place", zid, rid);
  UtilLog::Log(">>> zrPair Dict add  zid={},rid={}", zid, rid);
  zrDict_.Set(zid, rid);
}

void ZoneRoleInfo::AddLastLoginZone(const std::string& zid) {
  if (zid == "0") return;
  if (!svrZoneDict_.Contains(zid) || !zrDict_.Contains(zid)) return UtilLog::LogError("错误的数据 zid={}", zid);
  lastLoginZoneList_.push_back(zid);
}

std::string ZoneRoleInfo::GetExistedRoleIDOfZone(const std::string& zid) const {
  const std::string* role = zrDict_.Find(zid);
  if (!role) return "";
  UtilLog::Log(">>> zrPair Dict.cout={}", zrDict_.size());
  for (const auto& [zone, rid] : zrDict_) UtilLog::Log(">>> zr, z={} r={}", zone, rid);
  return *role;
}

// The one to play in

void ZoneRoleInfo::SetSvrZone(const std::string& zid) {
  if (!svrZoneDict_.Contains(zid)) return UtilLog::LogError("zone不存在,zid:{}", zid);
  currZone_ = zid;
}

const SvrZone* ZoneRoleInfo::GetLastVisitZone() const {
  return lastLoginZoneList_.empty() ? nullptr : svrZoneDict_.Find(lastLoginZoneList_[0]);
}

const SvrZone* ZoneRoleInfo::GetLatestZone() {
  using NetIO::ProtocolConstant;
  if (const SvrZone* chosen = GetCurrZone()) return chosen;
  const auto newest = [this](const std::string& status) {
    const SvrZone* best = nullptr;
    for (const auto& [zid, zone] : svrZoneDict_) {
      if ((status.empty() || zone.status == status) && zone.index > (best ? best->index : -1)) best = &zone;
    }
    return best;
  };
  for (const std::string& status : {std::to_string(ProtocolConstant::SERVER_STATE_OEPN_NEW),
                                    std::to_string(ProtocolConstant::SERVER_STATE_OEPN_NORMAL), std::string()}) {
    const SvrZone* zone = newest(status);
    if (!zone) continue;
    currZone_ = zone->zid;
    return zone;
  }
  return nullptr;
}

}  // namespace Tolvane::Mirel::Data::Entity
