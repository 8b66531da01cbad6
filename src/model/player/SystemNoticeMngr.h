// Holds the notices that are shown at sign-in.
#pragma once

#include "engine/core/Services.h"
#include "model/player/EntryNotices.h"

namespace Tolvane::Mirel::Data::Entity {

class SystemNoticeMngr {
 public:
  static SystemNoticeMngr& GetInstance() { return engine::Services::Get<SystemNoticeMngr>(); }

  using Notices = std::vector<std::shared_ptr<ZoneEntryNotice>>;
  GameEntryNotice gameEntryNotice;
  Notices zoneEntryNoticeList;     // of all zones, in the server's order
  Notices popZoneEntryNoticeList;  // those among them that open by themselves

  int CurrentZoneNoticeIndex = 0, CurrentPopZoneNoticeIndex = 0;  // what the screens show of each list
};

}  // namespace Tolvane::Mirel::Data::Entity
