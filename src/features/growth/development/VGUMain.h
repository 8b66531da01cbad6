// The growth screen of an owned servant.
// Incomplete: has no template; it shows nothing, and its parts do not open.
#pragma once

#include "features/growth/development/ServantDevelopUIData.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// Its parts are "Main", "Summary", "Skill", "Property", "Star" and "Favor".
class VGUMain : public UIPanelSingle {
 public:
  static inline Ref<VGUMain> current;  // the live screen

  void OpenChildPanel(const std::string& childName) { currentPart = childName; }  // the open part: back to "Main"

  std::string currentPart;                                     // empty while the screen is closed
  std::shared_ptr<ServantDevelopUIData> servantDevelopUIData;  // until the part "Summary" has used it
};

}  // namespace Tolvane::Mirel::View::Panel
