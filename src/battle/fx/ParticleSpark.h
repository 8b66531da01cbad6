// The sparks on the HUD's energy bar.
#pragma once

#include "battle/fx/ProgrameParticleBase.h"

namespace Tolvane {

// Sparkles now and then until it bursts. Lengths are the HUD's units, and the bar's middle is at its origin.
class ParticleSpark : public ProgrameParticleBase {
 public:
  static constexpr int numNor = 15;  // sparks at which it adds no more while idle
  static constexpr int numMax = 40;  // sparks of a full burst
  static constexpr float WIDTH = 13, HEIGHT = 106;

  void boom();                      // the full burst; when that has faded, the parent object is destroyed
  void boom(float from, float to);  // from a band of the bar, given by its upper and lower share of the height
  void sucide() override;

  void Start() override;
  static void Describe(engine::TypeInfo<ParticleSpark>& type);

  float base_spd = 30;

 private:
  enum class Mode { PartialBurst, Idle, FullBurst };  // the value is also the spread, in half widths of the bar

  void Throw(int count);
  void globalRefresh() override;
  void reinitParticle(int index) override;
  void refreshParticleAt(int index) override;
  float FadeOf(Color color) const;

  Mode step_ = Mode::Idle;
  float size_ = 0;
  float from_ = 1, to_ = 0;
};

}  // namespace Tolvane
