// Which buttons the tutorial hides or disables.
// Incomplete: reads no configuration.
#pragma once

#include <map>

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {

enum class UIConfigState { Normal, Invisible, Disable };

class UIConfigItemManager {
 public:
  static UIConfigItemManager& GetInstance() { return engine::Services::Get<UIConfigItemManager>(); }

  UIConfigState GetUIConfigState(int id) const { return states.contains(id) ? states.at(id) : UIConfigState::Normal; }

  std::map<int, UIConfigState> states;  // by UIBtnType
};

}  // namespace Tolvane::Mirel::Guide
