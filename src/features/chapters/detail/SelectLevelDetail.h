// The screen that describes the chosen level and leads on to its team, or sweeps it.
#pragma once

#include <string>

#include "config/RowTypes.h"
#include "engine/viewmodel/Subscription.h"
#include "features/chapters/SweepPanel.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::Playmode {
class BasicPlayMode;
enum class ModeType;
}  // namespace Tolvane::Mirel::Playmode

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;

// Lets developers open panels here by keys.
struct LevelDetailDebugHooks {
  Function OnUpdate;
};

// It shows the level of the current play mode, which the screen before it has set up. SelectLevelDetail.cpp draws it,
// SelectLevelDetailActions.cpp has its buttons.
class SelectLevelDetail : public UIAnimationPanelBase {
 public:
  static constexpr const char* generalBg = "UI/UIImage/Bg/Win_BG_1";
  static inline Ref<SelectLevelDetail> current;

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;  // does nothing while it is closed, since it resets the play mode's state
  void ShowEnemy();
  void ShowAllies();

  // The enemies' level at a level of the expedition, counted from 0. It always goes by the player's present level.
  static int GetMobLevel(int playerLevel, int coreLevelIndex);
  bool IsModeSettingCorrect() const;

  void GotoNextStep();
  void SetSweep();
  void Sweep(int count);
  void ActivitySweep(int count);
  void SweepSuccessful() { QueueSweepResult(SweepPanel::SweepTypes::General); }
  void ActivitySweepSuccful() { QueueSweepResult(SweepPanel::SweepTypes::Activity); }
  void ResetBattleCount();  // of an elite level, for diamonds
  void ConfirmResetBattleCount();

  Ref<engine::TextureWidget> bgTex;
  Ref<engine::Label> indexLabel, levelNameLabel, chapterNameLabel, chapterNameENLabel, taskName, powerLabel;
  Ref<engine::Label> needVitLabel, residueDegreeLabel, timeLabel, taskDescLabel;
  Ref<engine::Label> sweepConditionsLabel, environmentDescLabel;
  Ref<engine::Sprite> typeIcon, bossWideIcon, environmentIcon;
  Ref<UIPanelSingleContainer> lootContainer, enemyContainer, alliesContainer;
  Ref<SceneObject> enemy, allies, vitIcon, sweepConditionsGo, sweepConditionsIcon, sweepButtons, activitySweepButtons;
  Ref<engine::Table> taskTable;
  Ref<LoadUIPanelSingle> leaderboardLoader;
  Ref<ButtonEx> activitySweepButton_1, activitySweepButton_2, sweepButton_1, sweepButton_10, nextStepButton;
  Ref<ButtonEx> resetButton, leaderboardButton, enemyButton, alliesButton;

  int64_t instanceId = 0, chapterId = 0;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<SelectLevelDetail>& type);

 private:
  void SetBackground();
  void EnterStoryOnce();
  bool ReadLevel();
  void SetActions();  // what the player can do with the level now

  void SetEnemyAndAllies();
  std::optional<int> SharedUnitLevel() const;
  void SetStateInfo();
  void SetStamina();
  int64_t StaminaCost() const;
  void SetEntries();
  void SetConditions();
  void SetLevelInfo();
  std::string ModeTitle() const;
  std::string IndexText() const;
  void SetLootInfo();

  void BindButtons();
  void SetActivitySweep();
  bool IsSweepable() const;
  void QueueSweepResult(SweepPanel::SweepTypes type);
  void OpenLeaderboard();

  engine::Subscription playerChanges_;  // such as a refill of his stamina
  Ref<Playmode::BasicPlayMode> currmode_;
  Playmode::ModeType modeType_{};
  // Never null after ReadLevel: an empty row stands in for a missing one.
  const TypeCsvInstance* levelData_ = nullptr;
  const TypeCsvInstanceMobList* mobData_ = nullptr;
  const TypeCsvVictoryFailureConditions* victoryFailureConditionsTableData_ = nullptr;
  const TypeCsvInstanceSet* chapterTableData_ = nullptr;
};

}  // namespace Tolvane::Mirel::View::Panel
