// The stories, and how far the player has got.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

class Story {
 public:
  void WhenApOpenCheckAllApStory() {}  // an activity has opened: its stories may, too
};

}  // namespace Tolvane::Mirel::Data::Entity
