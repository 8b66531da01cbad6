// The maze, the festival's rule 1. On each floor the player chooses a door, a potion for the battle behind it, and how
// much he stakes. A won level brings its reward, and then the next floor.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ActivityPlaySystemManagerRule1View;
class ButtonEx;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class AGMO_LevelItem;
struct AGMO_LevelItemData;
class AGMO_LevelItemDetail;
class AGMO_LevelProgressIcon;
class AGMO_NustrumItem;
struct AGMO_NustrumItemData;
class AGMO_NustrumItemDetail;
struct AGMO_PropItemData;
class ActivityMultModeSlider;
class LoadUIPanelSingle;
class UIPanelSingleContainer;

// The choice outlives the screen as long as the player stays on the floor.
class ActivityGameModeOne : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;

  int GetCurrentBattleCount(bool limitIndex) const;  // the next one's number on this floor, from 1
  std::string CanFight() const;                      // kAllowed, or the key of the reason
  std::string CheckCanReset(int layer);

  // The player's choice
  void OnLevelItemClick(Ref<AGMO_LevelItem> item) { OnLevelItemClick(item, true); }
  void OnLevelItemClick(Ref<AGMO_LevelItem> item, bool isRefresh);
  void OnNustrumItemClick(Ref<AGMO_NustrumItem> item) { OnNustrumItemClick(item, true); }
  void OnNustrumItemClick(Ref<AGMO_NustrumItem> item, bool isRefresh);
  void OnSliderChange(ActivityMultModeSlider& slider);
  void OpenBuffDesc() { ShowBuffDesc(true); }
  void CloseBuffDesc() { ShowBuffDesc(false); }

  // The buttons
  void FightingClick();
  void NextLayerClick();
  void ResetClick();
  void ResetLayer(int layer);
  void DetailClick();
  void ShowRewardPanel();  // claims what is due

  // The element has carried out a command.
  void GetRewardFinish();
  void GoToNextFloorRule1Finish();
  void ResetFinish();

  Ref<engine::TextureWidget> bgTex;
  Ref<UIPanelSingleContainer> levels, nostrums, props;
  Ref<engine::Label> levelTitleLabel, currentLayerLabel, nustrumTitleLabel, activity1BuffNoteLabel;
  std::vector<Ref<AGMO_LevelProgressIcon>> progressIcons;
  Ref<AGMO_LevelItemDetail> levelItemDetail;
  Ref<AGMO_NustrumItemDetail> nustrumItemDetail;
  Ref<engine::Label> buffDescLabel;
  Ref<ButtonEx> buffDescOpenButton, buffDescCloseButton;
  Ref<SceneObject> buffDescContent;
  Ref<engine::Label> enemyPowerLabel, currencyMultLabel, multTipsLabel, needCurrencyLabel, needCurrencyTitleLabel;
  Ref<ActivityMultModeSlider> multModeSlider;
  Ref<ButtonEx> resetButton, nextLayerButton, fightingButton, detailButton, storeButton;
  Ref<engine::Label> cdTimeLabel;
  Ref<LoadUIPanelSingle> resetLoader;
  bool isDebug = false;  // shows developers a made-up floor, for work on the template

  std::vector<std::shared_ptr<AGMO_LevelItemData>> levelDataList;
  std::vector<std::shared_ptr<AGMO_NustrumItemData>> nostrumDataList;
  std::vector<std::shared_ptr<AGMO_PropItemData>> propDataList;
  int currentLayer = 0;
  bool canFight = false, canGetReward = false, canGotoNextLayer = false;
  Ref<AGMO_LevelItem> selectLevel;
  Ref<AGMO_NustrumItem> selectNustrum;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ActivityGameModeOne>& type);

 private:
  void ReadFloor();
  void MakeUpFloor();
  void RecallLevel();
  void ForgetChoice();
  void ShowCells();
  void ScrollToChoice();
  void ShowChosenLevel();
  void ShowChosenPotion();
  void ShowProgress();
  void ShowBuffDesc(bool isOpen);
  void ShowCoolDown();
  void GoToShop();
  ActivityPlaySystemManagerRule1View& View() const;
  int shownLayer_ = 0;  // by the lists as they are scrolled
};

}  // namespace Tolvane::Mirel::View::Panel
