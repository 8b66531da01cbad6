#include "model/shop/DrawArgu.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void DrawArgu::Describe(engine::TypeInfo<DrawArgu>& type) {
  type.Constructor<>();
  FIELDS(type, actID);
}

}  // namespace Tolvane
