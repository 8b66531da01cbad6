// The base of all health bars: a fill, a catch-up fill behind it, and a segment for shields.
#pragma once

#include "battle/hud/HudWindow.h"

namespace Tolvane {

class Entity;

// The template's child "alpha" holds the filled sprites "scrollHP", "scrollHP2" and "scrollDEF", all with their pivot
// at the left, and optionally "scrollBG" and "scrollLight". A bar steps late in the frame, after blows have been
// resolved and the camera has moved.
class UIBattleHp : public HudWindow {
 public:
  static constexpr float kFullVisibility = 4;  // three seconds in full view, and one to fade

  Ref<Entity> entity() const { return entity_; }

  // The visibility falls by 1 a second; the bar shows it clamped to 0..1.
  virtual float alpha() const { return alpha_; }
  virtual void SetAlpha(float value) { alpha_ = value; }

  int depth() const;
  void SetDepth(int value);  // a multiple of 100; all widgets keep their order above it

  void animShow() override {}
  void Start() override;
  static void Describe(engine::TypeInfo<UIBattleHp>& type);

 protected:
  virtual void initView();
  void eventHP();
  void ReadMaximum();
  bool IsUnitAlive() const;
  float UnitHP() const;

  Ref<Entity> entity_;
  Ref<engine::Sprite> scrollHP_, scrollHP2_, scrollBG_, scrollLight_;
  float scrollLightOffset_ = 8;
  float hpMax_ = 0;
  float alpha_ = -1;

 private:
  float mathHpMax() const;
  void MoveFills(float target, bool animate);
  void FlashLight();
  void DrawShield(float scale);
  void Fade(float target);

  Ref<engine::Sprite> scrollDef_;
  float hpDef_ = 0;  // the sum of the unit's shields
  float hpPre_ = 0;
};

}  // namespace Tolvane
