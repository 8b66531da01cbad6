// Owns the play modes, knows the current one and runs the tasks of its battle.
#pragma once

#include <typeindex>

#include "model/progress/CurrentBattle.h"

namespace Tolvane::Mirel::Playmode {

class ActivityAcceleratePlayMode;
class ActivityChallengeMode;
class ActivityProgressLineMode;
class BasicActivityPlayMode;
class ChallengeMode;
class DailyMode;
class ExpeditionMode;
class GuideStoryMode;
class StoryLineMode;
class WeaponDailyMode;

// How the developer tools join in. Without them there are no debug modes.
struct PlayModeDebugHooks {
  static PlayModeDebugHooks& Instance();

  Delegate<std::shared_ptr<IPlayMode>(ModeType)> makeMode;
  bool isUseLocalInstJson = false;  // the debug mode plays a local level file
};

// A screen asks for a mode and drives it; everybody else asks for the current one:
//
//   StoryLineMode& mode = PlayModeMngr::GetInstance().GetNewStoryLine(level);
//   mode.OnShowDetailBegin();
class PlayModeMngr : public engine::Component, public CurrentBattle {
 public:
  static PlayModeMngr& GetInstance();             // created on first use and kept across scenes
  static Ref<PlayModeMngr> GetExistedInstance();  // logs an error when there is none
  static Ref<PlayModeMngr> TryGetExistedInstance();

  IPlayMode* GetCurrPlayMode() const;  // logs an error when there is none
  IPlayMode* TryGetCurrPlayMode() const { return currPlayMode.get(); }

  // Each kind of mode has one object, which these renew and make current.
  StoryLineMode& GetNewStoryLine(int64_t instID);
  GuideStoryMode& GetNewGuideStory(int64_t instID);
  DailyMode& GetNewDaily(int64_t instID);
  WeaponDailyMode& GetNewWeaponDaily(int64_t instID);
  ActivityProgressLineMode& GetNewActivityProgressLine(int64_t instID);
  ChallengeMode& GetNewChallenge(int64_t instID, int64_t sid = 0);
  ActivityAcceleratePlayMode& GetNewActivityAcceleratePlayMode(int64_t instID);
  ExpeditionMode& GetNewExpedition();
  BasicActivityPlayMode* GetNewActivityPlayMode();  // by the rule of the running activity; null without one
  // This kind is a new object each time.
  ActivityChallengeMode& GetNewActivityChallenge(int64_t instID, int64_t baseID, int Serial, int BattleCount,
                                                 int BattleMaxCount);
  // Null without the developer tools.
  IPlayMode* GetNewDebugNormal() { return GetNewDebug(ModeType::debugNormal); }
  IPlayMode* GetNewDebugExpedition() { return GetNewDebug(ModeType::debugExpedition); }
  IPlayMode* GetNewDebugLocal() { return GetNewDebug(ModeType::debugLocal); }

  void Dispose();  // ends the battle and all modes, for a restart of the game
  bool HasUnhandleBattlerResult() const { return true; }

  // The tasks of one run of a level: its animations and delayed spawns. Restart, quit, load-out and disposal stop them.
  engine::RoutineHandle StartRunTask(engine::Routine task);
  void StopRunTasks();
  // Loading in or out. There is one such task at a time, and only disposal stops it.
  engine::RoutineHandle StartTransit(engine::Routine task);
  void StopTransit();

  std::shared_ptr<IPlayMode>& currPlayMode = Mode();  // CurrentBattle keeps it

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<PlayModeMngr>& type);

 private:
  template <class Mode>
  Mode& GetNew(int64_t instID);
  IPlayMode* GetNewDebug(ModeType kind);
  void MakeCurrent(std::shared_ptr<IPlayMode> mode, int64_t instID);

  static Ref<PlayModeMngr> instance_;
  std::unordered_map<std::type_index, std::shared_ptr<IPlayMode>> modes_;
  std::unordered_map<ModeType, std::shared_ptr<IPlayMode>> debugModes_;  // stay, with the level that was fought last
};

}  // namespace Tolvane::Mirel::Playmode
