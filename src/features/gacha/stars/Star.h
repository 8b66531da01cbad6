// The stars of the draws: what is picked, the marks on it, and the lights between.
#pragma once

#include <vector>

#include "model/bag/LotteryLootData.h"

namespace Tolvane {
class ConstantVisualSize;
}

namespace Tolvane::Mirel::View::Panel {

class LotteryLoot;

// On a picked star: a ring, and later what the star has brought.
class StarSelectEffect : public engine::Component {
 public:
  void PlayShowResultAnim(const LotteryLootData& data);
  void HideStar();  // the ring

  Ref<ConstantVisualSize> constantVisualSize;  // the ring's
  Ref<engine::Animator> showResultAnim;        // brings in the two below
  Ref<SceneObject> lootContainer, rareEffectContainer;
  Ref<SceneObject> purpleRareSource, orangeRareSource, otherRareSource;  // lights in the colour of the quality

  static void Describe(engine::TypeInfo<StarSelectEffect>& type);

 private:
  void ShowLoot(const LotteryLootData& data);
  void ShowLight(int quality);
  void LootChangeDark();  // steps back, for the next star

  Ref<LotteryLoot> lootIcon_;
};

class Star : public engine::Component {
 public:
  void PlayShowResultAnim(const LotteryLootData& data, float delay);  // only while it is picked
  void KeepSizeOf(Ref<SceneObject> model, Ref<engine::Camera> cam);   // as that camera sees both
  void Init();                                                        // as it was before it was picked

  // Each star knows its neighbours on a way. False if the two are joined already, or are not.
  bool Connect(Ref<Star> next);
  bool BreakConnect(Ref<Star> next);

  Ref<StarSelectEffect> selectEffect;  // while it is picked
  std::vector<Ref<Star>> prevConnectList, nextConnectList;

  static void Describe(engine::TypeInfo<Star>& type) {}

 private:
  engine::Routine ShowLater(LotteryLootData data, float delay);
};

// Lights at even distances between two objects; none while one of them is missing.
class StarConnect : public engine::Component {
 public:
  Ref<SceneObject> start, end;
  float interval = 1;  // metres
  Ref<engine::ParticleSystem> particles;

  void Update() override;
  static void Describe(engine::TypeInfo<StarConnect>& type);
};

// The flight into the star field, before the player takes over.
class UniverseArtsControl : public engine::Component {
 public:
  void Play();
  void ControlCamByScript();  // the clip calls it when it has done with the camera

  static void Describe(engine::TypeInfo<UniverseArtsControl>& type) { METHODS(Play, ControlCamByScript); }
};

}  // namespace Tolvane::Mirel::View::Panel
