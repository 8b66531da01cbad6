#include "battle/buffs/bullets/Bullet.h"

#include <gmock/gmock.h>

#include "battle/buffs/bullets/BulletFactory.h"
#include "battle/buffs/bullets/BulletTPL.h"
#include "battle/buffs/bullets/Emit.h"
#include "battle/buffs/bullets/HitListener.h"
#include "battle/buffs/bullets/MotionGroup.h"
#include "battle/pools/PoolCollection.h"
#include "battle/pools/SimpleObjectPool.h"
#include "engine/app/World.h"
#include "engine/physics/Collider.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

MATCHER_P2(IsNear, point, tolerance, "") {
  *result_listener << "at " << arg.x << ", " << arg.y << ", " << arg.z;
  return glm::distance(arg, point) <= tolerance;
}
auto IsAt(Vec3 point) { return IsNear(point, 0.02f); }

// Stands in for an agent.
struct Gunner : engine::Object, IBulletLogicDelegate {
  Ref<SceneObject> Shooter() const override { return body; }
  bool BulletsOutliveTarget() const override { return outlivesTarget; }
  void OnHit(const Ref<Bullet>&) override { ++hits; }
  void OnComplete() override {
    ++completions;
    emit = nullptr;
  }

  Ref<SceneObject> body = SceneObject::Create("gunner");
  std::shared_ptr<Emit> emit;
  bool outlivesTarget = false;
  int hits = 0, completions = 0;
};

std::string EmitOf(const std::string& id, const std::string& bullet, const std::string& attributes = "") {
  return fmt::format("<emit id='{}' {}><bullet>{}</bullet></emit>", id, attributes, bullet);
}

// The gunner stands at (0, 1, 0) and faces +z; the target's aim point is (0, 1, 10).
class BulletTest : public testing::Test {
 protected:
  void Load(const std::string& emits) {
    content_.Write("assetbundle/Config/xmlConf/motion.xml", "<motions>" + emits + "</motions>");
    Begin();
  }

  void Begin() {
    content_.Write("resources/arrow.template.json", R"({"name": "arrow"})");
    ASSERT_EQ(content_.Pack(), "");
    world_.emplace(engine::WorldOptions{.data = content_.Data()});
    log_.emplace();
    gunner_.emplace();
    gunner_->body->SetPosition({0, 1, 0});
    target_ = SceneObject::Create("target");
    target_->SetPosition({0, 0, 10});
  }

  Ref<Bullet> Fire(const std::string& id) {
    const std::string pool = BulletFactory::PoolId(id, "arrow");
    if (BulletFactory::SaveTPL(id)) BulletFactory::SaveBullet(pool, "arrow");
    gunner_->hits = gunner_->completions = 0;
    gunner_->emit = BulletFactory::GetEmit(pool);
    if (!gunner_->emit) return nullptr;
    gunner_->emit->Init({.speed = 15, .radius = 0.6f, .hitCount = 2});
    gunner_->emit->SetSource(*gunner_->body);
    gunner_->emit->FireTo(target_, &*gunner_);
    return gunner_->emit->GetSingleBullet();
  }

  Ref<Bullet> LoadAndFire(const std::string& bullet, const std::string& attributes = "") {
    Load(EmitOf("only", bullet, attributes));
    return Fire("only");
  }

  void Steps(int count) {
    for (int i = 0; i < count; ++i) {
      world_->Steps(1);
      if (gunner_->emit) gunner_->emit->Update();
    }
  }

  engine::TestContent content_;
  std::optional<engine::World> world_;
  std::optional<engine::TestLog> log_;
  std::optional<Gunner> gunner_;
  Ref<SceneObject> target_;
};

TEST_F(BulletTest, EveryMotionFliesItsPath) {
  const struct {
    const char* motion;
    int steps;
    Vec3 position;
    bool hasEnded = false;
  } cases[] = {
      {"<motion-line direction='TO_TARGET' speed='6'/>", 30, {0, 1, 6}},
      {"<motion-line direction='TO_TARGET' speed='SYS_SPD'/>", 10, {0, 1, 5}},
      {"<motion-line direction='TO_SKY' speed='3'/>", 30, {0, 4, 0}},
      {"<motion-line direction='TO_GROUND' speed='3'/>", 30, {0, -2, 0}},
      {"<motion-line direction='TO_FRONT' speed='3'/>", 30, {0, 1, -3}},
      {"<motion-line direction='TO_FRONT' speed='3' faceToStart='MOTION_START_TARGET'/>", 30, {0, 1, 3}},
      {"<motion-line speed='3'/>", 1, {0, 1, 0}, true},
      {"<motion-line direction='TO_TARGET' speed='3' acc='5'/>", 30, {0, 1, 3}},
      {"<motion-line direction='TO_TARGET' acc='6' accMax='6'/>", 30, {0, 1, 3.1f}},
      {"<motion-line direction='TO_TARGET' speed='3' life='0.49'/>", 30, {0, 1, 1.5f}, true},
      {"<motion-trace speed='30'/>", 1, {0, 0.9f, 0.995f}},
      {"<motion-restrict-trace speed='3' directionLimitAngle='5'/>", 30, {0, 1, 3}},
      {"<motion-follow offset='1, 2, 3'/>", 1, {1, 3, 13}},
      {"<motion-round angle='10' radius='4'/>", 9, {4, 0, 0}},
      {"<motion-sleep life='0.09'/>", 4, {0, 1, 0}, true},
      {"<motion-projectile speedH='3' speedV='10' acc='-20'/>", 15, {0, 3.333f, 1.5f}},
      {"<motion-bezier speed='10' controlPointRate='0.5'/>", 15, {-2.5f, 1, 5}},
      {"<motion-bezier speed='10'/>", 30, {0, 1, 9.667f}, true},
      {"<motion-bezier speed='0'/>", 1, {0, 1, 0}},
      {"<motion-group><motion-line direction='TO_SKY' speed='3' life='0.49'/><unknown/>"
       "<motion-line direction='TO_TARGET_DIRECTION' speed='3' life='0.99'/></motion-group>",
       31,
       {0, 2.5f, 3},
       true},
      {"<motion-group type='sequence'><motion-sleep life='0.49'/><motion-line direction='TO_SKY' speed='3'/>"
       "</motion-group>",
       30,
       {0, 2.5f, 0}},
      {"<motion-group type='sequence'><motion-projectile speedH='MULTY(DISTANCE, 0.5)'/></motion-group>",
       30,
       {0, 1, 5}},
      {"<motion-group type='sequence'><motion-sleep life='0.01'/><motion-bezier speed='5'/></motion-group>",
       2,
       {0, 1, 0},
       true},
  };
  std::string emits;
  for (const auto& each : cases) emits += EmitOf(std::to_string(&each - cases), each.motion);
  Load(emits);
  for (const auto& each : cases) {
    SCOPED_TRACE(each.motion);
    const Ref<Bullet> bullet = Fire(std::to_string(&each - cases));
    ASSERT_TRUE(bullet);
    Steps(each.steps);
    EXPECT_THAT(bullet->GetPosition(), IsAt(each.position));
    EXPECT_EQ(bullet->statusMotionEnd, each.hasEnded);
  }
}

TEST_F(BulletTest, MotionsDifferInHowTheyFollowATargetThatMoves) {
  Load(EmitOf("fixed", "<motion-line direction='TO_TARGET_DIRECTION' speed='3'/>") +
       EmitOf("limited", "<motion-restrict-trace speed='3' directionLimitAngle='2'/>") +
       EmitOf("later",
              "<motion-group type='sequence'><motion-sleep life='0.05'/>"
              "<motion-line direction='TO_TARGET' speed='3'/></motion-group>") +
       EmitOf("curve", "<motion-bezier speed='10'/>"));
  const auto headingAfterDodge = [&](const char* id) {
    target_->SetPosition({0, 0, 10});
    const Ref<Bullet> bullet = Fire(id);
    Steps(1);
    target_->SetPosition({10, 0, 10});
    Steps(5);
    return glm::degrees(std::atan2(bullet->GetStepVector().x, bullet->GetStepVector().z));
  };
  EXPECT_NEAR(headingAfterDodge("fixed"), 0, 0.1);
  EXPECT_NEAR(headingAfterDodge("limited"), 10, 0.1);
  EXPECT_NEAR(headingAfterDodge("later"), 0, 0.1) << "it aims at where the target stood";
  EXPECT_NEAR(headingAfterDodge("curve"), 46, 1);
}

TEST_F(BulletTest, ADisturbedCurveWeavesToItsTarget) {
  const Ref<Bullet> bullet = LoadAndFire(
      "<motion-bezier-disturbance speed='12' direction='TO_FRONT' faceToStart='MOTION_START_TARGET' "
      "faceTo='MOTION_VISUAL_POINT'/><hit-listenner blocks='ENTITY' colliderRadius='1' maxHitCount='1'/>");
  float widest = 0;
  for (int i = 0; i < 90 && gunner_->hits == 0; ++i) {
    Steps(1);
    widest = std::max(widest, std::abs(bullet->GetPosition().x));
  }
  EXPECT_EQ(gunner_->hits, 1);
  EXPECT_GT(widest, 0.5f);
}

TEST_F(BulletTest, AProjectileComesToRestOnTheFloor) {
  const Ref<Bullet> bullet = LoadAndFire("<motion-projectile speedH='3' speedV='2' acc='-20'/>");
  for (int i = 0; i < 60 && !bullet->statusMotionEnd; ++i) Steps(1);
  const Vec3 landed = bullet->GetPosition();
  EXPECT_FLOAT_EQ(landed.y, 0.2f);
  Steps(5);
  EXPECT_EQ(bullet->GetPosition(), landed);
}

TEST_F(BulletTest, FacingTurnsTheBackwardModel) {
  Load(EmitOf("spin", "<motion-sleep rotateAxis='0,1,0' rotateAngle='90' rotateSpeed='2'/>") +
       EmitOf("step", "<motion-line direction='TO_SKY' speed='1' faceTo='MOTION_DIRECTION'/>") +
       EmitOf("atOnce", "<motion-sleep faceTo='MOTION_TARGET'/>") +
       EmitOf("smooth", "<motion-sleep faceTo='MOTION_TARGET' faceToSpeed='5'/>") +
       EmitOf("random", "<motion-sleep faceToStart='MOTION_START_RANDOM'/>"));
  const auto forwardAfter = [&](const char* id, int steps) {
    const Ref<Bullet> bullet = Fire(id);
    Steps(steps);
    return bullet->GetSourceObj()->Forward();
  };
  EXPECT_THAT(forwardAfter("spin", 16), IsAt({1, 0, 0}));
  EXPECT_THAT(forwardAfter("step", 2), IsAt({0, -1, 0}));
  EXPECT_THAT(forwardAfter("atOnce", 2), IsAt({0, 0, -1}));
  EXPECT_GT(forwardAfter("smooth", 2).z, 0.9f);
  EXPECT_THAT(forwardAfter("smooth", 31), IsAt({0, 0, -1}));
  EXPECT_GT(forwardAfter("random", 1).y, 0.96f);
}

TEST_F(BulletTest, EachContactIsReportedOnceUpToTheMaximum) {
  const Ref<Bullet> bullet =
      LoadAndFire("<hit-listenner blocks='ground|entity' colliderRadius='SYS_RADIUS' maxHitCount='SYS_HIT_COUNT'/>");
  for (const int hits : {1, 2, 2}) {
    bullet->GetSourceObj()->SetPosition({0.3f, 6, 10});  // height does not count
    Steps(3);
    EXPECT_EQ(gunner_->hits, hits);
    EXPECT_THAT(bullet->GetPosition(), IsAt({0, 1, 10}));
    bullet->GetSourceObj()->SetPosition({0, -1, 0});  // nor does the floor
    Steps(1);
  }
  EXPECT_TRUE(bullet->statusHitComplete);
}

TEST_F(BulletTest, WhatABulletStopsOn) {
  const std::string line = "<motion-line direction='TO_TARGET_DIRECTION' speed='90'/>";  // passes in steps of 3 m
  const std::string falling = "<motion-line direction='TO_GROUND' speed='9'/>";
  const std::pair<std::string, int> cases[] = {
      {line + "<hit-listenner blocks='ENTITY' colliderRadius='0.1' maxHitCount='9'/>", 0},
      {line + "<hit-listenner blocks='ENTITY' colliderRadius='0.1' maxHitCount='9' isRayCheck='True'/>", 1},
      {falling + "<hit-listenner blocks='ENTITY' maxHitCount='9' isRayCheck='true'/>", 0},
      {falling + "<hit-listenner blocks='GROUND' maxHitCount='9'/>", 1},
      {falling + "<hit-listenner colliderRadius='99' maxHitCount='9'/>", 0},
      {falling + "<hit-listenner blocks='ENTITY BLOCK' colliderRadius='99' maxHitCount='9'/>", 0},
  };
  std::string emits;
  for (const auto& each : cases) emits += EmitOf(std::to_string(&each - cases), each.first);
  Load(emits);
  target_->Add<engine::BoxCollider>()->SetSize({1, 4, 1});
  for (const auto& each : cases) {
    Fire(std::to_string(&each - cases));
    Steps(8);
    EXPECT_EQ(gunner_->hits, each.second) << each.first;
  }
}

TEST_F(BulletTest, ABulletThatSticksGoesWithItsTarget) {
  const Ref<Bullet> bullet = LoadAndFire(
      "<motion-line direction='TO_TARGET' speed='30' faceTo='MOTION_DIRECTION'/>"
      "<hit-listenner blocks='ENTITY' colliderRadius='99' maxHitCount='9' isBind='true' entityBindBone='head'/>");
  Steps(2);
  EXPECT_FALSE(bullet->GetSourceObj()->Parent()) << "there is no such bone yet";
  const Ref<SceneObject> head = SceneObject::Create("head", target_);
  Steps(1);
  EXPECT_EQ(bullet->GetSourceObj()->Parent(), head);
  const Quat rotation = bullet->GetSourceObj()->LocalRotation();
  Steps(2);
  EXPECT_EQ(bullet->GetSourceObj()->LocalPosition(), Vec3(0)) << "it flies no further";
  EXPECT_EQ(bullet->GetSourceObj()->LocalRotation(), rotation);
  EXPECT_EQ(gunner_->hits, 1);

  engine::Destroy(target_);
  Steps(1);
  EXPECT_EQ(gunner_->completions, 1);
}

TEST_F(BulletTest, CompletionComesByItsTrigger) {
  const std::string hits =
      "<motion-line direction='TO_TARGET' speed='30'/>"
      "<hit-listenner blocks='ENTITY' colliderRadius='0.5' maxHitCount='1'/>";
  const struct {
    std::string bullet;
    int lastStep, hits;  // -1: never
  } cases[] = {
      {hits + "<complete-listenner trigger='LIFE_BY_HIT_COUNT'/>", 10, 1},
      {hits + "<complete-listenner trigger='LIFE_BY_HIT_COUNT' destroyDelay='0.49'/>", 24, 1},
      {hits + "<complete-listenner trigger='LIFE_BY_TIME'/>", -1, 1},
      {hits, -1, 1},
      {"<motion-sleep life='0.09'/><complete-listenner trigger='LIFE_BY_MOTION_END' triggerEvent='SKILL'/>", 4, 1},
      {"<motion-projectile speedV='2' acc='-20'/>"  // it sticks, and bursts as if it had landed
       "<hit-listenner blocks='ENTITY' colliderRadius='99' maxHitCount='1' isBind='true'/>"
       "<complete-listenner trigger='LIFE_BY_MOTION_END' triggerEvent='SKILL'/>",
       13, 2},
  };
  std::string emits;
  for (const auto& each : cases) emits += EmitOf(std::to_string(&each - cases), each.bullet);
  Load(emits);
  for (const auto& each : cases) {
    SCOPED_TRACE(each.bullet);
    const Ref<Bullet> bullet = Fire(std::to_string(&each - cases));
    const Ref<SceneObject> object = bullet->GetSourceObj();
    Steps(each.lastStep < 0 ? 60 : each.lastStep - 1);
    EXPECT_TRUE(bullet && object);
    Steps(1);
    EXPECT_EQ(gunner_->completions, each.lastStep < 0 ? 0 : 1);
    EXPECT_EQ(!bullet && !object, each.lastStep >= 0);
    EXPECT_EQ(gunner_->hits, each.hits);
  }
}

TEST_F(BulletTest, ALostTargetEndsABulletUnlessItsAgentFliesOn) {
  LoadAndFire("<motion-line direction='TO_TARGET' speed='3'/><complete-listenner/>");
  gunner_->outlivesTarget = true;
  Steps(1);
  engine::Destroy(target_);
  Steps(29);
  EXPECT_THAT(gunner_->emit->GetSingleBullet()->GetPosition(), IsAt({0, 1, 3}));
  gunner_->outlivesTarget = false;
  Steps(1);
  EXPECT_EQ(gunner_->completions, 1);
}

TEST_F(BulletTest, AFanIsOneHitGroupAndEndsWithItsFirstBullet) {
  LoadAndFire("<motion-line direction='TO_SKY' speed='SYS_SPD'/><complete-listenner/>",
              "type='3D_TIME' baseDir='right' count='3' rotateOffset='0,15,0' groupInterval='0.05'");
  const Emit::Bullets bullets = gunner_->emit->GetBullets();
  ASSERT_THAT(bullets, testing::SizeIs(3));
  Steps(30);
  for (int i = 0; i < 3; ++i) {
    EXPECT_NEAR(bullets[i]->GetSourceObj()->EulerAngles().y, 105 + 15 * i, 0.01);
    EXPECT_EQ(bullets[i]->groupID, "only-arrow_bullet");
    EXPECT_THAT(bullets[i]->GetPosition(), IsAt({0, 0, 0})) << "its speed stays -1";
  }
  for (int i = 0; i < 2; ++i) static_cast<Emit4TimeObject&>(*gunner_->emit).UpdateGroups();
  EXPECT_THAT(gunner_->emit->GetBullets(), testing::SizeIs(6));

  bullets[0]->statusLifeEnd = true;
  Steps(1);
  EXPECT_FALSE(engine::Find("arrow"));
}

TEST_F(BulletTest, AGroupEmitterHandsOutItsRatesInTurn) {
  const Ref<Bullet> first = LoadAndFire("<motion-bezier speed='10'/>", "type='group' data='0.2, -0.2'");
  gunner_->emit->FireTo(target_, &*gunner_);
  Steps(15);
  EXPECT_NEAR(std::abs(first->GetPosition().x), 1, 0.01);
  EXPECT_NEAR(gunner_->emit->GetBullets()[1]->GetPosition().x, -first->GetPosition().x, 0.01);
}

TEST_F(BulletTest, CorrectorsBendPositionsAndSteps) {
  const Ref<Bullet> bullet = LoadAndFire(
      "<motion-group><motion-line direction='TO_TARGET_DIRECTION' speed='3'/><motion-line direction='TO_SKY' "
      "speed='3'/>"
      "</motion-group>");
  MotionHeightCorrector ceiling(0, 2);
  ceiling.SetCorrectable(*bullet);
  Steps(30);
  EXPECT_THAT(bullet->GetPosition(), IsAt({0, 2, 3}));

  auto& group = static_cast<MotionGroupParallel&>(*bullet->GetMotion());
  MotionAngleCorrector level(group.GetMotions()[0].get(), group.GetMotions()[0].get(), 10);
  level.SetCorrectable(group);
  Steps(1);
  EXPECT_EQ(bullet->GetStepVector().y, 0);
}

TEST_F(BulletTest, AMalformedNumberDropsOnlyItsTemplate) {
  const char* broken[] = {
      "<motion-line speed='fast'/>",
      "<motion-line speed=' SYS_SPD'/>",
      "<motion-line speed='RANDOM'/>",
      "<motion-line time='1.5'/>",
      "<motion-bezier/>",
      "<motion-bezier speed='1.5'/>",
      "<motion-follow offset='1,2'/>",
      "<motion-projectile speedH='MULTY(FAR, 2)'/>",
      "<hit-listenner isBind='yes'/>",
      "<complete-listenner destroyDelay='1e99'/>",
      "<motion-group><motion-round radius='x'/></motion-group>",
  };
  std::string emits = EmitOf("sound", "<motion-line speed='1'/><motion-trace speed='RANDOM([2, 3]'/><motion-Line/>") +
                      EmitOf("sound", "<motion-sleep/>") + EmitOf("noData", "", "type='group'");
  for (const auto& each : broken) emits += EmitOf(std::to_string(&each - broken), each);
  Load(emits);
  for (const auto& each : broken) EXPECT_FALSE(BulletFactory::SaveTPL(std::to_string(&each - broken))) << each;
  EXPECT_FALSE(BulletFactory::GetEmit("noData-arrow"));

  for (int i = 0; i < 2; ++i) EXPECT_FALSE(Fire("\"] | //emit[@id=\"sound"));
  EXPECT_EQ(log_->Count("No such bullet in xml"), 1);

  const auto* trace = dynamic_cast<const MotionTraceTPL*>(BulletFactory::SaveTPL("sound")->motion.get());
  ASSERT_TRUE(trace) << "the first emit of an id, and its last known motion";
  EXPECT_THAT(trace->flight.speed, testing::AllOf(testing::Ge(2), testing::Le(3)));
}

TEST_F(BulletTest, AMissingFileIsLoggedOnce) {
  Begin();
  EXPECT_FALSE(Fire("open") || Fire("other"));
  EXPECT_EQ(log_->Count("there will be no bullets"), 1);
}

TEST_F(BulletTest, NothingRemainsOfSpentBulletsOrAfterTheBattle) {
  Load(EmitOf("shot", "<motion-sleep life='0.01'/><complete-listenner trigger='LIFE_BY_MOTION_END'/>"));
  for (int i = 0; i < 20; ++i) {
    Fire("shot");
    Steps(2);
  }
  const Ref<Bullet> flying = Fire("shot");
  EXPECT_EQ(PoolCollection::GetPool("shot-arrow")->Count(), 1);

  BulletFactory::SaveBullet("shot-spare", "arrow");
  const Ref<Bullet> spare = PoolCollection::GetPool("shot-spare")->Borrow<Bullet>();
  PoolCollection::ClearPool();
  BulletFactory::Clear();
  EXPECT_FALSE(spare || BulletFactory::GetTPL("shot"));
  Steps(2);
  EXPECT_FALSE(flying || engine::Find("arrow"));
}

}  // namespace
}  // namespace Tolvane
