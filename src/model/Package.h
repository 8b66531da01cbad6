// The player's bag.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class Package : public engine::Object {};

}  // namespace Tolvane::Mirel::Data::Entity
