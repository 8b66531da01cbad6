// Which buttons of a screen the tutorial hides or disables. None are configured today.
#pragma once

#include <map>

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Guide {

enum class UIConfigState { Normal, Invisible, Disable };

class UIConfigItemManager {
 public:
  static UIConfigItemManager& GetInstance() { return engine::Services::Get<UIConfigItemManager>(); }

  UIConfigState GetUIConfigState(int id) const {
    const auto item = id2ConfigMap.find(id);
    return item == id2ConfigMap.end() ? UIConfigState::Normal : item->second;
  }

  std::map<int, UIConfigState> id2ConfigMap;  // by UIBtnType
};

}  // namespace Tolvane::Mirel::Guide
