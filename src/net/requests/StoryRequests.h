// Requests of stories.
#pragma once

#include "net/requests/GameRequest.h"

namespace storymod {
class Story;
}

namespace Tolvane::Mirel::Data::NetIO {

// Fetches what the player may do with each story.
class GetStoryInfo : public GameRequest<storymod::Story> {
 public:
  GetStoryInfo();

 private:
  void Apply(const storymod::Story& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
