#include "engine/time/Time.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>

#include "engine/app/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

class Ticker : public Component {
 public:
  int fixed = 0, updates = 0;
  void FixedUpdate() override {
    ++fixed;
    EXPECT_EQ(Time::Delta(), Time::FixedDelta());
  }
  void Update() override {
    ++updates;
    EXPECT_EQ(Time::Delta(), Time::UnscaledDelta() * Time::Scale());
  }
};

class TimeTest : public testing::Test {
 protected:
  TimeTest() {
    TypeRegistry::Instance().Add<Ticker>("Test.Ticker");
    ticker_ = SceneObject::Create("ticker")->Add<Ticker>();
  }
  World world_{{.utc = *DateTime::Of(2024, 1, 31, 23, 59, 50)}};
  Ref<Ticker> ticker_;
};

TEST_F(TimeTest, OneSecondHasFiftyFixedSteps) {
  for (int second = 1; second <= 60; ++second) {
    world_.Steps(30);
    EXPECT_EQ(ticker_->fixed, 50 * second);
  }
  EXPECT_EQ(Time::Frame(), 1800);
}

TEST_F(TimeTest, ScaleChangesGameTimeOnly) {
  Time::SetScale(0.5f);
  world_.Steps(30);
  EXPECT_NEAR(Time::Now(), 0.5, 1e-9);
  EXPECT_NEAR(Time::UnscaledNow(), 1, 1e-9);
  EXPECT_NEAR(Time::Real(), 1, 1e-9);
  EXPECT_EQ(ticker_->fixed, 25);
  Time::SetScale(-1);
  world_.Steps(30);
  EXPECT_NEAR(Time::Now(), 0.5, 1e-9);
  EXPECT_EQ(ticker_->fixed, 25);
  EXPECT_EQ(ticker_->updates, 60);
  EXPECT_EQ(Time::Utc(), DateTime::Of(2024, 1, 31, 23, 59, 52));
}

TEST_F(TimeTest, NoScaleMakesAFrameEndless) {
  Time::SetScale(INFINITY);
  world_.Step(0.1);
  EXPECT_EQ(ticker_->fixed, 500);
}

TEST_F(TimeTest, LocalTimeKnowsTheSeason) {
  std::string before = std::getenv("TZ") ? std::getenv("TZ") : "";
  setenv("TZ", "MET-1MEST,M3.5.0,M10.5.0/3", 1);
  EXPECT_EQ(Time::ToLocal(*DateTime::Of(2024, 1, 15, 12)), DateTime::Of(2024, 1, 15, 13));
  EXPECT_EQ(Time::ToLocal(*DateTime::Of(2024, 7, 15, 12)), DateTime::Of(2024, 7, 15, 14));
  before.empty() ? unsetenv("TZ") : setenv("TZ", before.c_str(), 1);
}

TEST_F(TimeTest, TargetRate) {
  EXPECT_EQ(Time::TargetRate(), 30);
  Time::SetTargetRate(0);
  EXPECT_EQ(Time::TargetRate(), 60);
}

}  // namespace
}  // namespace engine
