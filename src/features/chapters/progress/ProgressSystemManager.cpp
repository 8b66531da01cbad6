#include "features/chapters/progress/ProgressSystemManager.h"

#include "config/ManagerCsv.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvDiamond.h"
#include "config/TypeCsvInstance.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ProgressRequests.h"
#include "proto/loot_info.pb.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/RewardEntries.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

namespace {

// Reaching one of these player levels opens new quests.
constexpr int kQuestLevels[] = {10, 15, 20, 25, 27};

// The two records that count a level's battles.
struct LevelParts {
  explicit LevelParts(int64_t id) : level(CurrentUser().GetProgress().GetLevelByID(id)) {
    if (const TypeCsvInstance* row = GameTables().GetInstance(id))
      chapter = CurrentUser().GetProgress().GetProgressByChapterID(row->instance_set_attached);
    if (!*this) UtilLog::LogError("level {} has no row or no progress record", id);
  }
  explicit operator bool() const { return level && chapter; }

  ObservableSingleLevel* level;
  ObservableSingleChapter* chapter = nullptr;
};

LootList Parse(const lootmod::LootResult& result) {
  LootList loot;
  loot.Parse(result.lootobjects());
  return loot;
}

SweepLoot ToSweepLoot(const LootList& loot) {
  const auto [loots, weapons] = RewardEntries::Of(loot);
  SweepLoot battle;
  battle.Loots = loots;
  battle.Loots.insert(battle.Loots.end(), weapons.begin(), weapons.end());
  return battle;
}

// At or above the cap the stamina timers rest, so falling below it has to start them again.
void TakeStamina(int stamina) {
  ObservablePlayer& player = CurrentPlayer();
  const TypeCsvCharacterLevelInfo* row = GameTables().GetCharacterLevelInfo(player.Level());
  if (row && player.Stamina() >= row->stamina_cap && stamina < row->stamina_cap) {
    UtilLog::Log("原来的体力超过自然回复上限 扫荡后小于 那么就需要重新强制定时了");
    PlayerTimeWithVit::GetInstance().SyncAction();
  }
  player.SetStamina(stamina);
}

}  // namespace

void ProgressSystemManagerController::Wire(ViewModel& vm) {
  using Self = ProgressSystemManagerController;
  On(vm.SelectlLevelByID, &Self::SelectlLevelByID);
  On(vm.ResetBattleCount, &Self::ResetBattleCount);
  On(vm.Sweep, &Self::Sweep);
  On(vm.ResetBattleCountByID, &Self::ResetBattleCountByID);
  On(vm.SetTargetWeapon, &Self::SetTargetWeapon);
}

void ProgressSystemManagerController::Initialize(ViewModel& vm) {
  Progress& progress = CurrentUser().GetProgress();
  for (const auto& record : progress.GetObservableMainChapters()) AddItem(vm, *record);
  for (const auto& record : progress.GetObservableDailyChapters()) AddDailyItem(vm.DailyChapters, *record);
  for (const auto& record : progress.GetObservableWeaponDailyChapters()) AddDailyItem(vm.WeaponDailyChapters, *record);

  vm.NewUnlockLevel = progress.ObservableNewUnlockMainLevel();
  vm.WeaponChooseTime = progress.ObservableSetWeaoponTime();
  vm.AddBinding(progress.ObservableNewUnlockMainLevel().Subscribe([&vm](int64_t id) { vm.NewUnlockLevel = id; }));
  vm.AddBinding(progress.ObservableSetWeaoponTime().Subscribe([&vm](int times) { vm.WeaponChooseTime = times; }));
  KeepWithPlayer(vm);
}

void ProgressSystemManagerController::AddItem(ViewModel& vm, Chapter& record) {
  const auto chapter = chapterController_->CreateChapter(record);
  vm.MainChapters.Add(chapter);
  auto update = [this, &shown = *chapter, &record](PropertyChangeedObservable&) {
    SetIfChanged(shown.EnterCounts, record.Count());
    SetIfChanged(shown.IsLock, record.IsLock());
    CurrentLevelDetail->Follow(record);
  };
  chapter->AddBinding(record.Subscribe({this, update}));
}

void ProgressSystemManagerController::AddDailyItem(engine::Children<DailyInstanceSetViewModel>& chapters,
                                                   Chapter& record) {
  const auto set = dailyController_->CreateDailyInstanceSetViewModel(record);
  chapters.Add(set);
  auto update = [this, &shown = *set, &record](PropertyChangeedObservable&) {
    SetIfChanged(shown.EnterCounts, record.Count());
    CurrentLevelDetail->Follow(record);
  };
  set->AddBinding(record.Subscribe({this, update}));
}

void ProgressSystemManagerController::SelectlLevelByID(ViewModel&, int64_t levelId) {
  const LevelParts parts(levelId);
  if (!parts) return;
  CurrentLevelDetailViewModel& detail = *CurrentLevelDetail;
  detail.LevelId = levelId;
  detail.BattleCount = ProgressInfoHelper::BattlesToday(levelId);
  detail.ResetCount = parts.level->ResetCount();
  detail.IsLevelLock = !parts.level->UnLocok();
  detail.CanSweep = parts.level->CanSweep();
  detail.IsChapterLock = parts.chapter->IsLock();
}

void ProgressSystemManagerController::ResetBattleCount(ViewModel&) {
  CurrentUser().GetProgress().ResetBattleCountAndResetCountAll();
}

void ProgressSystemManagerController::ResetBattleCountByID(ViewModel&, int64_t levelId) {
  const std::string reason = ProgressInfoHelper::CanRestBattleCount(levelId);
  if (reason != GlobalErrorCode::kAllowed) {
    UtilLog::LogError("ResetBattleCountByID :{}  error: {}", levelId, reason);
    return;
  }
  const LevelParts parts(levelId);
  if (!parts) return;
  const int resets = GMath::Sum(parts.level->ResetCount(), 1);
  const int price = NeededRow(&ManagerCsv::GetDiamond, resets)->elite_instance_refresh_cost;
  parts.level->SetBattleCount(0);
  parts.level->SetResetCount(resets);
  parts.chapter->SetCount(GMath::Sum(parts.chapter->Count(), 1));
  CurrentPlayer().ConsumeDiamond(price);
  ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<LevelResetElites>(std::to_string(parts.chapter->ID()), std::to_string(levelId)));
}

// The screens have checked before, and the server decides: a refusal here is only logged.
void ProgressSystemManagerController::Sweep(ViewModel& vm, SweepArgu argu) {
  using Self = ProgressSystemManagerController;
  const std::string reason = UserInfoHelper::CanSweep(engine::Text::ToInt64(argu.InstanceID()).value_or(0),
                                                      engine::Text::ToInt(argu.Count()).value_or(0));
  if (reason != GlobalErrorCode::kAllowed)
    UtilLog::LogError("CanSweep:{} x {}|{}", argu.InstanceID(), argu.Count(), reason);
  vm.SweepResult = ViewModel::kSweepUnfinished;
  const auto request = std::make_shared<LevelSweep>(argu.SetID(), argu.InstanceID(), argu.Count());
  request->DearResult += {this, &Self::dealResult};
  request->OnSuccessfulDelegate += {this, &Self::SuccessfulSweep};
  request->OnFailedDelegate += {this, &Self::FailedSweep};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ProgressSystemManagerController::SetTargetWeapon(ViewModel&, int64_t weaponId) {
  CurrentUser().GetProgress().TargetWeapon = weaponId;
}

void ProgressSystemManagerController::dealResult(int64_t levelId, int count, int exp, int stamina,
                                                 const LootResults& results) {
  const auto info = std::make_shared<SweepInfo>();
  ProgressSystemManager->SweepInfo = info;
  info->SetSweepBeforeLv(CurrentPlayer().Level());
  UtilLog::Log("dealResult Sweep SweepBeforeLv:{}", info->SweepBeforeLv());

  // All entries are made before any loot is applied, since they tell whether the player owned a thing before.
  for (const lootmod::LootResult& result : results) info->Loots.push_back(ToSweepLoot(Parse(result)));
  for (const lootmod::LootResult& result : results) UserInfoHelper::AddLoot(Parse(result));
  if (const LevelParts parts(levelId); parts) {
    parts.level->SetBattleCount(GMath::Sum(parts.level->BattleCount(), count));
    parts.chapter->SetCount(GMath::Sum(parts.chapter->Count(), count));
  }
  UserInfoHelper::AddExp(exp);
  TakeStamina(stamina);

  const int level = CurrentPlayer().Level();
  info->SetStaminaAfter(stamina);
  info->SetStaminaBefore(std::max(0, GMath::Difference(stamina, LevelUpStamina(info->SweepBeforeLv(), level))));
  info->SetSweepAfterLv(level);
  UtilLog::Log("finish Sweep SweepAfterLv:{}", level);
}

void ProgressSystemManagerController::SuccessfulSweep() {
  const auto info = ProgressSystemManager->SweepInfo.Get();
  auto reached = [&](int level) { return info->SweepBeforeLv() < level && level <= info->SweepAfterLv(); };
  if (!info || std::ranges::none_of(kQuestLevels, reached)) return AfterGetQuest();
  const auto request = std::make_shared<GetAllQuest>();
  request->OnSuccessfulDelegate += {this, &ProgressSystemManagerController::AfterGetQuest};
  request->OnFailedDelegate += {this, [this](const std::string&) { AfterGetQuest(); }};  // the loot is booked
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ProgressSystemManagerController::AfterGetQuest() {
  ProgressSystemManager->SweepResult = ViewModel::kSweepSucceeded;
  ProgressSystemManager->SweepFinish();
}

void ProgressSystemManagerController::FailedSweep(const std::string&) { ProgressSystemManager->SweepFinish(); }

void ProgressSystemForLevelDetailView::Bind(ProgressSystemManagerViewModel& vm) {
  Executed(vm.SweepFinish, {this, &ProgressSystemForLevelDetailView::SweepFinishExecuted});
}

// After a failure SweepInfo still holds the loot of the sweep before, which must not be shown again.
void ProgressSystemForLevelDetailView::SweepFinishExecuted() {
  const auto screen = Owner()->Get<Mirel::View::Panel::SelectLevelDetail>();
  if (!screen || !Owner()->ActiveInHierarchy()) return;
  if (Model().SweepResult == ProgressSystemManagerViewModel::kSweepSucceeded)
    screen->SweepSuccessful();
  else
    screen->UpdatePanel();
}

int LevelUpStamina(int fromLevel, int toLevel) {
  int sum = 0;
  for (int level = std::max(fromLevel, 1); level < toLevel; ++level) {
    const TypeCsvCharacterLevelInfo* row = GameTables().GetCharacterLevelInfo(level);
    if (!row) break;
    sum = GMath::Sum(sum, row->levelup_stamina);
  }
  return sum;
}

}  // namespace Tolvane
