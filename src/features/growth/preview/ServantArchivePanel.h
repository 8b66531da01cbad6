// The archive: a servant as a card of the team shows it, with the weapon and outfit of that card.
#pragma once

#include "features/growth/preview/ServantShowPanel.h"
#include "features/growth/weapons/WeaponPages.h"

namespace Tolvane::Mirel::View::Panel {

class WeaponButtonItem;

class ServantArchivePanel : public ServantShowPanel {
 public:
  static inline Ref<ServantArchivePanel> s_Current;
  static Ref<ServantArchivePanel> GetInstance();  // created on first use; null without its template

  ServantHub& Hub() const override { return ServantArchiveEvent::GetInstance(); }
  void OpenPanel(UIDataPtr data) override;  // a BattleServantPreviewUIData; begins with the weapon's skills
  void UpdatePanel() override;

  Ref<LoadUIPanelSingle> spellLoader, weaponSpellLoader;
  Ref<ButtonEx> spellButton, weaponSpellButton;

  static void Describe(engine::TypeInfo<ServantArchivePanel>& type);

 private:
  std::vector<Tab> Tabs() const override {
    return {{"Spell", spellButton, spellLoader}, {"WeaponSpell", weaponSpellButton, weaponSpellLoader}};
  }
};

class SAP_WeaponSpell : public WDP_Skill {
 public:
  ServantHub& Hub() const override { return ServantArchiveEvent::GetInstance(); }
  void BindData() override;  // the card's weapon, or else the servant's first
  void UpdatePanel() override;
  void SwitchSkill(int skillIndex) override;

  Ref<WeaponButtonItem> weaponItem;
  Ref<engine::Label> weaponNameLabel, weaponDescLabel;

  static void Describe(engine::TypeInfo<SAP_WeaponSpell>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
