#include "model/bag/ObservableSingleItem.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ObservableSingleItem::Describe(engine::TypeInfo<ObservableSingleItem>& type) {
  using Self = ObservableSingleItem;
  type.Property("ID", &Self::ID, nullptr).Property("Max", &Self::Max, nullptr);
  PROPERTY(Num);
}

}  // namespace Tolvane::Mirel::Data::Entity
