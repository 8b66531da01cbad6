// Which role mirrors the server holds.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::LevelDesign {

// Has no list of its own as yet: it notes those that it hears of.
class MirrorIndex {
 public:
  static MirrorIndex& GetInstance() { return engine::Services::Get<MirrorIndex>(); }

  void MarkMirrorInfoAsExisted(int64_t mID) { existed.push_back(mID); }
  template <class RoleMirror>
  void ParseMirrorProtobufData(const RoleMirror& mrr) {
    for (int64_t id : mrr.rolemirrorids()) MarkMirrorInfoAsExisted(id);
  }

  std::vector<int64_t> existed;
};

}  // namespace Tolvane::LevelDesign
