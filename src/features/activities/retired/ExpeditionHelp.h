// Parts of the expedition that templates and scripts may use; its own screens do without them.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
struct BytesAsset;
}

namespace Tolvane::Mirel::View::Panel {

class ExpHelpPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;

  Ref<engine::Label> descLabel;  // in a scroll view
  Asset<BytesAsset> descText;

  static void Describe(engine::TypeInfo<ExpHelpPanel>& type);
};

struct ExpeditionController {
  static int CanOpenLevel(int64_t levelID) { return 0; }  // always
  static void Describe(engine::TypeInfo<ExpeditionController>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
