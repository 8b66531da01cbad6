// The activity play: rule modes that open for a time.
#pragma once

#include <memory>
#include <vector>

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"
#include "model/activities/ActivityPlayModeData.h"

namespace apmod {
class ActivityGameInstance;
}
namespace Tolvane {
struct TypeCsvActivityGames;
}

namespace Tolvane::Mirel::Data::Entity {

struct ApAccLevelInfo {
  int64_t ID = 0;
  bool CanSweep = false;
};

// What the activity's attribute points have gone into.
struct ActivityAttribute {
  int64_t LastTimeReset = 0;  // 0: never
  int AttributePointNow = 0, AttributePointMax = 0;
  int AttrResetCount = 0;  // makes the next one dearer
  std::vector<int> AttributeLevel;
};

// Always empty: the rankings are the play mode's, the stories the player's.
struct ActivityRankingList {};
struct ActivityStory {};

// It runs, then may stay open for a while so that rewards can be taken, then it is closed.
class ActivityPlay : public PropertyChangeedObservable {
 public:
  using AttributePtr = std::shared_ptr<Entity::ActivityAttribute>;
  using RankingListPtr = std::shared_ptr<Entity::ActivityRankingList>;
  using StoryPtr = std::shared_ptr<Entity::ActivityStory>;

  ActivityPlay();  // the player's own: it closes by itself at its end
  // What a reply says, to be copied into that one. The servants that were hired for it go to the guild's record.
  explicit ActivityPlay(const apmod::ActivityGameInstance& Act);
  void setContent(const ActivityPlay& Act);  // the mode's data stay

  PUBLISHED(bool, IsOpen);                              // to this player
  PUBLISHED(bool, ActOpen);                             // it runs
  PUBLISHED(bool, IsDelayOpen);                         // it has ended, and rewards can be taken
  READ_PROPERTY(int, Serial)                            // which activity it is; 0: none
  void SetSerial(int serial);                           // and its row; notifies
  KEPT(const TypeCsvActivityGames*, CsvActivityGames);  // its row; null: none
  void RefreshCurrentRemainSeconds();                   // closes it when its time is over
  bool IsOpenOrDelayed() const { return ActOpen() ? IsOpen() : Serial() != 0 && IsDelayOpen(); }

  PUBLISHED(bool, UnlockStory);  // the player has entered it once
  bool IsFirstTimeEnter() const { return !UnlockStory_; }
  PUBLISHED(bool, ActivityStaminaInit);   // that gift was taken
  PUBLISHED(bool, ActivityStaminaDaily);  // today's was
  KEPT(int64_t, ConsumedStamina);
  PUBLISHED(int64_t, TotalCurrency);
  KEPT(int64_t, LastResetTime);  // of the mode; 0: never

  KEPT(ActivityPlayModeData::Ptr, ActivityData);  // null until a reply tells of the mode
  KEPT(AttributePtr, ActivityAttribute);          // null unless it runs

  // Levels that are entered with tickets
  KEPT(int64_t, AccelerateInstanceSet);
  KEPT_LIST(ApAccLevelInfo, AccelerateInstanceList);
  PUBLISHED(int, BattleCount);  // today
  KEPT(int, BattleMax);         // as many as a day allows

  KEPT(RankingListPtr, ActivityRankingList);
  KEPT(StoryPtr, ActivityStory);

  static int64_t EndTimeToStamp(std::string_view timestring);  // of "yyyyMMddHHmmss"; in seconds, 0 for no date

  static void Describe(engine::TypeInfo<ActivityPlay>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
