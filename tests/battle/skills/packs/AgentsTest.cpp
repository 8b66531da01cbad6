// The agents that the pack factory makes for a cast.
#include "battle/units/AgentEntity.h"
#include "support/TestDuel.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

class PackAgents : public TestDuel {
 protected:
  PackAgents() {
    TestCombat::StoreRows(R"(
      AgentInfos { ID: 1 Prefab: "effects/bullet" MotionId: "MOVEMENT_TYPE_STAY" SpawnType: 1 }
      AgentInfos { ID: 2 Prefab: "no/such/model" MotionId: "MOVEMENT_TYPE_STAY" })");
  }
  std::shared_ptr<Skill> CastOf(Ref<Entity> caster) { return caster->ReleaseSkill(kSkill); }
};

TEST_F(PackAgents, ServeTheUnitBehindTheirCasterWithACopyOfItsAttributes) {
  const Ref<AgentEntity> first = PackUtil::CreateSingleAgent(1, *CastOf(defender), {});
  field.Steps(1);
  defender->property.BPATK.SetBasicValue(5);
  const Ref<AgentEntity> second = PackUtil::CreateSingleAgent(1, *CastOf(first), {});
  EXPECT_EQ(second->Master(), defender);
  EXPECT_EQ(second->groupId, defender->groupId);
  EXPECT_EQ(std::pair(first->property.BPATK.GetValue(), second->property.BPATK.GetValue()), std::pair(100.f, 5.f));
}

TEST_F(PackAgents, TheOldestMakesRoomAtTheLimit) {
  std::vector<Ref<AgentEntity>> agents;
  for (int i = 0; i < 3; ++i) {
    agents.push_back(PackUtil::CreateSingleAgent(1, *CastOf(attacker), {.maxNum = 2}));
    field.Steps(1);
  }
  EXPECT_FALSE(agents[0]);
  EXPECT_EQ(AgentEntity::dic(1), (AgentEntity::Agents{agents[1], agents[2]}));
}

TEST_F(PackAgents, BadIdsCostOnlyTheirOwnAgent) {
  UtilLog::SetLogOpen(true);
  engine::TestLog log;
  PackUtil::CreateAgent(std::array<int64_t, 2>{0, 1}, *CastOf(attacker), {});
  PackUtil::CreateAgent(std::array<int64_t, 4>{1, 0, 2, 404}, *CastOf(attacker), {});
  field.Steps(1);
  EXPECT_EQ(AgentEntity::dic(1).size(), 1u);
  EXPECT_EQ(log.Count("Create Agent Error ."), 1);
}

}  // namespace
}  // namespace Tolvane
