// The pause window's page of enemies, and the details of the selected one.
#pragma once

#include "battle/hud/pause/EnemyList.h"
#include "battle/hud/pause/UIBattlePausePage.h"

namespace Tolvane {

// A monster's entry in the handbook: its name, how it fights, four grades and its skills.
class UIPageMonsterInfo : public HudWindow {
 public:
  void DrawView(int64_t sID, bool sIsShowInfo, bool sIsShowSkill);  // before it has started, this only notes the id
  void btnSkill(const std::vector<std::string>& sArg);              // the skill's index, and the number of skills

  void Start() override;
  static void Describe(engine::TypeInfo<UIPageMonsterInfo>& type);

 private:
  void DrawGrades(const TypeCsvMobHandbook* book) const;
  void DrawSkillButtons();
  void SelectSkill(int index) const;
  void DrawSkill(const TypeCsvSpell* spell) const;

  int64_t id_ = 0;
  std::vector<int64_t> spells_;
  std::vector<Ref<SceneObject>> btnSkillList_;  // from the right, where the last skill stands
};

class UIBattlePausePageMonster : public UIBattlePausePage {
 public:
  void icon(const std::vector<std::string>& sArg);

  void Start() override;
  static void Describe(engine::TypeInfo<UIBattlePausePageMonster>& type);

 private:
  void DrawIcons();
  void DrawSweepHint() const;
  void animMonsterView() const;

  EnemyList listEntity_;
  Ref<UIPageMonsterInfo> viewInfo_;  // lies below the page, and goes with it
};

}  // namespace Tolvane
