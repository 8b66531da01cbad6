// The zones that the account may play in.
#pragma once

#include "engine/core/Services.h"
#include "model/SvrZone.h"

namespace Tolvane::Mirel::Data::Entity {

class ZoneRoleInfo {
 public:
  static ZoneRoleInfo& GetInstance() { return engine::Services::Get<ZoneRoleInfo>(); }

  const SvrZone* GetCurrZone() const { return currZone ? &*currZone : nullptr; }  // none before one is chosen

  std::optional<SvrZone> currZone;
};

}  // namespace Tolvane::Mirel::Data::Entity
