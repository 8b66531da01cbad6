// Favour, and the outfits of servants and weapons.
#include "rules/ServantInfoHelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ServantInfoHelper::DescribeFavour(engine::TypeInfo<ServantInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
