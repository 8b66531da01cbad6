#include "engine/render/ParticleSystem.h"

#include "Pictures.h"

namespace engine {
namespace {

class Particles : public testing::Test {
 protected:
  Particles() {
    system_->Stop(true, true);
    system_->SetStartSpeed(0);
  }
  size_t CountAfter(float seconds) {
    world_.Steps(static_cast<int>(std::lround(seconds * 30)));
    return system_->Particles().size();
  }
  World world_;
  Ref<ParticleSystem> system_ = SceneObject::Create("sparks")->Add<ParticleSystem>();
};

TEST_F(Particles, ComeAtTheirRateWithinTheDuration) {
  system_->SetLooping(false);
  system_->SetStartDelay(1);
  system_->SetDuration(2);
  system_->SetRate(10);
  system_->SetStartLifetime(10);
  system_->Play();
  EXPECT_EQ(CountAfter(1), 0u);
  EXPECT_NEAR(double(CountAfter(1)), 10, 1);
  EXPECT_EQ(CountAfter(3), 20u);
  EXPECT_TRUE(system_->IsPlaying());
  EXPECT_EQ(CountAfter(10), 0u);
  EXPECT_FALSE(system_->IsPlaying());
}

TEST_F(Particles, StillComeAfterWeeks) {
  system_->SetRate(0);
  system_->Play();
  system_->Advance(2e6f);
  system_->SetRate(10);
  system_->SetStartLifetime(10);
  EXPECT_NEAR(double(CountAfter(1)), 10, 1);
}

TEST_F(Particles, KeepTheirOrderWhenOneDies) {
  system_->SetMaxParticles(3);
  system_->SetStartLifetime(1);
  system_->Emit(2);
  system_->Emit(5);
  ASSERT_EQ(system_->Particles().size(), 3u);
  for (int i = 0; i < 3; ++i) system_->Particles()[size_t(i)].startSize = float(i);
  system_->Particles()[1].remaining = 0.01f;
  system_->Particles()[2].velocity = {1, 0, 0};
  ASSERT_EQ(CountAfter(0.5f), 2u);
  EXPECT_EQ(system_->Particles()[1].size, 2);
  EXPECT_NEAR(system_->Particles()[1].position.x, 0.5f, 1e-4f);
}

TEST_F(Particles, FadeWithAge) {
  system_->SetStartLifetime(2);
  system_->SetStartColor({1, 0.5f, 0, 1});
  system_->SetEndColor({1, 1, 1, 0});
  system_->Emit(1);
  CountAfter(1);
  const Particle& particle = system_->Particles()[0];
  EXPECT_NEAR(particle.color.a, 0.5f, 1e-4f);
  EXPECT_EQ(particle.color.g, 0.5f);
  EXPECT_EQ(particle.startColor.a, 1);
}

TEST_F(Particles, SpeedZeroPauseAndStopHoldWhatTheySay) {
  system_->SetRate(30);
  system_->SetStartLifetime(1);
  system_->Play();
  size_t some = CountAfter(0.5f);
  EXPECT_NEAR(double(some), 15, 1);
  system_->SetSpeed(0);
  EXPECT_EQ(CountAfter(5), some);
  system_->SetSpeed(1);
  system_->Pause();
  EXPECT_EQ(CountAfter(5), some);
  system_->Play();
  system_->Stop();
  EXPECT_LT(CountAfter(0.7f), some) << "the rest lives on";
  EXPECT_EQ(CountAfter(1), 0u);
  system_->Emit(4);
  system_->Stop(true, true);
  EXPECT_TRUE(system_->Particles().empty());
}

TEST_F(Particles, StartAfreshWhenShown) {
  auto child = SceneObject::Create("child", system_->Owner())->Add<ParticleSystem>();
  system_->SetPlayOnAwake(false);
  system_->Stop();
  EXPECT_FALSE(child->IsPlaying()) << "children stop as well";
  child->SetStartDelay(1);
  child->Play();
  CountAfter(2);
  EXPECT_FALSE(child->Particles().empty());
  child->Owner()->SetActive(false);
  child->Owner()->SetActive(true);
  EXPECT_TRUE(child->IsPlaying());
  EXPECT_TRUE(child->Particles().empty());
  CountAfter(0.5f);
  EXPECT_TRUE(child->Particles().empty()) << "the delay counts again";
  EXPECT_FALSE(system_->IsPlaying());
}

TEST_F(Particles, LiveInTheWorldOrWithTheirObject) {
  for (bool inWorld : {true, false}) {
    system_->Owner()->SetPosition({5, 0, 0});
    system_->SetWorldSpace(inWorld);
    system_->Clear();
    system_->Emit(1);
    EXPECT_EQ(system_->Particles()[0].position.x, inWorld ? 5 : 0);
    system_->Owner()->SetPosition({9, 0, 0});
    EXPECT_NEAR(system_->WorldBounds().Center().x, inWorld ? 5 : 9, 1e-4f);
  }
}

}  // namespace
}  // namespace engine
