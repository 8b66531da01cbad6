// One resource as item cells draw it.
// Incomplete: only the fields that rules fill.
#pragma once

#include "core/GlobalEnum.h"

namespace Tolvane::Mirel::View::Panel {

struct UIRawResData {
  int64_t OriginID = 0;
  GlobalEnum::ResType OriginType = GlobalEnum::ResType::Undefine;
  int64_t OriginValue = 0;
  int OriginNum = 0;

  bool operator==(const UIRawResData&) const = default;
  static void Describe(engine::TypeInfo<UIRawResData>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
