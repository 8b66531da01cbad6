// Skills without a script, and a count of how often a unit starts them.
#pragma once

#include <map>

#include "battle/skills/BattleEvents.h"
#include "battle/skills/SkillTPL.h"
#include "battle/units/Entity.h"
#include "support/TestBattle.h"

namespace Tolvane {

class TestCasts : public engine::Object {
 public:
  // Casts run only inside a battle.
  TestCasts() { Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>(); }

  // Aimed at its caster, and over after that time.
  static void AddSkill(int64_t id, float seconds, int spellType = SkillProperty::TYPE_ACTIVE) {
    SkillProperty property;
    property.id = id;
    property.SpellType = spellType;
    property.targetTypeNominal = SkillProperty::RELEASE_TARGET_SELECTION_TYPE_SELF;
    property.targetType1 = property.targetType = SkillProperty::RELEASE_TARGET_TYPE_UNIT;
    property.isDriveByAnimation = false;
    property.channelTime = seconds;
    SkillTPLManager::GetInstance().AddSkillTPL(std::make_shared<SkillTPL>(property));
  }

  void Watch(Entity& unit) { unit.skillDelegate += {this, &TestCasts::Note}; }
  int operator[](int64_t id) { return started_[id]; }

 private:
  void Note(const SkillEvent& event) { started_[event.skillID] += event.type == SkillEvent::TYPE_SKILL_START; }

  std::map<int64_t, int> started_;
};

}  // namespace Tolvane
