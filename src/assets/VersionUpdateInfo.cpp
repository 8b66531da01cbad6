#include "assets/VersionUpdateInfo.h"

#include "engine/core/Services.h"

namespace Tolvane {

VersionUpdateInfo& VersionUpdateInfo::GetInstance() { return engine::Services::Get<VersionUpdateInfo>(); }

void VersionUpdateInfo::ClearChange() {
  Added.clear();
  Removed.clear();
  count = 0;
  curentKB = allKB = 0;
}

void VersionUpdateInfo::Reset() {
  ClearChange();
  remoteIndexVersion.clear();
  remoteIndexDictionary.Clear();
  infoState = STATE::NO_NEWEST;
  state = STATE_CONNECTING;
}

}  // namespace Tolvane
