// The glowing energy bar and the twinkling stars of the older HUD.
#pragma once

#include "core/IPausedComponent.h"

namespace Tolvane {

class ParticleSpark;

// Its owner sets `step` to FlareUp, from where it goes on to shine, and ends it with `boom`.
class ShiningEnegyBar : public engine::Component, public IPausedComponent {
 public:
  enum class Step { Idle = -1, FlareUp, Shine, Burst };

  void reset();
  void boom();  // sparks fly; the bar fades and destroys its bar and splash

  void Pause() override { SetEnabled(false); }
  void Resume() override { SetEnabled(true); }

  Step step = Step::Idle;
  Ref<engine::Sprite> splash, bar, bg;
  Ref<ParticleSpark> particle;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<ShiningEnegyBar>& type);

 private:
  void FlareUp(float seconds);
  void Shine(float seconds);
  void FadeOut(float seconds, float rate);
  void SetBarAlpha(float alpha);
  float SplashAlpha() const;
};

// A star on a digit: it pops up, shrinks away, waits, and starts again at another of the digit's three points.
class ShiningStarText : public engine::Component {
 public:
  void reset(int digit, float x, float y);  // (x, y) is the digit's top left corner
  void init();

  void Awake() override { init(); }
  void Update() override;
  static void Describe(engine::TypeInfo<ShiningStarText>& type);

 private:
  float baseX = 0, baseY = 0;
  int charValue = 0;
  int currTime_ = 0, time_ = 1;  // frames
};

}  // namespace Tolvane
