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
class NetMsgBase;
class NetMsgSeq;
}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane::Mirel::Data::Entity {

// The lobby starts it each time it opens. The server alone gives stamina and begins the day: this asks it when the time
// has come. Nothing is asked while a battle is fought.
class PlayerTimeWithVit : public engine::Object {
 public:
  static PlayerTimeWithVit& GetInstance();
  ~PlayerTimeWithVit() override;
  void Dispose();  // the restart, after UserInfo::Dispose

  void SyncActionInit();
  void SyncAction();  // asks for the stamina now

  // Seconds until the next point of stamina, and of the activity play's
  float CurrentStaminaRemainSeconds() const { return StaminaRemainSeconds; }
  float CurrentAPStaminaRemainSeconds() const { return APStaminaRemainSeconds; }

  void CheckCanFreeDraw();           // whether a draw is free now, and when the next one will be
  void CheckNeedTimeStory();         // opens the stories whose time has come, and waits for the next
  void RefreshEveryDayTimePoint0();  // a new day
  void StopTime(bool) {}             // nothing

 private:
  friend struct PlayerTime;
  PlayerTimeWithVit();

  void StartTime();
  void RefreshCurrentRemainSeconds();
  void FinishSyncAction();
  void SendSyncMsgWithAbort(const std::vector<std::shared_ptr<NetIO::NetMsgBase>>& msgList, Function allFinishHandler);
  void RetrySendSyncMsgWithAbort();
  void FailToAbort(const std::string& text);
  void ErrorToAbort(const std::string& text);
  void TimeOutToAbort(engine::HttpState status);
  void BeAborted();
  void CheckCanRefreshTime0();
  void setRemailSecond(int64_t value) { remainSecond = value; }
  void AfterGetRemailSecond();
  void FinishGetGamePlayInfo();
  void RefreshFreeGoldGraw();
  void UnlockStoryByTime();

  int STAMINA_RESTORE_PERIOD = 0, ACTIVITY_STAMINA_RESTORE_PERIOD = 0;  // seconds for a point
  float StaminaRemainSeconds = 0, APStaminaRemainSeconds = 0;
  bool inSync = false;
  std::shared_ptr<NetIO::NetMsgSeq> CurrentSeq;
  int RetryCount = 0;        // failed syncs since the last good one
  std::string retryFuncKey;  // the delayed call that tries again
  int64_t remainSecond = 0;  // until the next day, as the server last said
  std::vector<const TypeCsvStory*> StorysNeedTime;
};

}  // namespace Tolvane::Mirel::Data::Entity
