// What time brings to the player: stamina, a new day, free draws, stories.
#pragma once

#include "core/Function.h"

namespace engine {
enum class HttpState;
}
namespace Tolvane {
struct TypeCsvStory;
}
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgSeq;
}

namespace Tolvane::Mirel::Data::Entity {

// The lobby starts it each time it opens. The server alone gives stamina and begins the day: this asks it when the time
// has come.
class PlayerTimeWithVit : public engine::Object {
 public:
  static PlayerTimeWithVit& GetInstance();
  static void Dispose();  // the restart, after UserInfo::Dispose

  void SyncActionInit();
  void SyncAction();  // asks for the stamina now, or after the battle that is being fought

  // Seconds until the next point of stamina, and of the activity play's. They stand still in a battle.
  float CurrentStaminaRemainSeconds() const { return staminaRemainSeconds_; }
  float CurrentAPStaminaRemainSeconds() const { return apStaminaRemainSeconds_; }
  const int STAMINA_RESTORE_PERIOD, ACTIVITY_STAMINA_RESTORE_PERIOD;  // seconds for a point

  void CheckCanFreeDraw();           // whether a draw is free now, and when the next one will be
  void CheckNeedTimeStory();         // opens the stories whose time has come, and waits for the next
  void RefreshEveryDayTimePoint0();  // a new day
  void FinishGetGamePlayInfo();      // the activity play's state has come: fetches its game's, and opens its stories
  void StopTime(bool) {}             // nothing

 private:
  PlayerTimeWithVit();
  void CallLater(std::string& key, void (PlayerTimeWithVit::*call)(), double seconds);  // in place of the one before

  void StartCountdowns();
  bool HasNewPoint() const;  // of which the server has not told yet
  void StartTime();
  void RefreshCurrentRemainSeconds();

  void SendSyncMsgWithAbort();
  void FinishSyncAction();
  void FailToAbort(const std::string& text);
  void ErrorToAbort(const std::string& text);
  void TimeOutToAbort(engine::HttpState status);
  void BeAborted();

  void CheckCanRefreshTime0();
  void setRemailSecond(int64_t value) { remainSecond_ = value; }
  void AfterGetRemailSecond();
  void RefreshFreeGoldGraw();

  float staminaRemainSeconds_ = 0, apStaminaRemainSeconds_ = 0;
  bool isOverdue_ = false, isDayOverdue_ = false;  // the server has to be asked when the battle is over
  bool inSync_ = false;
  std::shared_ptr<NetIO::NetMsgSeq> currentSeq_;
  int retryCount_ = 0;                             // failed syncs since the last good one
  std::string syncKey_, retryFuncKey_, storyKey_;  // the calls that are due later
  int64_t remainSecond_ = 0;                       // until the next day, as the server last said

  struct DatedStory {
    const TypeCsvStory* row;
    int64_t time;  // in the edition's zone
  };
  std::vector<DatedStory> storysNeedTime_;
};

}  // namespace Tolvane::Mirel::Data::Entity
