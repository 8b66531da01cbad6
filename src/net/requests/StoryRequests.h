// Requests of the stories.
#pragma once

#include "net/requests/GameRequest.h"

namespace storymod {
class Story;
}

namespace Tolvane::Mirel::Data::NetIO {

// Fetches which stories are open to the player.
class GetStoryInfo : public GameRequest<storymod::Story> {
 public:
  GetStoryInfo();

 private:
  void Apply(const storymod::Story& reply) override;
};

// Buys a story: the client takes the price and opens it as soon as the server answers.
class BuyStory : public GameRequest<lootmod::LootResult> {
 public:
  // `isBuy`: the player has chosen to; otherwise the activity `actID` opens it.
  BuyStory(const std::string& storyid, bool isBuy, int64_t actID);
  void OnProtoBufData(const engine::Bytes& bytes) override;

  Signal<int, const Entity::LootObjects&> DealBuyStoryResult;  // always 0, and the reward

 private:
  void Apply(const lootmod::LootResult& reply) override;

  const int64_t storyID_, actID_;
  const bool isBuy_;
};

// The player has entered a level with a story that is still closed.
class EnterStory : public CommonRequest {
 public:
  explicit EnterStory(const std::string& instanceid);
};

}  // namespace Tolvane::Mirel::Data::NetIO
