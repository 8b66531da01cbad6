// Notices when the player has risen.
#pragma once

#include <optional>

namespace Tolvane::Mirel::Data::Entity {

class ObservablePlayer;

// One for each who watches the player's record: that publishes itself whole, so he compares with his own last look.
class PlayerRise {
 public:
  // Whether level or experience are above what they were at the last call. What is seen for the first time is no rise.
  bool Look(ObservablePlayer& player);
  int LevelBefore() const { return levelBefore_; }  // that call

 private:
  std::optional<int> level_;
  std::optional<int64_t> exp_;
  int levelBefore_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
