#include "model/ZoneRoleInfo.h"

#include "core/UtilLog.h"

namespace Tolvane::Mirel::Data::Entity {

void ZoneRoleInfo::AddZRPair(const std::string& zid, const std::string& rid) {
  if (!svrZoneDict_.Contains(zid)) return UtilLog::LogError("zone不存在,zid:{}", zid);
  if (zrDict_.Contains(zid)) UtilLog::LogError("zone {} has another role: {} takes its place", zid, rid);
  UtilLog::Log(">>> zrPair Dict add  zid={},rid={}", zid, rid);
  zrDict_.Set(zid, rid);
}

}  // namespace Tolvane::Mirel::Data::Entity
