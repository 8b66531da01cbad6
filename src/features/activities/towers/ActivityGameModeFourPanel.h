// The festival's tower, rule 4: one level on each floor, and buffs that pile up on the way. A new tower may be of
// another kind, and brings the more the higher the player has climbed in the last one.
#pragma once

#include "features/activities/RuleScreens.h"
#include "features/activities/towers/TowerFloors.h"

namespace Tolvane {
class ActivityPlaySystemManagerRule4View;
namespace Mirel::Data::Entity {
class R4Data;
}
namespace Mirel::Playmode {
class Rule4ActivityPlayMode;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class ActivityGameModeFourPanel : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;

  void CenterCurrentLayer();
  void OnLevelFightingClick(Ref<AGMF_LevelIcon> item);
  void OnAwardClick(Ref<AGMF_Award> award);
  void OpenBuffPanel();
  void OpenHelpPanel();
  void ShowExtraAwardTips();  // for templates: on which floor the extra reward is

  // The element has carried out a command.
  void GetRewardFinish();  // shows the buffs that were won, once
  void ClaimFinish();      // shows what was missed, too
  void ResetFinish();

  Ref<engine::TextureWidget> bgTex, towerTypeTex;
  Ref<UIPanelSingleContainer> clearLevelAward, towerKind;  // the tower's buffs; a mark for each kind of tower
  Ref<TowerFloors> levels;
  Ref<engine::Label> levelNameLabel, levelDescLabel;  // of the floor in the middle
  Ref<engine::Label> towerKindNameLabel, towerDescLabel, awardDescLabel, intelligenceNameLabel, intelligenceValueLabel;
  Ref<engine::Label> resetLabel, resetValueLabel, resetConsumeLabel;
  Ref<ButtonEx> resetButton, buffButton, giftButton, helpButton;
  Ref<LoadUIPanelSingle> buffDetailLoader, awardLoader, confirmLoader;
  bool isDebug = false;  // shows a made-up tower, for work on the template

  int serial = 0;
  int currentTowerType = 0;                                    // 1 to 5
  float currentTowerAwardRate = 0;                             // in percent
  int currentLayer = 0;                                        // where the player stands
  int layerProgress = 0;                                       // the floor to win next
  int passMaxLayer = 0;                                        // the floors that are passed
  int extraLootLayer = 0;                                      // 0: none
  std::vector<int64_t> levelIdList;                            // from the lowest floor
  std::vector<std::shared_ptr<LotteryLootData>> buffDataList;  // the activity's badges
  float buffValue = 0;                                         // what they add, in percent
  Ref<AGMF_Award> selectAward;                                 // null until the player chooses one

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ActivityGameModeFourPanel>& type);

 private:
  TowerFloors::Floors ReadTower();
  TowerFloors::Floors MakeUpTower() const;
  void ClaimReward(const Playmode::Rule4ActivityPlayMode& tower);
  void ShowBuffs();
  void ShowKind();
  void ShowBadges();
  void DescribeFloor(const AGMF_LevelIconData& floor);
  void AskToReset();
  void Reset();
  ActivityPlaySystemManagerRule4View& View() const;

  std::shared_ptr<Data::Entity::R4Data> claimed_;  // whose reward has been asked for
};

}  // namespace Tolvane::Mirel::View::Panel
