#include "rules/ShopInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ShopInfoHelper::Describe(engine::TypeInfo<ShopInfoHelper>& type) { DescribeDisplay(type); }

}  // namespace Tolvane::Mirel::Data::Entity
