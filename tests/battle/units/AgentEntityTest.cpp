#include "battle/units/AgentEntity.h"

#include <gmock/gmock.h>

#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/buffs/bullets/BulletPartFactory.h"
#include "battle/buffs/bullets/Emit.h"
#include "battle/buffs/bullets/retired/Movers.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/AgentVO.h"
#include "engine/content/Template.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestCasts.h"
#include "support/TestField.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

constexpr int64_t kSource = 1, kOnSpawn = 2, kOnHit = 3, kOnExpiry = 4, kSlowHit = 5;
constexpr const char* kModel = "effects/bullet";

// Counts what the mover components report.
struct ListeningAgent : AgentEntity {
  void OnHitTarget() override { ++targetHits; }
  void OnHitBlock() override { ++blockHits; }
  int targetHits = 0, blockHits = 0;
};

// The caster stands at the origin and faces +z; its target stands at (0, 0, 6).
class AgentEntityTest : public testing::Test {
 protected:
  AgentEntityTest() {
    engine::TypeRegistry::Instance().Add<ListeningAgent>("Tolvane.ListeningAgent");
    for (const int64_t id : {kSource, kOnSpawn, kOnHit, kOnExpiry})
      TestCasts::AddSkill(id, 0, SkillProperty::TYPE_PASSIVE);
    TestCasts::AddSkill(kSlowHit, 0.5f, SkillProperty::TYPE_PASSIVE);
    field_.Steps(1);
    caster_->currentTarget = target_;
    cast_ = caster_->ReleaseSkill(kSource);
    cast_->releaseTarget = {.type = Target::TYPE_ENTITY, .entities = {target_}};
  }

  static AgentVO Record(std::string_view motion) {
    return {.ID = 7,
            .spellCastSpawnID = kOnSpawn,
            .spellCastHitID = kOnHit,
            .spellCastDeadID = kOnExpiry,
            .prefab = kModel,
            .spawn_type = 1,
            .spawn_argu1 = 1,
            .motionId = std::string(motion),
            .speed = 900,
            .hit_distance = 0.5f,
            .life_time = std::numeric_limits<float>::max(),
            .destroy_by_hit_num = 1};
  }

  Ref<ListeningAgent> Create(const AgentVO& record, Ref<SceneObject> body = SceneObject::Create("agent")) {
    if (BulletFactory::SaveTPL(record.motionId))
      BulletFactory::SaveBullet(BulletFactory::PoolId(record.motionId, kModel), kModel);
    const Ref<ListeningAgent> agent = body->Add<ListeningAgent>();
    agent->agentVO = std::make_shared<AgentVO>(record);
    agent->lifeTime = record.life_time;
    agent->sourceSkill = cast_;
    agent->castYY = false;
    agent->SetMaster(caster_);
    agent->currentTarget = target_;
    agent->RotateTo(agent->PositionAt());
    casts_.Watch(*agent);
    return agent;
  }

  TestField field_;
  TestCasts casts_;
  Ref<TestUnit> caster_ = field_.AddUnit({0, 0, 0});
  Ref<unit::MonsterEntity> target_ = field_.AddMonster({0, 0, 6});
  std::shared_ptr<Skill> cast_;
};

TEST_F(AgentEntityTest, ItsBulletHitsReleasesItsSkillCompletesAndIsGone) {
  for (const char* motion : {"line", "curve"}) {
    SCOPED_TRACE(motion);
    const int before = casts_[kOnHit];
    const Ref<AgentEntity> agent = Create(Record(motion));
    ASSERT_TRUE(field_.StepUntil([&] { return casts_[kOnHit] > before; }));
    EXPECT_NEAR(agent->feetPosition().z, 6, 0.5) << "its skill acts where the bullet is";
    EXPECT_THAT(AgentEntity::dic(7), testing::SizeIs(1));

    field_.Steps(10);
    EXPECT_FALSE(agent || engine::Find("bullet"));
    EXPECT_EQ(casts_[kOnHit], before + 1);
    EXPECT_THAT(AgentEntity::dic(7), testing::IsEmpty());
  }
  EXPECT_EQ(casts_[kOnSpawn], 2);
  EXPECT_EQ(casts_[kOnExpiry], 0);
}

TEST_F(AgentEntityTest, ItsHitSkillRunsOnceForAHitGroupAndOneAtATime) {
  const auto bulletOf = [](const char* group) {
    auto bullet = BulletPartFactory::CreateBullet(nullptr, nullptr, "");
    bullet->groupID = group;
    return bullet;
  };
  const auto left = bulletOf("fan"), right = bulletOf("fan"), single = bulletOf("");
  AgentVO record = Record(AgentEntity::MOVEMENT_TYPE_STAY);
  const Ref<AgentEntity> quick = Create(record);
  record.spellCastHitID = kSlowHit;
  const Ref<AgentEntity> slow = Create(record);
  field_.Steps(1);

  for (Bullet* bullet : {left.get(), right.get(), single.get(), single.get()}) {
    quick->OnHit(bullet);
    field_.Steps(3);
  }
  EXPECT_EQ(casts_[kOnHit], 3);

  slow->OnHit(single.get());
  slow->OnHit(left.get());
  EXPECT_EQ(slow->hitBullet, single.get());
  field_.Steps(20);
  slow->OnHit(left.get());
  field_.Steps(1);
  EXPECT_EQ(casts_[kSlowHit], 2);
}

TEST_F(AgentEntityTest, AfterARefusedSkillTheNextBulletOfTheFanHits) {
  constexpr int64_t kUnknown = 404;
  AgentVO record = Record(AgentEntity::MOVEMENT_TYPE_STAY);
  record.spellCastHitID = kUnknown;
  const Ref<AgentEntity> agent = Create(record);
  field_.Steps(1);
  const auto bullet = BulletPartFactory::CreateBullet(nullptr, nullptr, "");
  bullet->groupID = "fan";
  agent->OnHit(bullet.get());
  record.spellCastHitID = kOnHit;
  agent->agentVO = std::make_shared<AgentVO>(record);
  agent->OnHit(bullet.get());
  field_.Steps(1);
  EXPECT_EQ(casts_[kOnHit], 1);
}

TEST_F(AgentEntityTest, AfterAHitItAimsAtTheNextTargetOrEnds) {
  AgentVO record = Record("line");
  record.destroy_by_hit_num = 9;
  record.target_type = SelectorUtil::TYPE_TARGET_MASTER_TARGET;
  const Ref<AgentEntity> agent = Create(record);
  const Ref<Entity> next = field_.AddMonster({6, 0, 6});
  caster_->currentTarget = next;
  ASSERT_TRUE(field_.StepUntil([&] { return agent->currentTarget == next; }));

  caster_->currentTarget = nullptr;
  EXPECT_TRUE(field_.StepUntil([&] { return !agent; }));
  EXPECT_EQ(casts_[kOnHit], 2);
}

TEST_F(AgentEntityTest, WhenItsTimeIsUp) {
  const struct {
    std::string_view motion;
    bool ends;
  } cases[] = {
      {AgentEntity::MOVEMENT_TYPE_STAY, true}, {"", true}, {"line", true}, {AgentEntity::MOVEMENT_TYPE_STAY3, false}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.motion);
    AgentVO record = Record(each.motion);
    record.life_time = 0.3f;
    const int before = casts_[kOnExpiry];
    const Ref<AgentEntity> agent = Create(record);
    field_.Steps(5);
    PausePool::PauseSkill();
    field_.Steps(30);
    PausePool::ResumeSkill();
    ASSERT_TRUE(agent) << "its time rests in a pause";
    field_.Steps(15);
    EXPECT_EQ(!agent, each.ends);
    EXPECT_EQ(casts_[kOnExpiry] - before, each.ends ? 1 : 0);
  }
}

// As scripts do, so that the skill of a hit can run to its end.
TEST_F(AgentEntityTest, OneWhoseEndIsHeldBackGoesAsSoonAsItMay) {
  for (const std::string_view motion : {AgentEntity::MOVEMENT_TYPE_STAY, std::string_view("line")}) {
    SCOPED_TRACE(motion);
    AgentVO record = Record(motion);
    record.life_time = 0.3f;
    const Ref<AgentEntity> agent = Create(record);
    agent->SetCanNotDieFlag(true);
    field_.Steps(30);
    ASSERT_TRUE(agent);
    agent->SetCanNotDieFlag(false);
    field_.Steps(2);
    EXPECT_FALSE(agent);
  }
}

TEST_F(AgentEntityTest, OneThatClingsFollowsItsTargetUntilThatDies) {
  const Ref<AgentEntity> agent = Create(Record(AgentEntity::MOVEMENT_TYPE_STAY3));
  target_->Owner()->SetPosition({3, 0, 3});
  field_.Steps(2);
  EXPECT_THAT(agent->Owner()->Position(), IsAt(Vec3(3, 1, 3)));
  target_->ExecKillMe();
  field_.Steps(1);
  EXPECT_FALSE(agent);
}

TEST_F(AgentEntityTest, ItTakesItsBulletsAlongHoweverItEnds) {
  const Ref<AgentEntity> destroyed = Create(Record("line")), orphan = Create(Record("line"));
  field_.Steps(3);
  engine::Destroy(destroyed->Owner());
  caster_->ExecKillMe();
  field_.Steps(1);
  EXPECT_FALSE(orphan || engine::Find("bullet"));
}

TEST_F(AgentEntityTest, OneThatCannotFlyEndsAtOnce) {
  const engine::TestLog log;
  const Ref<AgentEntity> first = Create(Record("unknown")), second = Create(Record("unknown"));
  const Ref<AgentEntity> aimless = Create(Record("curve"));
  aimless->currentTarget = nullptr;
  field_.Steps(1);
  EXPECT_FALSE(first || second);
  EXPECT_EQ(log.Count("ends at once"), 1);
  EXPECT_TRUE(field_.StepUntil([&] { return !aimless; }, 10));
}

TEST_F(AgentEntityTest, AnyActionMayBeThatOfItsSpawn) {
  AgentVO record = Record("line");
  record.spawnAction = "attack";
  const Ref<SceneObject> figure = TestField::MakeFigure("servant", {0, 0, 0});
  const Ref<AgentEntity> agent = Create(record, figure);
  figure->SetActive(true);
  field_.Steps(6);
  EXPECT_FALSE(agent->emit);
  field_.Steps(6);
  EXPECT_TRUE(agent->emit);
}

TEST_F(AgentEntityTest, OneThatCannotPlayItsDeathIsGoneAtOnce) {
  AgentVO record = Record(AgentEntity::MOVEMENT_TYPE_STAY);
  record.deadAction = "dead_normal";
  const Ref<AgentEntity> agent = Create(record);
  field_.Steps(1);
  agent->ExecDeath();
  field_.Steps(2);
  EXPECT_FALSE(agent);
}

TEST_F(AgentEntityTest, AHitThatEndsItsSpawnDoesNotLaunchItAgain) {
  const Ref<AgentEntity> agent = Create(Record("line"));
  field_.Steps(2);
  const Ref<Bullet> bullet = agent->emit->GetSingleBullet();
  agent->PlayBeaten();
  field_.Steps(2);
  EXPECT_TRUE(bullet);
  EXPECT_EQ(casts_[kOnSpawn], 1);
}

TEST_F(AgentEntityTest, ItBelongsToTheHeroThroughAnyChainOfMasters) {
  const Ref<AgentEntity> agent = Create(Record(""));
  EXPECT_FALSE(AgentEntity::IsHerosAgent(*agent));
  caster_->SetMaster(field_.AddHero({9, 0, 0}));
  EXPECT_TRUE(AgentEntity::IsHerosAgent(*agent));
}

TEST_F(AgentEntityTest, WhereItAppearsAndWhichWayItFaces) {
  const struct {
    AgentVO record;
    Vec3 position, forward;
  } cases[] = {
      {{.spawn_type = 1, .spawn_argu1 = 2, .spawn_argu2 = 250, .spawn_argu3 = 50, .spawn_direction = 4},
       {2.5f, 0.5f, 6},
       {-1, 0, 0}},
      {{.spawn_type = 2, .spawn_argu1 = 1, .spawn_argu2 = 199, .spawn_argu3 = 90, .spawn_direction = 2},
       {1, 0.1f, 0},
       {-1, 0, 0}},
      {{.spawn_type = 1, .spawn_argu1 = 9, .spawn_direction = 3, .spawn_angle = 90}, {0, 0, 0}, {-1, 0, 0}},
      {{.spawn_type = 9, .spawn_direction = 9, .spawn_angle = 90}, {0, 0, 0}, {0, 0, 1}},
      {{.center_type = 1, .radius = 2, .right_angle = 90, .orientation_type = 2}, {2, 0, 0}, {1, 0, 0}},
      {{.center_type = 2, .radius = 2, .orientation_type = 1, .orientation_angle = 180}, {0, 0, 8}, {0, 0, -1}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(&each - cases);
    const Ref<AgentEntity> agent = Create(each.record);
    EXPECT_THAT(agent->Owner()->Position(), IsAt(each.position));
    EXPECT_THAT(agent->Owner()->Forward(), IsAt(each.forward));
  }

  const Ref<AgentEntity> agent = Create(cases[0].record);
  agent->RotateTo(agent->PositionAt(std::array{2, 250, 0, -150}), std::array{1, 90});
  EXPECT_THAT(agent->Owner()->Position(), IsAt(Vec3(2, 0, 5))) << "whole metres";
  EXPECT_THAT(agent->Owner()->Forward(), IsAt(Vec3(1, 0, 0)));
}

TEST_F(AgentEntityTest, AServantKeepsToThisSideOfWalls) {
  const auto placeOf = [&](int positionType) {
    return Create({.position_type = positionType, .center_type = 1, .radius = 3, .right_angle = 90})->feetPosition();
  };
  caster_->collider()->SetEnabled(false);
  field_.AddWall({2, 0, 0}, {1, 2});
  EXPECT_THAT(placeOf(1), IsAt(Vec3(-3, 0.1f, 0)));
  EXPECT_THAT(placeOf(2), IsAt(Vec3(1.5f, 0, 0)));
  EXPECT_THAT(placeOf(7), IsAt(Vec3(1.5f, 0, 0)));

  field_.AddWall({-2, 0, 0}, {1, 2});
  EXPECT_GT(std::abs(placeOf(1).z), 1) << "an empty place off both walls";
}

TEST_F(AgentEntityTest, MoversCarryItToItsTarget) {
  AgentVO record = Record("");
  record.spawn_argu3 = 100;
  record.max_palstance = 30;
  record.hit_distance = 1.2f;
  for (const char* kind : {"LinearMotion", "LinearMotion2", "LinearMotion3", "SwirlMotion", "TraceMotion",
                           "RoundMotion", "EjectionMotion", "ProjectileMotion", "GroupTraceMotion"}) {
    SCOPED_TRACE(kind);
    const Ref<ListeningAgent> agent = Create(record);
    const Ref<Mover> mover = agent->Owner()->Add(*engine::TypeRegistry::Instance().Find(kind)).As<Mover>();
    if (const Ref<LinearMotion2> steered = mover.As<LinearMotion2>()) steered->spd = 10;
    mover->StartMoveToTarget(agent, target_);
    for (int i = 0; i < 400 && agent->targetHits == 0; ++i) mover->DoMotion();
    EXPECT_EQ(agent->targetHits, 1);
    EXPECT_EQ(agent->blockHits, 0);
    EXPECT_NEAR(agent->Owner()->Position().z, 6, 1.5);

    mover->ResetTarget(nullptr);
    mover->DoMotion();
  }
}

TEST_F(AgentEntityTest, MoversThatStay) {
  const Ref<ListeningAgent> paused = Create(Record(""));
  const Vec3 home = paused->Owner()->Position();
  const auto holder =
      engine::ParseTemplate(R"({"name": "a", "components": [{"type": "RoundMotion", "isPaused": true}]})");
  const Ref<Mover> circler = engine::Instantiate(holder, paused->Owner())->Get<RoundMotion>();
  circler->StartMoveToTarget(paused, target_);
  circler->DoMotion();
  EXPECT_EQ(paused->Owner()->Position(), home);

  AgentVO record = Record("");
  record.spawn_argu2 = 250;
  const Ref<ListeningAgent> agent = Create(record);
  const Ref<Mover> follower = agent->Owner()->Add<StayMotion>(), watcher = agent->Owner()->Add<StayMotion2>();
  for (const Ref<Mover>& mover : {follower, watcher}) {
    mover->StartMoveToTarget(agent, target_);
    mover->DoMotion();
  }
  EXPECT_THAT(agent->Owner()->Position(), IsAt(Vec3(2, 0, 6)));
  EXPECT_EQ(agent->targetHits, 0);
  watcher->ResetTarget(nullptr);
  watcher->DoMotion();
  EXPECT_EQ(agent->targetHits, 1);
}

}  // namespace
}  // namespace Tolvane
