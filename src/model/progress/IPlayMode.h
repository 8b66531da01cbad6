// One way to play battles: a story level, a trial, the expedition ...
#pragma once

#include <span>

#include "model/progress/ActionResult.h"

namespace levelmod {
class BattleResult;
}
namespace Tolvane {
struct BattleResult;
struct TypeCsvFashion;
}  // namespace Tolvane
namespace Tolvane::Mirel::Data::Entity {
class UserInfoSimple;
}
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}
namespace Tolvane::Mirel::Level {
class ISavedLevel;
}

namespace Tolvane::Mirel::Playmode {

enum class ModeType {
  basic,
  storyline,
  storylineLocalGuide,
  guideStory,
  daily,
  weaponDaily,
  expediton,
  challenge,
  activity,
  activityChallenge,
  debugNormal,
  debugLocal,
  debugExpedition,
  activityAccelerate,
  activityProgressLine
};

enum class PlayModeState {
  Empty,
  ShowDetail,
  SelectCard,
  TryStart,
  LoadIn,
  LoadOut,
  PreCombat,
  CoreCombat,
  PostCombatWin,
  PostCombatLose
};

// The run has its outcome, and may be on its way to the lobby already.
constexpr bool IsDecided(PlayModeState state) {
  return state >= PlayModeState::PostCombatWin || state == PlayModeState::LoadOut;
}

// What screens, requests and units ask of a play mode. BasicPlayMode implements it and explains the road of a battle.
class IPlayMode : public engine::Object {
 public:
  static constexpr int kTeamSize = 4;
  using Selection = std::array<int64_t, kTeamSize>;  // by slot; 0 is an empty slot
  using Request = std::shared_ptr<Data::NetIO::NetMsgBase>;

  virtual ModeType GetModeType() const = 0;
  virtual PlayModeState GetState() const = 0;
  virtual int64_t GetInstanceID() const = 0;  // the level
  virtual int64_t GetChapterID() const = 0;
  virtual int64_t GetStartBattleTime() const = 0;  // server seconds since 1970
  virtual void Renew(int64_t instID) = 0;          // back to Empty, for another level

  // Checks
  virtual ActionResult IsAble2SelectCard() const = 0;
  virtual ActionResult IsAble2BeginGame() const = 0;
  virtual ActionResult IsAllowShowSweepGameOnce() const = 0;
  virtual ActionResult IsAllowShowSweepGameMultiTime() const = 0;
  virtual ActionResult IsAble2SweepGameOnce() const = 0;
  virtual ActionResult IsAble2SweepGameMultiTime() const = 0;

  // The team
  virtual Selection GetSelectedSvCardIDArr() const = 0;
  virtual Selection GetSelectedWpCardIDArr() const = 0;
  virtual Selection GetSelectedSvBelongToRoleArr() const = 0;  // the lending roles; 0 for the player's own servants
  std::string GetSelectedSvCardIDArrCompactStr() const;        // the servants, joined by "|"
  // Fills the slots from the front and empties the rest. Returns the weapons that it picked.
  virtual Selection SelectCards(std::span<const int64_t> svCardIDArr, std::span<const int64_t> roleID) = 0;
  virtual void DeselectCard(int slotIdx) = 0;
  virtual void SwitchWeapon(int slotIdx, int64_t svWeaponID) = 0;

  // Before the battle
  virtual void OnShowDetailBegin() = 0;
  virtual void OnShowDetailReturn() = 0;
  virtual void OnSelectCardBegin() = 0;
  virtual void OnSelectCardReturn() = 0;
  virtual void SetQuickWin(bool isQuickWin) = 0;
  virtual void OnTryStartBegin() = 0;  // the fight button

  // Load-in
  virtual void OnLoadInBegin() = 0;
  virtual std::vector<Request> BuildInitialNetMsgList() = 0;
  virtual void ParseInstanceSettingData(const std::string& jsonStr) = 0;
  virtual const Level::ISavedLevel* GetSavedLevel() const { return nullptr; }  // of a battle that is being resumed
  virtual const TypeCsvFashion* GetImposedFashion() const { return nullptr; }  // an outfit that the level prescribes

  // Combat
  virtual void OnPreCombatBegin() = 0;
  virtual void OnCoreCombatBegin() = 0;
  virtual void UpdateLoop4CoreCombat() = 0;
  virtual bool CanFightOn() const = 0;  // without the server, until the fight is over
  virtual void OnCombatRestart() = 0;
  virtual void OnCombatExit() = 0;                                          // the player quits
  virtual engine::Vec4 GetHeroEntryPR(int areaIdx, int zoneIdx) const = 0;  // x, y, z and angle; zero when unknown
  virtual Vec3 GetNavPoint(int areaIdx, int zoneIdx) const = 0;             // zero when unknown

  // Settlement and load-out
  virtual void ParseBattleResult(const levelmod::BattleResult* result) = 0;  // null when the reply has none
  virtual BattleResult& GetBattleResult() = 0;
  virtual bool IsSameDay() const = 0;  // as when the battle began, so that it counts for today
  // The player before and after the battle; null until its result has been applied.
  virtual std::shared_ptr<Data::Entity::UserInfoSimple> GetUserInfoSimple() const = 0;
  virtual void GenerateUserInfoSimpleWhenQuit() = 0;
  virtual void OnLoadOutBegin() = 0;
  virtual void OnLoadOutEnd() = 0;
  virtual void Dispose() = 0;  // tears a running battle down at once
};

}  // namespace Tolvane::Mirel::Playmode
