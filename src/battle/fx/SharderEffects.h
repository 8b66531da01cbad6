// The components that animate the tint of a unit's materials. MngrSharder attaches and ends them.
#pragma once

#include <vector>

#include "battle/fx/MngrSharder.h"

namespace Tolvane {

// Gives the renderers below it their own copies of their materials, to be recolored in each step. The copies stay
// until MngrSharder::resetData.
class SharderEffect : public engine::Component {
 public:
  void destroy() { engine::Destroy(this); }
  void Start() override;

 protected:
  struct Part {
    Ref<engine::Renderer> renderer;
    std::vector<Asset<engine::Material>> materials;
    size_t baseCount = 0;  // the materials behind these were added by buffs
  };

  virtual bool Affects(const engine::Renderer& renderer) const = 0;
  void SetTint(Color tint) const;
  // Shows `share` of `tint`. The rest is `resting` on base materials, and their own color on added ones.
  void BlendTint(Color resting, Color tint, float share) const;

  std::vector<Part> parts_;
  float time_ = 0;
};

// Runs from one color through a middle one to another, also during a pause.
class SharderFlash : public SharderEffect {
 public:
  void Start() override;
  void Update() override;

  float timeTotal = 0.5f;
  Color fromColor{1, 1, 1, 1};
  Color midColor{0.875f, 0.875f, 0.875f, 0.5f};
  Color toColor = MngrSharder::kRestingTint;
  bool isMathMid = true;     // the middle color is computed from the other two
  bool isCanReflash = true;  // any later flash may replace it

 private:
  bool Affects(const engine::Renderer& renderer) const override;
};

// Fades from one color to another, holds that as long, and starts again. It waits while a timed flash runs.
class SharderFlashLoop : public SharderEffect {
 public:
  void Update() override;

  float timeDelat = 0.5f;  // half the period
  Color fromColor{1, 0, 0, 0.5f};
  Color toColor = MngrSharder::kRestingTint;

 private:
  bool Affects(const engine::Renderer& renderer) const override;
  void TakeRenderersBack() const;

  bool isResetMemory_ = false;  // a timed flash has replaced its materials
};

// Takes the outline away and fades the model out.
class SharderDeath : public SharderEffect {
 public:
  void Start() override;
  void Update() override;

  FunctionUnArgs _listener;  // called once, at the end

 private:
  bool Affects(const engine::Renderer&) const override { return true; }
};

}  // namespace Tolvane
