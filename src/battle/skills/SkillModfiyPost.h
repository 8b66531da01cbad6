// The extra velocities that skills give a unit for one frame.
#pragma once

namespace Tolvane {

class SkillModfiyPost {
 public:
  // A velocity that is added after this frame's sum was read also counts in the next frame.
  void addVelocity(Vec3 sVelocity);
  Vec3 velocity();  // the sum of this frame, or else of the previous one

 private:
  int64_t frame_ = -1;  // of the last addition
  Vec3 sum_{0};
  Vec3 carried_{0};
  bool isUsed_ = false;
};

}  // namespace Tolvane
