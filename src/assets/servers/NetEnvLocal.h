// The environment that ships with the program: its first set of addresses counts.
#pragma once

#include "assets/servers/NetEnv.h"

namespace Tolvane {

class NetEnvLocal : public NetEnv {
 public:
  void Init(std::string_view channel);
  void InitByTool(std::string_view content);

  std::shared_ptr<Domain> ParseMapping(std::string_view version, std::string_view content,
                                       const Domains& domains) const override;
};

}  // namespace Tolvane
