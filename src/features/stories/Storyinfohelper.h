// What the player may do with stories.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

// A check returns kAllowed, or the key of the text that gives the reason for the refusal.
struct Storyinfohelper {
  static std::string CanEntranceStoryGroup(int storyGroupType);
  static std::string CanBuyStory(int64_t storyID);         // with currency
  static std::string CanBuyStoryBuyItem(int64_t storyID);  // with an item, or the activity's currency

  static void Describe(engine::TypeInfo<Storyinfohelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
