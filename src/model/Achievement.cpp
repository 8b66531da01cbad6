#include "model/Achievement.h"

namespace Tolvane::Mirel::Data::Entity {

void Achievement::UpdateAchievements(Jobs finishAchieve, Metas progressingAchieve) {
  achieveJob_ = std::move(finishAchieve);
  progressingAchieve_ = std::move(progressingAchieve);
  SelfChange();
}

}  // namespace Tolvane::Mirel::Data::Entity
