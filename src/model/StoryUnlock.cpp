// When stories open.
#include "model/ObservablePlayer.h"
#include "model/Story.h"

namespace Tolvane::Mirel::Data::Entity {

void Story::UpdatePlayer(PropertyChangeedObservable& target) {
  auto& player = static_cast<ObservablePlayer&>(target);
  if (rise_.Look(player)) CheckUnlockLevelOrExpLimitStory(player.Level(), player.Exp());
}

void Story::CheckUnlockLevelOrExpLimitStory(int, int64_t) {}

void Story::WhenApOpenCheckAllApStory() {}

}  // namespace Tolvane::Mirel::Data::Entity
