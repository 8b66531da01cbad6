#include "rules/ProgressInfoHelper.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvDiamond.h"
#include "config/TypeCsvEverydayGames.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ServantCore.h"
#include "platforms/AdjustJP.h"
#include "rules/TrialGlobal.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

Progress& GetProgress() { return CurrentUser().GetProgress(); }

}  // namespace

bool ProgressInfoHelper::isInstanceSetUnLock(int64_t chapter) {
  const TypeCsvInstanceSet* row = GameTables().GetInstanceSet(chapter);
  if (!row) return false;
  auto isOpen = [chapter](const Progress::Chapters& chapters) {
    auto found = std::ranges::find(chapters, chapter, &ObservableSingleChapter::ID);
    return found != chapters.end() && !(*found)->IsLock();
  };
  const Progress& progress = GetProgress();
  switch (row->instance_set_type) {
    case GlobalConstant::INSTANCE_SET_TYPE_MAIN:
      return isOpen(progress.GetObservableMainChapters());
    case GlobalConstant::INSTANCE_SET_TYPE_DAILY:  // a chapter is in one of the two lists
      return isOpen(progress.GetObservableDailyChapters()) || isOpen(progress.GetObservableWeaponDailyChapters());
    default:
      return false;
  }
}

bool ProgressInfoHelper::isInstanceUnLock(int64_t level) {
  const TypeCsvInstance* row = GameTables().GetInstance(level);
  if (!row) return false;
  constexpr int kTypes[] = {GlobalConstant::INSTANCE_TYPE_MAIN, GlobalConstant::INSTANCE_TYPE_ELITE,
                            GlobalConstant::INSTANCE_TYPE_DAILY_1, GlobalConstant::INSTANCE_TYPE_DAILY_2};
  if (std::ranges::count(kTypes, row->instance_type) == 0) return false;
  if (!isInstanceSetUnLock(row->instance_set_attached)) return false;
  const TypeCsvInstanceSet* chapter = GameTables().GetInstanceSet(row->instance_set_attached);
  if (chapter->instance_set_type == GlobalConstant::INSTANCE_SET_TYPE_DAILY) {
    const std::string reason = GetDailyErrorCode(level);
    // Stamina may come while the player looks at it.
    if (reason != GlobalErrorCode::kAllowed && reason != GlobalErrorCode::INSTANCE_NEED_STAMINA) return false;
  }
  const ObservableSingleLevel* record = GetProgress().GetLevelByID(level);
  return record && record->UnLocok();
}

// Chapters that open on some weekdays

namespace {

constexpr auto kTrials = TrialGlobal::kTrials, kTasks = TrialGlobal::kTasks;

bool IsOneOf(int64_t games, int64_t chapter) {
  const TypeCsvEverydayGames* row = GameTables().GetEverydayGames(games);
  for (int i = 1; row && i <= 10; ++i) {
    if (row->instance_set(i) == chapter) return true;
  }
  return false;
}

bool IsOpenToday(TrialGlobal::Games games, int64_t chapter) {
  const int mask = TrialGlobal::DaysOf(games, chapter);
  return ProgressInfoHelper::CanPlay(ProgressInfoHelper::CurrentDay(),
                                     fmt::format("{:07b}", static_cast<uint32_t>(mask)));
}

}  // namespace

std::string ProgressInfoHelper::GetDailyErrorCode(int64_t level) {
  const TypeCsvInstance* row = GameTables().GetInstance(level);
  const int64_t id = row ? row->instance_set_attached : 0;
  const TypeCsvInstanceSet* chapter = GameTables().GetInstanceSet(id);
  const ObservableSingleChapter* record = GetProgress().GetProgressByChapterID(id);
  const TypeCsvInstance* first = chapter ? GameTables().GetInstance(chapter->first_instance) : nullptr;
  if (!record || !first) return GlobalErrorCode::INSTANCE_DAY_NOT_FIT;

  const bool isOpen = IsOneOf(kTrials, id) ? IsPlayTrialToday(id) : !IsOneOf(kTasks, id) || IsPlayTaskToday(id);
  if (!isOpen) return GlobalErrorCode::INSTANCE_DAY_NOT_FIT;
  if (record->Count() >= chapter->instance_set_enter_limit) return GlobalErrorCode::INSTANCE_NO_FIGHT_TIME;
  if (CurrentPlayer().Stamina() < int64_t{first->instance_stamina_victory} + first->instance_stamina_enter)
    return GlobalErrorCode::INSTANCE_NEED_STAMINA;
  return GlobalErrorCode::kAllowed;
}

bool ProgressInfoHelper::IsPlayTrialToday(int64_t chapter) { return IsOpenToday(kTrials, chapter); }

bool ProgressInfoHelper::IsPlayTaskToday(int64_t chapter) { return IsOpenToday(kTasks, chapter); }

int ProgressInfoHelper::CurrentDay() {
  const engine::DateTime now = GUtilTime::serverTimeLocalTime();
  UtilLog::Log("daydaydayday:{}", now.Format("yyyy-MM-dd HH:mm:ss"));
  return now.Weekday() == 0 ? 7 : now.Weekday();
}

bool ProgressInfoHelper::CanPlay(int day, const std::string& key) {
  if (key.size() != 7) UtilLog::LogError("  '_key' is error");
  if (day < 1 || day > 7) return false;
  const size_t mark = 7 - day;
  return mark < key.size() && key[mark] == '1';
}

// Elite levels

std::string ProgressInfoHelper::CanRestBattleCount(int64_t level) {
  auto refuse = [](const char* key, const std::string& why) {
    UtilLog::Log(why);
    return key;
  };
  const std::string id = std::to_string(level);
  const TypeCsvInstance* row = GameTables().GetInstance(level);
  if (!row) return refuse(GlobalErrorCode::LV_INSTANCE_IS_NULL, "ResetBattleCount level not found:" + id);
  if (row->instance_type != GlobalConstant::INSTANCE_TYPE_ELITE)
    return refuse(GlobalErrorCode::LV_INSTANCE_RESET_IS_NOT_ELITE, "ResetBattleCount: not INSTANCE_TYPE_ELITE" + id);
  const ObservableSingleLevel* record = GetProgress().GetLevelByID(level);
  if (!record) return refuse(GlobalErrorCode::LV_INSTANCE_IS_NULL, "ResetBattleCount: not find lv" + id);
  if (!record->UnLocok()) return refuse(GlobalErrorCode::LV_INSTANCE_IS_LOCK, "ResetBattleCount :level lock:" + id);
  const int count = record->ResetCount();
  if (count >= Constants::Number("ELITE_INSTANCE_REFRESH_EVERYDAY"))
    return refuse(GlobalErrorCode::LV_INSTANCE_RESET_COUNT_MAX, "ResetBattleCount :count over limit:" + id);
  const TypeCsvDiamond* price = GameTables().GetDiamond(int64_t{count} + 1);
  if (!price) return refuse(GlobalErrorCode::LV_INSTANCE_IS_NULL, "ResetBattleCount: no price" + id);
  const int cost = price->elite_instance_refresh_cost;
  if (CurrentPlayer().TotalDiamond() < cost) {
    return refuse(GlobalErrorCode::LV_INSTANCE_RESET_NEED_MORE_RMB,
                  fmt::format("ResetBattleCount RMB NOT ENOUGH:{} currentTime and cost:{}|{}", id, count, cost));
  }
  return GlobalErrorCode::kAllowed;
}

// Weapon material

std::string ProgressInfoHelper::CanFightWeaponMaterialLevel(int64_t level) {
  const TypeCsvInstance* row = GameTables().GetInstance(level);
  if (!row || CurrentPlayer().Level() < row->instance_enter_level)
    return GlobalErrorCode::LV_WEAPON_DAILY_USER_LV_NOT_ENOUGH;
  const ObservableSingleLevel* record = GetProgress().GetLevelByID(level);
  return record && record->UnLocok() ? GlobalErrorCode::kAllowed : GlobalErrorCode::LV_WEAPON_DAILY_LOCK;
}

std::string ProgressInfoHelper::CanSetTargerWeapon(int64_t weapon) {
  if (weapon == 0) return GlobalErrorCode::kAllowed;
  const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weapon);
  const ServantCore& roster = CurrentUser().GetServantInfo();
  const auto* record = row ? roster.GetObservableServantWeaponByID(row->servant_id, weapon) : nullptr;
  if (!record || !record->IsUnLock()) return GlobalErrorCode::LV_WEAPON_DAILY_WEAPON_IS_LOCK;
  if (std::string reason = CanOpenSetWeaponPanel(); reason != GlobalErrorCode::kAllowed) return reason;

  const int rare = row->weapon_rare;
  if (rare == GlobalConstant::WEAPON_RARE_N || rare == GlobalConstant::WEAPON_RARE_UR) {
    UtilLog::LogError("rare {} is not exist", rare == GlobalConstant::WEAPON_RARE_N ? "N" : "UR");
    return GlobalErrorCode::LV_WEAPON_DAILY_RARE_ERROR;
  }
  constexpr std::pair<int, const char*> kPrices[] = {
      {GlobalConstant::WEAPON_RARE_R, "WEAPON_PIECE_APPOINT_GOLD_R"},
      {GlobalConstant::WEAPON_RARE_SR, "WEAPON_PIECE_APPOINT_GOLD_SR"},
      {GlobalConstant::WEAPON_RARE_SSR, "WEAPON_PIECE_APPOINT_GOLD_SSR"}};
  for (auto [rarity, price] : kPrices) {
    if (rarity == rare && CurrentPlayer().Gold() >= Constants::Id(price)) return GlobalErrorCode::kAllowed;
  }
  return GlobalErrorCode::LV_WEAPON_DAILY_NEED_GOLD;
}

std::string ProgressInfoHelper::CanOpenSetWeaponPanel() {
  return GetProgress().ObservableSetWeaoponTime() < Constants::Number("WEAPON_PIECE_LOOT_NUM")
             ? GlobalErrorCode::kAllowed
             : GlobalErrorCode::LV_WEAPON_DAILY_SET_TARGET_TIME_MAX;
}

// Milestones

void ProgressInfoHelper::TrackJPStoryLine(int64_t level, bool isBegin, bool isWin) {
  if (Edition::languageDefault() != Edition::Language::jp) return;
  const TypeCsvInstance* row = GameTables().GetInstance(level);
  if (!row || row->instance_set_attached != Constants::Id("FIRST_MAIN_INSTANCE_SET")) return;

#define EVENT(name) AdjustJP::JP_ADJUST_EVENT_##name
  const struct {
    std::string (*begin)();
    std::string (*win)();
    std::string (*loss)() = nullptr;
  } events[] = {{EVENT(GUIDE_LVL2_BEGIN), EVENT(GUIDE_LVL2_WIN)},
                {EVENT(GUIDE_LVL3_BEGIN), EVENT(GUIDE_LVL3_WIN)},
                {EVENT(GUIDE_LVL4_BEGIN), EVENT(GUIDE_LVL4_WIN), EVENT(GUIDE_LVL4_LOSE)},
                {EVENT(LVL1_4_BEGIN), EVENT(LVL1_4_WIN)},
                {EVENT(LVL1_5_BEGIN), EVENT(LVL1_5_WIN)},
                {EVENT(LVL1_6_BEGIN), EVENT(LVL1_6_WIN)}};
#undef EVENT
  const int place = GameDataHelper::GetInstance().GetInstanceIndexByInstanceID(level);
  if (place < 0 || place >= std::ssize(events)) return;
  const auto event = isBegin ? events[place].begin : isWin ? events[place].win : events[place].loss;
  if (event) GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(event());
}

void ProgressInfoHelper::Describe(engine::TypeInfo<ProgressInfoHelper>& type) {
  STATICS(isInstanceSetUnLock, isInstanceUnLock, GetDailyErrorCode, CurrentDay, IsPlayTrialToday, IsPlayTaskToday,
          CanPlay, CanRestBattleCount, CanFightWeaponMaterialLevel, CanSetTargerWeapon, CanOpenSetWeaponPanel);
  DescribeSweep(type);
}

}  // namespace Tolvane::Mirel::Data::Entity
