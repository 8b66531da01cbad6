#include "rules/Storyinfohelper.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

void Storyinfohelper::Describe(engine::TypeInfo<Storyinfohelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
