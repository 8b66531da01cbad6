// What a piece of equipment is and brings, with the one thing that can be done with it now.
#pragma once

#include "features/growth/equipment/ForgeInfo.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class Article;
class ForgeStep;
class UIPanelSingleContainer;

class EquipInfo : public UIPanelBase {
 public:
  static inline Ref<EquipInfo> current;

  using UIPanelBase::OpenPanel;
  void OpenPanel(int64_t id, std::optional<int> slotNO);  // for a slot, or only to look at it
  void ClosePanel(Function action) override;              // also the forge
  void RefreshPanel();                                    // after a change in the bag or the slots
  void OpenForgeStepPanel();
  void CloseForgStep();
  void Use();             // puts it into its slot
  bool hasEquip() const;  // the slot is filled
  void HideAllButton();

  Ref<Article> forgeTarget;
  Ref<engine::Label> equipName, levelLimit, count, desc;
  Ref<UIPanelSingleContainer> propContainer;
  Ref<ForgeStep> forgeStepPanel;
  Ref<ButtonEx> wayButton, formulaButton, useButton, closeButton;  // one of them shows
  ForgeInfoPtr forgeInfo;
  std::optional<int> slotNO;

  void Awake() override;
  static void Describe(engine::TypeInfo<EquipInfo>& type);

 private:
  void ShowOnly(Ref<ButtonEx> button);
  void ShowCount();
  bool CanUse() const;  // the bag holds it, and its slot is empty
  Ref<ButtonEx> SourceButton() const;
};

}  // namespace Tolvane::Mirel::View::Panel
