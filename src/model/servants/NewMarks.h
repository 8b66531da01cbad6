// Which servants and outfits the player has not looked at yet.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

// The base class of ServantInfoHelper, through which callers use it. Each role has its own marks, and they outlive the
// program. A servant's first outfit is never new.
struct NewMarks {
  static bool IsNewServant(int64_t svId);
  static void SetServantNotNew(int64_t svId);
  static bool IsNewServantImage(int64_t svId, int serial);
  static void SetServantImageNotNew(int64_t svId, int serial);
};

}  // namespace Tolvane::Mirel::Data::Entity
