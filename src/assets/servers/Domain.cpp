#include "assets/servers/Domain.h"

#include <fmt/core.h>

namespace Tolvane {

std::string Domain::ToString() const {
  return fmt::format("{}\nAccount:{}\nTalking:{}\nNotice:{}\nCDN:{}\nVersion:{}\nApkUrl:{}\n", name, Account, Talking,
                     Notice, CDN, Version, ApkUrl);
}

}  // namespace Tolvane
