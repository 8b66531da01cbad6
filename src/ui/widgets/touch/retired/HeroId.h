// Names the servant that stands on a team slot.
#pragma once

#include <string>

namespace Tolvane {

class HeroId : public engine::Component {
 public:
  std::string heroId;  // empty for a free slot

  static void Describe(engine::TypeInfo<HeroId>& type) { FIELDS(heroId); }
};

}  // namespace Tolvane
