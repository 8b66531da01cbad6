// A snapshot of a caster's numbers, for effects that come after the caster has changed or died.
#pragma once

#include <memory>

#include "battle/skills/PropertiesVO.h"

namespace Tolvane {

struct BuffSourcePropDTO {
  PropertiesVO buffSourceVO;
  int buffLevel = 0;
  int camp = 0;

  static std::shared_ptr<const BuffSourcePropDTO> CreateBuffSourceWrapper(PropertiesVO vo, int level, int camp) {
    return std::make_shared<const BuffSourcePropDTO>(BuffSourcePropDTO{std::move(vo), level, camp});
  }
};

}  // namespace Tolvane
