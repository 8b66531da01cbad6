// What the player may do with chapters and levels.
#pragma once

namespace Tolvane::Mirel::Playmode {
enum class ActionResult;
}

namespace Tolvane::Mirel::Data::Entity {

// A check that returns a text returns kAllowed, or the key of the text that gives the reason for the refusal.
struct ProgressInfoHelper {
  using ActionResult = Playmode::ActionResult;

  static bool isInstanceSetUnLock(int64_t chapter);
  static bool isInstanceUnLock(int64_t level);

  // Chapters that open on some weekdays
  static std::string GetDailyErrorCode(int64_t level);
  static bool IsPlayTrialToday(int64_t chapter);
  static bool IsPlayTaskToday(int64_t chapter);
  static int CurrentDay();                               // 1 Monday to 7 Sunday
  static bool CanPlay(int day, const std::string& key);  // seven marks: "1" allows the day; the last is Monday's

  static std::string CanRestBattleCount(int64_t level);  // of an elite level

  // Weapon material
  static std::string CanFightWeaponMaterialLevel(int64_t level);
  static std::string CanSetTargerWeapon(int64_t weapon);  // 0: no weapon
  static std::string CanOpenSetWeaponPanel();

  // The day's battles, and sweeping: winning again without a battle
  struct SweepState {
    ActionResult result;
    int count;  // how many sweeps are possible now
    int limit;  // a day
    bool operator==(const SweepState&) const = default;
  };
  static int BattlesToday(int64_t level);  // in the whole chapter, if its levels share a limit
  static ActionResult IsAllow2Fight(int64_t level);
  static SweepState SetSweepState(int64_t level, int count, bool isIgnoreStamina);  // count -1: as many as possible
  static ActionResult IsAllowShowSweepGameOnce(int64_t level);
  static ActionResult IsAllowShowSweepGameMultiTime(int64_t level);
  static ActionResult IsAble2SweepGameOnce(int64_t level);
  static ActionResult IsAble2SweepGameMultiTime(int64_t level);
  static std::string GetTipsText(ActionResult result);  // "" without one

  static void TrackJPStoryLine(int64_t level, bool isBegin, bool isWin);  // for the Japanese editions

  static void Describe(engine::TypeInfo<ProgressInfoHelper>& type);

 private:
  static void DescribeSweep(engine::TypeInfo<ProgressInfoHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
