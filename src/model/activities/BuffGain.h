// Which of the player's buffs a reply raises.
#pragma once

#include <span>

#include "model/activities/ActivityPlayModeData.h"

namespace actionmod {
class ExtraInfo;
}

namespace Tolvane::Mirel::Data::Entity {

struct BuffLayers {
  int64_t id = 0;  // 0: none
  int layers = 0;
};

// A reply lists all buffs with their layers, and the screens show the first that differs from the player's record.
// These return it with the layers gained, so they are asked before the reply changes the record.
struct BuffGain {
  static BuffLayers Of(std::span<const BuffLayers> reply, const ActivityPlayModeData::Buffs& known);
  static BuffLayers InRule4(const actionmod::ExtraInfo& reply, const ActivityPlayModeData& record);
  // `difficult` is "1" for the lower tower and "2" for the upper one; without it there is no gain.
  static BuffLayers InRule5(const actionmod::ExtraInfo& reply, const ActivityPlayModeData& record,
                            const std::string& difficult, bool isspecial);
};

}  // namespace Tolvane::Mirel::Data::Entity
