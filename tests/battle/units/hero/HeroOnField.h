// The real hero, with its shipped body and weapons, in a running fight on the test field.
#pragma once

#include <gmock/gmock.h>

#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Skill.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"
#include "battle/units/hero/HeroEntity.h"
#include "support/TestBattle.h"
#include "support/TestCombat.h"
#include "support/TestField.h"

namespace Tolvane {

class HeroOnField : public testing::Test {
 protected:
  static constexpr int kSecond = 30;  // steps
  static constexpr auto& kServants = TestCombat::kServants;
  static constexpr auto& kWeapons = TestCombat::kWeapons;

  HeroOnField() {
    Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
    using Team = Mirel::Level::BattlePlayerSettingManager;
    const Team::SvUIInfo team[] = {
        {kServants[0], kWeapons[0]}, {kServants[1], kWeapons[1]}, {kServants[2], kWeapons[2]}};
    Team::GetInstance().SetAllServants(team);
    TestCombat::Store();
  }

  // At the origin, facing +z, and past the search window in which it would attack by itself.
  void EnterHero() {
    hero = TestCombat::EnterHero();
    hero->SetEnableAIProxy(false);
    hero->skillDelegate += [this](const SkillEvent& event) {
      if (event.type == SkillEvent::TYPE_SKILL_START) casts.push_back({event.skillID, event.target});
    };
    field.BeginFight();
    field.Steps(1);
  }

  BuildPowerAndSharp& Gauges() const { return hero->GetBuildPowerAndSharp(); }
  bool StepUntilCast() {
    return field.StepUntil([this, before = casts.size()] { return casts.size() > before; });
  }

  struct Cast {
    int64_t skillID;
    Ref<Entity> target;
  };
  std::vector<Cast> casts;  // that the hero has started
  TestField field{{.shippedTables = true}};
  Ref<HeroEntity> hero;
};

}  // namespace Tolvane
