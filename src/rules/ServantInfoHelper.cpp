#include "rules/ServantInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ServantInfoHelper::Describe(engine::TypeInfo<ServantInfoHelper>& type) {
  DescribeEquipment(type);
  DescribeExp(type);
  DescribeFavour(type);
  DescribeBrowsing(type);
  DescribeTeam(type);
}

}  // namespace Tolvane::Mirel::Data::Entity
