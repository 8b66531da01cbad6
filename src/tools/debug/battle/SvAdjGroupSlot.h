// The panel in which a developer sets by hand what a servant of a simulated team has reached.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/KitColors.h"

#include "tools/leveleditor/tables/AblitySettings.h"

namespace Tolvane {

class ButtonEx;

// A number within a range, shown by a label, which is red while the number differs from the one that was shown first.
class AdjustedValue {
 public:
  constexpr AdjustedValue(int min, int max, int current) : min(min), max(max), current_(current) {}
  AdjustedValue(const AdjustedValue&) = delete;

  int Get() const { return current_; }
  operator int() const { return current_; }
  AdjustedValue& operator=(int value);
  bool IsDirty() const { return hasBaseline_ && current_ != baseline_; }
  void Reset();  // the next number that it gets is the first one again

  const int min, max;
  Ref<engine::Label> label;

 private:
  int current_, baseline_ = 0;
  bool hasBaseline_ = false;
};

// It is hidden until something is shown in it.
class SvAdjGroupSlot : public engine::Component {
 public:
  static constexpr Color origColor = Kit::kWhite, dirtyColor = Kit::kRose;

  void show(int s, int r, int lv, int eq);
  void show(int s, int r, int lv, int starPoint, int activeSkillLv, int passiveSkillLv, int weaponLv,
            int weaponPromoteLv, int weaponSkillPromoteLv);
  void Reset();  // the next number of each value counts as unchanged
  int dirtyCounter() const;
  bool isDirty() const { return dirtyCounter() > 0; }
  std::string GetSvStateStr() const;  // logs the state and returns nothing

  LevelDesign::ServantAblitySetting setting;  // the designers', for what the slot does not show
  AdjustedValue star{1, 5, 0}, rank{1, 8, 0}, lv{1, 40, 0}, eq{0, 6, 0};
  AdjustedValue activeSkillLv{1, 50, 0}, startPoint{0, 8, 0}, passiveSkill{1, 50, 1};
  AdjustedValue weaponLv{1, 15, 1}, wpPromoteLv{1, 6, 1}, wpSkillPromoteLv{1, 2, 1};

  // One step up or down
  void starAdd() { star = star + 1; }
  void starSub() { star = star - 1; }
  void rankAdd() { rank = rank + 1; }
  void rankSub() { rank = rank - 1; }
  void lvAdd() { lv = lv + 1; }
  void lvSub() { lv = lv - 1; }
  void siAdd() { activeSkillLv = activeSkillLv + 1; }
  void siSub() { activeSkillLv = activeSkillLv - 1; }
  void slAdd() { startPoint = startPoint + 1; }
  void slSub() { startPoint = startPoint - 1; }
  void ps1Add() { passiveSkill = passiveSkill + 1; }
  void ps1Sub() { passiveSkill = passiveSkill - 1; }
  void wpAdd() { weaponLv = weaponLv + 1; }
  void wpSub() { weaponLv = weaponLv - 1; }
  void wpmAdd() { wpPromoteLv = wpPromoteLv + 1; }
  void wpmSub() { wpPromoteLv = wpPromoteLv - 1; }
  void wspmAdd() { wpSkillPromoteLv = wpSkillPromoteLv + 1; }
  void wspmSub() { wpSkillPromoteLv = wpSkillPromoteLv - 1; }

  Ref<engine::Label> starValLabel, rankValLabel, lvValLabel, eqValLabel, activeSkillValLabel, starPointValLabel;
  Ref<engine::Label> passiveSkillValLabel, wpValLabel, wpmValLabel, wspmValLabel;
  Ref<ButtonEx> starAddBtn, starSubBtn, rankAddBtn, rankSubBtn, lvAddBtn, lvSubBtn, enAddBtn, enSubBtn;
  Ref<ButtonEx> activeSkillAddBtn, activeSkillSubBtn, starPointAddBtn, starPointSubBtn, passiveSkillAddBtn,
      passiveSkillSubBtn;
  Ref<ButtonEx> wpAddBtn, wpSubBtn, wpmAddBtn, wpmSubBtn, wspmAddBtn, wspmSubBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<SvAdjGroupSlot>& type);

 private:
  std::array<AdjustedValue*, 10> Values();
};

// Turns a set of check boxes into a list of at most four servants. The box "101" stands for servant 1.
class SvCheckBox : public engine::Component {
 public:
  void OnTrySelectNewSVIcon();  // for the box that has just changed

  std::vector<int> selectedSVList;   // in the order of choosing
  Ref<engine::TextInput> svIDInput;  // shows them

  static void Describe(engine::TypeInfo<SvCheckBox>& type);
};

}  // namespace Tolvane
