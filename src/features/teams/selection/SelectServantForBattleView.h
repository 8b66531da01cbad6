// The team screen's link to the player's servants, and what it shows of each.
#pragma once

#include "features/servants/ServantListManager.h"

namespace Tolvane {

namespace Mirel::Playmode {
class BasicPlayMode;
}

class SelectServantForBattleView : public ServantListManagerViewBase {};

// All play modes show the same.
struct SelectViewType {
  enum class PropertyType { isShow, noShow };
  enum class HpType { isShow, noShow };
  struct Mode {
    PropertyType propery;
    HpType hp;
  };
  struct StoryMode : Mode {
    StoryMode() : Mode{PropertyType::isShow, HpType::noShow} {}
  };

  explicit SelectViewType(const Mirel::Playmode::BasicPlayMode&) {}

  Mode mode = StoryMode();
};

}  // namespace Tolvane
