#include "Looks.h"
#include "battle/fx/ParticleSpark.h"
#include "battle/fx/ParticlesCoin.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/EventEngine.h"
#include "core/PausePool.h"
#include "support/TestField.h"

namespace Tolvane {
namespace {

std::vector<engine::Particle>& ParticlesOf(const Ref<engine::Component>& owner) {
  return owner->Owner()->Get<engine::ParticleSystem>()->Particles();
}

int64_t CountVisible(const Ref<engine::Component>& owner) {
  return std::ranges::count_if(ParticlesOf(owner), [](const auto& particle) { return particle.color.a > 0; });
}

class CoinsTest : public testing::Test {
 protected:
  TestField field_;
  const Ref<HeroEntity> hero_ = field_.AddHero({-5, 0, 0});
  const Ref<ParticlesCoin> coins_ = Spawn("effects/coins")->Get<ParticlesCoin>();
};

TEST_F(CoinsTest, TheyBounceAboveTheirShadowsAndReachTheHeroEveryTime) {
  field_.AddWall({2, 0, 0}, {1, 40})->SetLocalScale({1, 10, 1});
  for (int round = 0; round < 2; ++round) {
    ParticlesCoin::Emit(7, {0, 0.5f, 0}, {1, 0, 0});
    field_.Steps(2);
    ASSERT_EQ(CountVisible(coins_), 7);
    for (int step = 0; step < 15; ++step) {
      field_.Steps(1);
      for (size_t i = 0; i < 7; ++i) {
        const Vec3 coin = ParticlesOf(coins_)[i].position;
        const engine::Particle& shadow = ParticlesOf(coins_->shadow).at(i);
        EXPECT_TRUE(coin.y > 0.2f && coin.x < 1.6f);
        EXPECT_THAT(shadow.position, IsAt(Vec3(coin.x, 0, coin.z), 1e-4f));
        EXPECT_NEAR(shadow.color.a, 0.4f / (coin.y + 0.4f), 0.01f);
      }
    }
    EXPECT_TRUE(field_.StepUntil([&] { return ParticlesOf(coins_).empty(); }, 120));
    EXPECT_TRUE(ParticlesOf(coins_->shadow).empty());
  }
}

TEST_F(CoinsTest, AFreeIndexIsUsedAgain) {
  ParticlesCoin::Emit(7, {0, 0.5f, 0}, {1, 0, 0});
  field_.Steps(2);
  ASSERT_TRUE(field_.StepUntil([&] { return CountVisible(coins_) < 7; }));
  ParticlesCoin::Emit(1, {20, 3, 20}, {});
  field_.Steps(2);
  EXPECT_EQ(ParticlesOf(coins_).size(), 7u);
  EXPECT_TRUE(std::ranges::any_of(ParticlesOf(coins_), [](const auto& coin) { return coin.position.x > 19; }));
}

TEST_F(CoinsTest, TheyRestInAPauseAndGoWithTheRun) {
  ParticlesCoin::Emit(3, {0, 0.5f, 0}, {1, 0, 0});
  field_.Steps(3);
  const Vec3 place = ParticlesOf(coins_).at(0).position;
  PausePool::PauseButton();
  field_.Steps(200);
  EXPECT_EQ(ParticlesOf(coins_).at(0).position, place);

  ParticlesCoin::Emit(3, {}, {});
  Framework::Event::EventEngine::FireEvent(Mirel::Level::Event::PlayerExitBattleFieldFromAreaEvent(0));
  PausePool::ResumeButton();
  field_.Steps(2);
  EXPECT_EQ(CountVisible(coins_) + CountVisible(coins_->shadow), 0);
}

TEST(SparksTest, TheyIdleWithinTheirLimitAndOnlyAFullBurstEndsThem) {
  engine::World world;
  const Ref<SceneObject> holder = Spawn("effects/bar_sparks");
  const auto sparks = holder->GetInChildren<ParticleSpark>();
  world.Steps(1500);
  EXPECT_THAT(ParticlesOf(sparks).size(), testing::AllOf(testing::Gt(3u), testing::Le(16u)));

  sparks->boom(0.5f, 0.25f);
  world.Steps(1);
  EXPECT_GE(CountVisible(sparks), 10);
  world.Steps(60);
  ASSERT_TRUE(holder);
  EXPECT_EQ(CountVisible(sparks), 0);

  sparks->boom();
  world.Steps(1);
  EXPECT_EQ(CountVisible(sparks), ParticleSpark::numMax);
  world.Steps(60);
  EXPECT_FALSE(holder);
}

TEST(ParticlesControllerTest, ItParksSurplusParticlesAndIgnoresOtherIndices) {
  engine::World world;
  const auto controller = SceneObject::Create("particles")->Add<ParticlesControllerEx>();
  controller->GetPS()->Emit(6);
  controller->SetVertexCount(4);
  for (const int index : {0, -1, 4}) controller->SetPosition(index, Vec3(index + 2, 0, 0));
  controller->UpdateSegments();
  EXPECT_EQ(controller->getParticle(4).position, Vec3(2, 0, 0));
  EXPECT_EQ(ParticlesOf(controller)[4].position, Vec3(0, ParticlesControllerEx::MaxValueToHide, 0));
}

}  // namespace
}  // namespace Tolvane
