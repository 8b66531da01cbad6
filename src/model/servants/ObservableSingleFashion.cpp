#include "model/servants/ObservableSingleFashion.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void ObservableSingleFashion::Describe(engine::TypeInfo<ObservableSingleFashion>& type) {
  type.Property("Id", &ObservableSingleFashion::Id, nullptr);
}

}  // namespace Tolvane::Mirel::Data::Entity
