#include "model/bag/UIRawResData.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::View::Panel {

void UIRawResData::Describe(engine::TypeInfo<UIRawResData>& type) {
  using Self = UIRawResData;
  type.Field("OriginID", &Self::OriginID).Field("OriginType", &Self::OriginType);
  type.Field("OriginValue", &Self::OriginValue).Field("OriginNum", &Self::OriginNum);
}

}  // namespace Tolvane::Mirel::View::Panel
