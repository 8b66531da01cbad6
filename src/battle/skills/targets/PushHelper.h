// Keeps crowds of monsters from sinking into each other and into the hero.
#pragma once

#include <vector>

#include "battle/units/EntityPool.h"

namespace Tolvane {

class CharacterBase;

// Once a step, before the units act, every overlapping pair shares a correction by mass. Units at rest are pushed
// straight apart; units that move against each other slide past sideways. A unit's corrections add up to one move,
// which slides along walls.
class PushHelper : public engine::Component {
 public:
  static inline Ref<PushHelper> instance;

  void Awake() override;
  void Update() override;

  void PushEachOther(Ref<CharacterBase> cb0, Ref<CharacterBase> cb1) const;  // one pair, at once
  static float GetWeight(const CharacterBase& cb);                           // -1 when it cannot be pushed
  static Vec3 getVelocity(const CharacterBase& cb);

  static void Describe(engine::TypeInfo<PushHelper>& type);

  float gap = 0.3f;              // metres kept between two bodies
  float pushPercent = 1;         // the share of the overlap that one step corrects
  float pushSpdLimit = 5;        // of the sideways slide, in metres a second
  float minPushVelocity = 0.6f;  // slower than this against each other, two units count as at rest

 private:
  // What a pass needs of a unit, read once.
  struct Pushed {
    explicit Pushed(CharacterBase& unit);
    void ApplyMove() const;

    CharacterBase* unit;
    Vec3 feet;  // where the corrections so far have put it
    float radius;
    float weight;
    Vec3 velocity;
    Vec3 move{0};
  };
  void Separate(Pushed& first, Pushed& second) const;
  Vec3 Correction(Vec3 offset, Vec3 relativeVelocity, float needed) const;

  // Kept for their capacity.
  MonsterList monsters_;
  std::vector<Pushed> crowd_;
};

}  // namespace Tolvane
