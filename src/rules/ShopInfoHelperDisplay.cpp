// How shops show prices and goods.
#include "rules/ShopInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ShopInfoHelper::DescribeDisplay(engine::TypeInfo<ShopInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
