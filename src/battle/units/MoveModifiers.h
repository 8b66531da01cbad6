// Timed moves and turns of a unit relative to the hero, started by animation events.
#pragma once

namespace Tolvane {

class CharacterBase;

// Carries a unit to a free point beside the target, arriving exactly when the time is up.
class ModfiyMove {
 public:
  explicit ModfiyMove(float seconds) : time_(seconds) {}
  bool eventModfiy(CharacterBase& source, const CharacterBase* target);  // one step; returns false when it has ended
  static Vec3 getModfiyPosition(const CharacterBase* target);

 private:
  float time_;
};

// Turns a unit's forward axis away from the target during the last second of its time.
class ModfiyRotation {
 public:
  explicit ModfiyRotation(float seconds) : time_(seconds) {}
  bool eventModfiy(CharacterBase& source, const CharacterBase* target);  // one step; returns false when it has ended

 private:
  float time_;
};

}  // namespace Tolvane
