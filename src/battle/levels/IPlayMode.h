// One way to play battles: a story level, a trial, the expedition ...
#pragma once

#include "config/RowTypes.h"

namespace levelmod {
class BattleResult;
}
namespace Tolvane {
struct BattleResult;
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

class IPlayMode : public engine::Object {
 public:
  using Selection = std::array<int64_t, 4>;  // by place in the team; 0: nobody

  virtual ModeType GetModeType() const = 0;
  virtual PlayModeState GetState() const = 0;
  virtual int64_t GetInstanceID() const = 0;  // the level of the battle
  virtual int64_t GetChapterID() const = 0;
  virtual const TypeCsvFashion* GetImposedFashion() const { return nullptr; }
  virtual engine::Vec4 GetHeroEntryPR(int areaIdx, int zoneIdx) const { return {}; }
  virtual Vec3 GetNavPoint(int areaIdx, int zoneIdx) const { return {}; }
  virtual Selection GetSelectedSvCardIDArr() const = 0;        // servants
  virtual Selection GetSelectedWpCardIDArr() const = 0;        // their weapons
  virtual Selection GetSelectedSvBelongToRoleArr() const = 0;  // who lends them; 0: the player's own
  std::string GetSelectedSvCardIDArrCompactStr() const;        // the servants, joined by "|"

  virtual void ParseInstanceSettingData(const std::string& json) = 0;  // how the level is laid out

  // What the server makes of the battle
  virtual void ParseBattleResult(const levelmod::BattleResult* result) = 0;  // null: it was told something else
  virtual BattleResult& GetBattleResult() = 0;
  virtual bool IsSameDay() const = 0;  // since the battle began: it counts for today
};

}  // namespace Tolvane::Mirel::Playmode
