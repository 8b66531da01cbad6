#include "battle/hud/retired/Shining.h"

#include "battle/fx/ParticleSpark.h"
#include "battle/hud/HudWindow.h"
#include "core/PausePool.h"
#include "engine/base/Random.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Sprite.h"

namespace Tolvane {
namespace {

using engine::Random;

constexpr float kBrightestSplash = 0.6f;  // once the flare-up is over

// For each digit, in pixels from its top left corner.
constexpr Vec2 FontPointLocation[10][3] = {
    {{13, 5}, {14, 12}, {5, 19}}, {{12, 4}, {11, 11}, {7, 20}}, {{9, 5}, {16, 8}, {6, 19}},
    {{9, 5}, {13, 13}, {5, 19}},  {{14, 4}, {5, 15}, {11, 19}}, {{15, 4}, {14, 14}, {5, 19}},
    {{13, 4}, {5, 15}, {13, 16}}, {{5, 7}, {15, 4}, {7, 20}},   {{7, 6}, {12, 12}, {5, 18}},
    {{15, 6}, {8, 13}, {12, 17}},
};

// The change of brightness a second: random, but pushed back from both ends of its range.
float Drift(float alpha) {
  constexpr float kLowest = 0.52f, kHigh = 0.85f, kHighest = 0.95f;
  constexpr float kPush = 3, kGentlePush = 0.3f;
  if (alpha > kHighest) return -kPush;
  if (alpha < kLowest) return kPush;
  return Random::Shared().Float(-1, 1) - (alpha > kHigh ? kGentlePush : 0);
}

}  // namespace

// ShiningEnegyBar

void ShiningEnegyBar::Awake() { PausePool::AddKey(this, PauseType::OnlyPauseButton); }
void ShiningEnegyBar::OnDestroy() { PausePool::removeKey(this); }

void ShiningEnegyBar::Start() {
  constexpr int kSplashDepth = 2;
  if (!bar || !splash) return;
  bar->SetDepth(engine::Widget::NextDepth(Owner()));
  splash->SetDepth(kSplashDepth);
  reset();
}

void ShiningEnegyBar::reset() {
  constexpr float kFirstAlpha = 0.05f;
  constexpr Vec3 kFirstScale{0.8f, 0.4f, 1};
  if (!bar || !splash) return;
  bar->SetAlpha(kFirstAlpha);
  bar->Owner()->SetLocalScale(kFirstScale);
  splash->SetAlpha(0);
  Hud::SetAngle(splash->Owner(), Random::Shared().Float(0, 360));
  Hud::SetAlpha(bg, 0);
}

void ShiningEnegyBar::boom() {
  step = Step::Burst;
  if (particle) particle->boom();
}

void ShiningEnegyBar::Update() {
  constexpr float kIdleFadeRate = 5, kBurstFadeRate = 1;
  if (!bar || !splash) return SetEnabled(false);
  const float seconds = engine::Time::Delta();
  Hud::SetAngle(bar->Owner(), 0);
  if (step == Step::FlareUp) return FlareUp(seconds);
  if (step == Step::Shine) return Shine(seconds);
  if (bar->Alpha() > 0) return FadeOut(seconds, step == Step::Burst ? kBurstFadeRate : kIdleFadeRate);
  if (step != Step::Burst) return;
  engine::Destroy(bar->Owner());
  if (splash) engine::Destroy(splash->Owner());
}

void ShiningEnegyBar::FlareUp(float seconds) {
  constexpr float kBarRate = 4, kSplashRate = 5;
  constexpr Vec3 kGrowth{1, 3, 0};
  splash->SetAlpha(std::min(splash->Alpha() + kSplashRate * seconds, 1.0f));
  const bool isDone = splash->Alpha() == 1;
  SetBarAlpha(isDone ? 1 : bar->Alpha() + kBarRate * seconds);
  bar->Owner()->SetLocalScale(isDone ? Vec3(1) : bar->Owner()->LocalScale() + kGrowth * seconds);
  if (isDone) step = Step::Shine;
}

void ShiningEnegyBar::Shine(float seconds) {
  constexpr float kSplashFadeRate = 4;
  constexpr float kLeastTurn = -9, kMostTurn = 6;  // degrees a second
  SetBarAlpha(bar->Alpha() + Drift(bar->Alpha()) * seconds);
  if (splash->Alpha() > kBrightestSplash) return splash->SetAlpha(splash->Alpha() - kSplashFadeRate * seconds);
  splash->SetAlpha(SplashAlpha());
  splash->Owner()->Rotate({0, 0, Random::Shared().Float(kLeastTurn, kMostTurn) * seconds});
}

void ShiningEnegyBar::FadeOut(float seconds, float rate) {
  constexpr float kStretchRate = 2;
  SetBarAlpha(bar->Alpha() - rate * seconds);
  splash->SetAlpha(SplashAlpha());
  bar->Owner()->SetLocalScale({1, bar->Owner()->LocalScale().y + kStretchRate * seconds, 1});
}

void ShiningEnegyBar::SetBarAlpha(float alpha) {
  bar->SetAlpha(std::clamp(alpha, 0.0f, 1.0f));
  Hud::SetAlpha(bg, bar->Alpha());
}

float ShiningEnegyBar::SplashAlpha() const { return bar->Alpha() * bar->Alpha() * kBrightestSplash; }

void ShiningEnegyBar::Describe(engine::TypeInfo<ShiningEnegyBar>& type) {
  FIELDS(step, splash, bar);
  OPTIONALS(bg, particle);
  METHODS(reset, boom);
}

// ShiningStarText

void ShiningStarText::reset(int digit, float x, float y) {
  baseX = x;
  baseY = y;
  if (std::exchange(charValue, digit) != digit) init();
}

void ShiningStarText::init() {
  constexpr int kShortestCycle = 30, kLongestCycle = 130;
  const Vec2 point = FontPointLocation[std::clamp(charValue, 0, 9)][Random::Shared().Int(0, 3)];
  Owner()->SetLocalScale(Vec3(0));
  Owner()->SetLocalPosition({baseX + point.x, baseY - point.y, 0});
  currTime_ = 0;
  time_ = Random::Shared().Int(kShortestCycle, kLongestCycle + 1);
}

void ShiningStarText::Update() {
  constexpr float kFullAt = 0.1f, kGoneAt = 0.4f;  // shares of the cycle
  if (++currTime_ >= time_) init();
  const float share = static_cast<float>(currTime_) / static_cast<float>(time_);
  const float scale = share < kFullAt ? share / kFullAt : (kGoneAt - share) / (kGoneAt - kFullAt);
  Owner()->SetLocalScale(Vec3(std::max(scale, 0.0f)));
}

void ShiningStarText::Describe(engine::TypeInfo<ShiningStarText>& type) {
  FIELDS(baseX, baseY, charValue);
  METHODS(reset);
}

}  // namespace Tolvane
