#include "model/ShopAllSets.h"

namespace Tolvane::Mirel::Data::Entity {

ShopAllSets::ShopAllSets() = default;
ShopAllSets::~ShopAllSets() = default;

}  // namespace Tolvane::Mirel::Data::Entity
