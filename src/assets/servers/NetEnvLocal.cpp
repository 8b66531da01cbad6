#include "assets/servers/NetEnvLocal.h"

#include <stdexcept>

#include "config/StreamingAssetReader.h"

namespace Tolvane {

void NetEnvLocal::Init(std::string_view channel) {
  domain.reset();
  const std::string path = netPath + GetConfigFileName(channel) + nameEnv;
  auto content = StreamingAssetReader::getInstance().LoadFileBySAPath(path);
  if (!content) throw std::runtime_error("there is no environment file " + path);
  try {
    InitByTool(*content);
  } catch (const std::exception& error) {
    throw std::runtime_error(path + " is of no use: " + error.what());
  }
}

void NetEnvLocal::InitByTool(std::string_view content) {
  domain.reset();
  domain = ParseMapping("", "", ParseEnv(content));
}

std::shared_ptr<Domain> NetEnvLocal::ParseMapping(std::string_view, std::string_view, const Domains& domains) const {
  if (!domains.empty()) return domains.front();
  engine::Log::Error("Error !!");
  return nullptr;
}

}  // namespace Tolvane
