/*
 * Starts the viewing history with 0 under keys 1 to 4, stores the loot count of an update and
 * finds levels by id.
 */
#include "model/Progress.h"

namespace Tolvane::Mirel::Data::Entity {

Progress::Progress() : viewHistoryLevelDict{{1, 0}, {3, 0}, {2, 0}, {4, 0}} {}
Progress::~Progress() = default;

void Progress::UpdateProgress(const std::vector<SingleProgress>&, int MaterialLootTimes) {
  setWeaoponTime_ = MaterialLootTimes;
}

// The pointer leads into levelData; null means no such level.
const SingleProgress::Level* SingleProgress::GetLevelByID(int64_t id) const {
  auto found = std::ranges::find(levelData, id, &Level::ID);
  return found == levelData.end() ? nullptr : &*found;
}

}  // namespace Tolvane::Mirel::Data::Entity
