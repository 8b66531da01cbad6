// Tells where an item is found: in levels, which it also sweeps, and in shops.
// Incomplete: has no template and draws nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class ForgeInfo;

class AcquiringWay : public UIPanelSingle {
 public:
  static inline Ref<AcquiringWay> current;

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::shared_ptr<ForgeInfo>& info) { OpenPanel(UIDataPtr()); }
  void SweepSuccessful() {}  // the sweep that it asked for has ended
};

}  // namespace Tolvane::Mirel::View::Panel
