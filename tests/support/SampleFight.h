// A fight of the sample hero against sample monsters, from the shipped replies, tables, models and trees.
#pragma once

#include <string>

#include "support/TestField.h"

namespace Tolvane {

// No level runs: the hero stands at the origin with its first weapon, and the test places the monsters.
class SampleFight : public TestField {
 public:
  static constexpr int64_t kSlime = 5001;
  static constexpr int64_t kWarden = 5003;

  explicit SampleFight(TestFieldOptions options = {}, int idleStepsBefore = 0);

  Ref<unit::MonsterEntity> Spawn(int64_t monsterId, Vec3 position);  // it plays its spawn, then borrows its tree

  Ref<HeroEntity> hero;
};

}  // namespace Tolvane
