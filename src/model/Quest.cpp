/*
 * Defines the constructor and destructor in one place, both defaulted.
 */
#include "model/Quest.h"

namespace Tolvane::Mirel::Data::Entity {

Quest::Quest() = default;
Quest::~Quest() = default;

}  // namespace Tolvane::Mirel::Data::Entity
