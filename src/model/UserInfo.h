// All that the client knows of the player who is signed in.
#pragma once

#include "engine/core/Services.h"
#include "model/ActivityPlay.h"
#include "model/ShopAllSets.h"
#include "model/Story.h"

namespace Tolvane::Mirel::Data::Entity {

class UserInfo {
 public:
  static UserInfo& GetInstance() { return engine::Services::Get<UserInfo>(); }

  ShopAllSets& GetShopAllSets() { return shopAllSets_; }
  ActivityPlay& getActivityPlay() { return activityPlay_; }
  Story& getStory() { return story_; }

 private:
  ShopAllSets shopAllSets_;
  ActivityPlay activityPlay_;
  Story story_;
};

}  // namespace Tolvane::Mirel::Data::Entity
