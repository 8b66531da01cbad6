// Nothing can be written while it lasts.
#pragma once

#include <sys/resource.h>

#include <csignal>

namespace Tolvane {

struct FullDisk {
  FullDisk() {
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit none = {0, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
  rlimit before;
};

}  // namespace Tolvane
