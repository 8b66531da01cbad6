// Which stories the player may enter, play again or buy.
#pragma once

#include "core/Provided.h"
#include "model/bag/LootList.h"
#include "model/player/PlayerRise.h"

namespace storymod {
class Story;
class StoryGroupInstance;
}  // namespace storymod

namespace Tolvane::Mirel::Data::Entity {

class PropertyChangeedObservable;

struct StoryNode {
  int64_t StoryID = 0;
  bool Unlock = false;     // it may be played
  bool CanUnLock = false;  // it may be bought
};

struct StoryGroup {
  StoryGroup(int64_t groupid, const storymod::StoryGroupInstance& group);
  StoryNode* GetStoryById(int64_t id);  // null when there is none

  std::vector<StoryNode> SequenceStory;           // one opens the next
  OrderedMap<int64_t, StoryNode> SeparatedStory;  // these stand alone
  bool Unlock = false;
};

// The server's message replaces it whole. In between the client opens by itself what the conditions of the tables
// allow.
class Story : public engine::Object {
 public:
  Story();
  ~Story() override;

  OrderedMap<int64_t, StoryGroup> StoryGroups;
  void UpdateStoryByProtoBuf(const storymod::Story& StoryInfo);
  StoryGroup* GetStoryGroupById(int64_t ID);  // null when there is none
  StoryNode* GetNode(int64_t storyID);        // null as well if the story has no row
  bool IsUnlocked(int64_t storyID);           // it may be played
  static bool HasCome(int64_t date);          // one of the story table, which goes by the edition's calendar

  // Opens a story when its conditions hold. `isBuy`: the server has sold it; `activityID`: it comes with that activity.
  void CheckAndUnlockStory(int64_t groupID, int64_t storyID, bool isBuy, int64_t activityID);
  void CheckAndUnLockNextStory(int64_t groupID, int64_t storyID);  // the two that follow it
  void UnlockNext(int64_t nextStoryID);
  void CheckUnlockLevelOrExpLimitStory(int CurrentLevel, int64_t CurrentExp);  // the player has risen
  void UpdatePlayer(PropertyChangeedObservable& target);
  void WhenApOpenCheckAllApStory();  // an activity play has opened

  // Asks the server for a story of an activity, plays it, shows what it brings and then calls back.
  void CheckAndUnlockActivityStory(int64_t groupID, int64_t storyID, int64_t activityID, Delegate<void()> luaFunc);
  void dealResult(int result, const LootObjects& loots);
  void AfterBuyStory();
  void AddAndShowLoot();
  static inline Provided<void(Story& asking, int64_t story, int64_t activity)> Buy;
  static inline Provided<void(int64_t story, const Delegate<void(bool)>& onEnd)> Play;
  static inline Provided<void(const LootObjects& reward)> TakeReward;  // and show it

  static void Describe(engine::TypeInfo<Story>& type);

 private:
  PlayerRise rise_;
  Delegate<void()> luaFunc_;
  int64_t actStoryID_ = 0;
  std::unique_ptr<LootObjects> actStoryLootList_;
};

}  // namespace Tolvane::Mirel::Data::Entity
