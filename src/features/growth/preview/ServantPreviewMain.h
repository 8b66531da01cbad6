// The preview of a servant that the player does not own yet, with the weapons that would bring it.
#pragma once

#include "features/growth/preview/ServantShowPanel.h"

namespace Tolvane::Mirel::View::Panel {

// Shows ServantInfoHelper::CurrentPreviewSV.
class ServantPreviewMain : public ServantShowPanel {
 public:
  ServantHub& Hub() const override { return ServantPreviewEvent::GetInstance(); }
  void OpenPanel(UIDataPtr data) override;
  void BindData() override;
  void UpdatePanel() override;
  void OpenWeaponPanel(int64_t weaponID);

  Ref<engine::Sprite> debrisIcon, debrisBar;
  Ref<engine::Label> debrisLabel, weaponLevelLabel, hintLabel;
  Ref<UIPanelSingleContainer> weaponIcons;
  Ref<LoadUIPanelSingle> spellLoader, propLoader;
  Ref<ButtonEx> spellButton, propButton, prevButton, nextButton;
  int stoneCount = 0, needStone = 0;  // pieces of the servant: held, and asked for by the weapon's recipe
  std::shared_ptr<SingleWeaponInfo> weaponInfo;
  std::shared_ptr<SingleServantInfo> servantInfo;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantPreviewMain>& type);

 private:
  std::vector<Tab> Tabs() const override {
    return {{"Spell", spellButton, spellLoader}, {"Prop", propButton, propLoader}};
  }
  void ShowPieces();
  void ShowWeapons();
};

}  // namespace Tolvane::Mirel::View::Panel
