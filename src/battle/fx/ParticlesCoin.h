// Coins that spill out and fly into the hero, and their shadows. Nothing in the game lets any fall.
#pragma once

#include <deque>

#include "battle/fx/ProgrameParticleBase.h"

namespace Tolvane {

namespace Mirel::Level::Event {
struct PlayerExitBattleFieldFromAreaEvent;
}

// One particle on the floor below each particle of another system, with the same index.
class Shadow : public ProgrameParticleBase {
 public:
  void Emit(int number);
  void invisibleTarget(int index) { mParticlesController->SetStartColor(index, {0, 0, 0, 0}); }
  void setParticle(int index, Vec3 position, float rotation, float lifetime, float startLifeTime);

  void Update() override;
  static void Describe(engine::TypeInfo<Shadow>& type);

  Ref<ProgrameParticleBase> parent;
};

// A coin splashes out, bounces for about a second, and then flies into the hero.
class ParticlesCoin : public ProgrameParticleBase {
 public:
  static Ref<ParticlesCoin> getInstance() { return instance_; }  // null outside a battle
  static void Emit(int count, Vec3 position, Vec3 focus);        // thrown along `focus`, of any length
  void emit(int count, Vec3 position, Vec3 focus);
  void Reset();  // withdraws all coins
  void sucide() override;

  void Awake() override;
  void FixedUpdate() override;
  void Update() override {}
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<ParticlesCoin>& type);

  float splashRad = 9;  // the horizontal speed of the splash
  Ref<Shadow> shadow;

 private:
  struct PosAndFocus {
    Vec3 pos, focus;
  };

  void OnBattleLeft(const Mirel::Level::Event::PlayerExitBattleFieldFromAreaEvent&) { Reset(); }
  void EmitPending();
  void globalRefresh() override {}
  void createNew() override;
  void reinitParticle(int index) override;
  void resetParticle(int index, PosAndFocus start);
  void refreshParticleAt(int index) override;
  void recycleParticleAt(int index) override;
  void Show(int index, Vec3 position);

  static inline Ref<ParticlesCoin> instance_;
  PosAndFocus current_;               // of the last emission
  std::deque<PosAndFocus> initList_;  // coins that wait for a particle, oldest first
};

}  // namespace Tolvane
