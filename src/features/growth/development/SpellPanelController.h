// The growth screen's part "Skill": the first two spells of the shown servant.
#pragma once

#include <string>

#include "features/growth/development/HubPanel.h"

namespace Tolvane {

class SingleServantSPellsView;
class Spell;

class SpellPanelController : public Mirel::View::Panel::HubPanel<Mirel::View::Panel::SingleServantEvent> {
 public:
  static inline Ref<SpellPanelController> current;

  void UpdatePanel() override;

  Ref<ButtonEx> spell1Btn, spell2Btn;
  Ref<engine::Sprite> image1, image2;
  Ref<SceneObject> imageLock1, imageLock2;
  Ref<SceneObject> imageSelectBg1, imageSelectBg2;
  Ref<engine::Label> name1, name2, level1, level2;
  Ref<engine::ScrollView> textScroll;
  Ref<engine::Label> _name, _nameLock, _spellText;
  Ref<SceneObject> _title, _titleLock;
  Ref<engine::Sprite> _rank;  // that opens the chosen spell
  std::string LOCK;           // the rule's latest answer
  int RANK = 0;
  std::string Text1, Text2;  // description and effect
  Ref<SingleServantSPellsView> view;

  void Awake() override;
  static void Describe(engine::TypeInfo<SpellPanelController>& type);

 private:
  std::shared_ptr<Spell> SpellAt(int place) const;
  bool IsLocked(const Spell& spell);
  void Select(int place);
  void ShowRow(int place);
  void ShowDetails(const Spell& spell);
};

// The same for the servant that is previewed, whom the player may not have.
class SpellShowView : public Mirel::View::Panel::UIPanelSingle {
 public:
  static inline Ref<SpellShowView> current;

  void UpdatePanel() override;

  Ref<ButtonEx> spell1Btn, spell2Btn;
  Ref<engine::Sprite> image1, image2;
  Ref<SceneObject> imageSelectBg1, imageSelectBg2;
  Ref<engine::Label> name1, name2;
  Ref<engine::ScrollView> textScroll;
  Ref<engine::Label> _name, _spellText;
  std::string Text1, Text2;

  void Awake() override;
  static void Describe(engine::TypeInfo<SpellShowView>& type);

 private:
  void Select(int place);
};

}  // namespace Tolvane
