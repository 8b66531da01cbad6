// The servant list's argument record.
#pragma once

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct ServantListUIData : UIDataBase {
  bool isFromQuest = false;  // the task screen stays on the back stack
  bool isToWeapon = false;
};

}  // namespace Tolvane::Mirel::View::Panel
