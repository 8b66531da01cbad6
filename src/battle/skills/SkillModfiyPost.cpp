#include "battle/skills/SkillModfiyPost.h"

namespace Tolvane {

void SkillModfiyPost::addVelocity(Vec3 sVelocity) {
  if (frame_ != engine::Time::Frame()) {
    frame_ = engine::Time::Frame();
    sum_ = std::exchange(carried_, Vec3(0));
    isUsed_ = false;
  }
  sum_ += sVelocity;
  if (isUsed_) carried_ += sVelocity;
}

Vec3 SkillModfiyPost::velocity() {
  isUsed_ = true;
  return frame_ + 1 >= engine::Time::Frame() ? sum_ : Vec3(0);
}

}  // namespace Tolvane
