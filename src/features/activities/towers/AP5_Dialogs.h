// The dialogs of the festival's towers, rule 5.
#pragma once

#include "features/activities/towers/AGMF_Dialogs.h"

namespace Tolvane::Mirel::View::Panel {

struct AP5_KeyData;

class AP5_BuffDetailPanel : public AGMF_BuffDetailPanel {
  const char* Texts() const override { return "Activity5Intelligence"; }
};

class AP5_ResetConfirmPanel : public AGMF_ConfirmPanel {
  Terms TermsOf(int levelProgress) const override;
};

// Asks whether the player pays the keys that open the summit.
class AP5_UnlockUpperTipsPanel : public ConfirmPanel {
 public:
  using ConfirmPanel::OpenPanel;
  void OpenPanel(const std::vector<std::shared_ptr<AP5_KeyData>>& keyDataList, Function yesEventCallBack,
                 Function noEventCallBack);

  Ref<UIPanelSingleContainer> keys;

  static void Describe(engine::TypeInfo<AP5_UnlockUpperTipsPanel>& type);
};

// Asks whether the player gives the summit up.
class AP5_CloseUpperTipsPanel : public ConfirmPanel {
 public:
  using ConfirmPanel::OpenPanel;
  void OpenPanel(Function yesEventCallBack, Function noEventCallBack);

  Ref<engine::Label> desc2Label;

  static void Describe(engine::TypeInfo<AP5_CloseUpperTipsPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
