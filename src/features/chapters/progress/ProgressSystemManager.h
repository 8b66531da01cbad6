// The lobby's view of the player's progress, and the commands of the level screens.
#pragma once

#include "features/chapters/progress/ProgressChapter.h"
#include "model/bag/LootList.h"
#include "model/progress/LevelRecords.h"

namespace lootmod {
class LootResult;
}

namespace Tolvane {

// The stamina that the player is granted on the way from one level to another.
int LevelUpStamina(int fromLevel, int toLevel);

class ProgressSystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "ProgressSystemManager";
  static constexpr int kSweepSucceeded = 0;
  static constexpr int kSweepUnfinished = -1;  // pending, or failed

  engine::Property<int64_t> NewUnlockLevel{this, "NewUnlockLevel"};
  engine::Property<std::shared_ptr<Tolvane::SweepInfo>> SweepInfo{this, "SweepInfo"};  // of the last reply
  engine::Property<int> SweepResult{this, "SweepResult"};
  engine::Property<int> WeaponChooseTime{this, "WeaponChooseTime"};  // targeted weapon loots used today

  engine::Children<ProgressChapterViewModel> MainChapters{this, "MainChapters"};
  engine::Children<DailyInstanceSetViewModel> DailyChapters{this, "DailyChapters"};
  engine::Children<DailyInstanceSetViewModel> WeaponDailyChapters{this, "WeaponDailyChapters"};

  engine::Command<int64_t> SelectlLevelByID{this, "SelectlLevelByID"};  // fills the current level detail
  engine::Command<> ResetBattleCount{this, "ResetBattleCount"};         // of all levels, locally
  engine::Command<SweepArgu> Sweep{this, "Sweep"};
  engine::Command<> SweepFinish{this, "SweepFinish"};                           // notifies; see SweepResult
  engine::Command<int64_t> ResetBattleCountByID{this, "ResetBattleCountByID"};  // of an elite level, for diamonds
  engine::Command<int64_t> SetTargetWeapon{this, "SetTargetWeapon"};
};

class ProgressSystemManagerController : public LobbyController<ProgressSystemManagerViewModel> {
 public:
  using ViewModel = ProgressSystemManagerViewModel;
  using LootResults = google::protobuf::RepeatedPtrField<lootmod::LootResult>;

  // The callbacks of a sweep's requests
  void dealResult(int64_t levelId, int count, int exp, int stamina, const LootResults& results);
  void SuccessfulSweep();
  void AfterGetQuest();
  void FailedSweep(const std::string& message);

 private:
  using Chapter = Mirel::Data::Entity::ObservableSingleChapter;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void AddItem(ViewModel& vm, Chapter& record);
  void AddDailyItem(engine::Children<DailyInstanceSetViewModel>& chapters, Chapter& record);

  void SelectlLevelByID(ViewModel& vm, int64_t levelId);
  void ResetBattleCount(ViewModel& vm);
  void ResetBattleCountByID(ViewModel& vm, int64_t levelId);
  void Sweep(ViewModel& vm, SweepArgu argu);
  void SetTargetWeapon(ViewModel& vm, int64_t weaponId);

  engine::Inject<ProgressChapterController> chapterController_{this};
  engine::Inject<DailyInstanceSetController> dailyController_{this};
};

class ProgressSystemManagerViewBase : public engine::View<ProgressSystemManagerViewModel> {
 public:
  void ExecuteSelectlLevelByID(int64_t levelId) { Model().SelectlLevelByID(levelId); }
  void ExecuteResetBattleCount() { Model().ResetBattleCount(); }
  void ExecuteSweep(const SweepArgu& argu) { Model().Sweep(argu); }
  void ExecuteSweepFinish() { Model().SweepFinish(); }
  void ExecuteResetBattleCountByID(int64_t levelId) { Model().ResetBattleCountByID(levelId); }
  void ExecuteSetTargetWeapon(int64_t weaponId) { Model().SetTargetWeapon(weaponId); }
};

// Sits on the level detail screen, and tells it of the end of a sweep.
class ProgressSystemForLevelDetailView : public ProgressSystemManagerViewBase {
  void Bind(ProgressSystemManagerViewModel& vm) override;
  void SweepFinishExecuted();
};

// The sweep panel, the chapter map and the daily screen only read the view model.
class ProgressSystemSweepView : public ProgressSystemManagerViewBase {};
class MainProgressManagerView : public ProgressSystemManagerViewBase {};
class DailyProgressManagerView : public ProgressSystemManagerViewBase {};

}  // namespace Tolvane
