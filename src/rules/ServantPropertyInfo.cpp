#include "rules/ServantPropertyInfo.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void ServantPropertyInfo::Describe(engine::TypeInfo<ServantPropertyInfo>&) {}

}  // namespace Tolvane
