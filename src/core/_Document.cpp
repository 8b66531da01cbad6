#include "core/_Document.h"

#include <optional>

#include "config/StreamingAssetReader.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Content {
  std::optional<bool> isCDNLoad;  // not looked yet
};

}  // namespace

bool _Document::isCDNLoad() {
  if (!engine::Services::Get<Content>().isCDNLoad) JudgeIsCDNLoad();
  return *engine::Services::Get<Content>().isCDNLoad;
}

void _Document::JudgeIsCDNLoad() {
  auto list = StreamingAssetReader::getInstance().LoadFileBySAPath("/m.assets_list.txt");
  engine::Services::Get<Content>().isCDNLoad = list && !list->empty();
}

}  // namespace Tolvane
