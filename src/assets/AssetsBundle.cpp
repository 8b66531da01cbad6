#include "assets/AssetsBundle.h"

#include "core/_Document.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"

namespace Tolvane {

using engine::Files;

AssetsBundle& AssetsBundle::GetInstance() { return engine::Services::Get<AssetsBundle>(); }

std::optional<std::string> AssetsBundle::GetAssetsBundle(const std::string& path) const {
  if (!_Document::isCDNLoad()) return std::nullopt;
  auto copy = Files::Inside(Files::PersistentPath(), path);
  return copy && Files::Exists(*copy) ? copy : std::nullopt;
}

}  // namespace Tolvane
