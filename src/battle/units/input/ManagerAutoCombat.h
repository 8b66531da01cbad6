// Plays the hero while automatic combat is on: it fights in a zone's battle and otherwise walks on to the next zone.
#pragma once

#include "engine/paths/Paths.h"

namespace Tolvane::Framework::Event {
class EventBase;
}

namespace Tolvane {

class HeroEntity;

// Semi-automatic mode does everything but release the servants' skills.
class ManagerAutoCombat : public engine::Component {
 public:
  static Ref<ManagerAutoCombat> instance() { return instance_; }  // null outside battles

  void Reset();               // when the battle restarts
  int zoneIndexNext() const;  // the zone to walk to, unless its fight is over

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ManagerAutoCombat>& type);

  int zoneIdx = 0;  // the zone to walk to before any has fought

 private:
  void OnPlayerEnterZone(const Framework::Event::EventBase&) { StopWalking(); }
  void OnCombatOver(const Framework::Event::EventBase&) { isCombatOver_ = true; }
  bool MustWait() const;

  void eventAutoCombat(HeroEntity& hero);
  void SwitchBluntWeapon(HeroEntity& hero);
  void ReleaseFullSkill(HeroEntity& hero);

  void eventAutoMove(HeroEntity& hero);
  bool IsWalkOver(const HeroEntity& hero) const;
  void OnPathSearchSucceedHD(engine::PathPtr found);
  void StopWalking();

  static inline Ref<ManagerAutoCombat> instance_;
  bool isCombatOver_ = false;
  bool autoCombatIsInBattle_ = false;  // in the previous step
  float autoCombatSkillCD_ = 0;
  int stepsWithoutTarget_ = 0;

  engine::PathPtr path_;  // being searched or walked
  Vec3 targetPosition_{0};
  float walkSeconds_ = 0;  // since that path was asked for
};

}  // namespace Tolvane
