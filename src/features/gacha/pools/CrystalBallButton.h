// A draw pool's crystal ball on the draw screen.
// Incomplete: neither moves nor shows its effects.
#pragma once

#include "features/gacha/DrawInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class CrystalBallButton : public UIPanelSingle {
 public:
  LuckDrawTypes drawType = LuckDrawTypes::Gold;  // of the pools that it shows

  static void Describe(engine::TypeInfo<CrystalBallButton>& type) { FIELDS(drawType); }
};

}  // namespace Tolvane::Mirel::View::Panel
