// The towers of the festival's rule 5: one that everybody climbs, and its summit.
#pragma once

#include "features/activities/towers/AP5_Cells.h"
#include "features/activities/towers/TowerFloors.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane {
class ApRule5View;
namespace Mirel::Data::Entity {
class R5BaseData;
class R5RoundData;
}  // namespace Mirel::Data::Entity
namespace Mirel::Playmode {
class Rule5ActivityPlayMode;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class ActivityRule5Panel;

// Which picture a tower has shown last, so that the next one can take its place.
struct AP5CacheInfo {
  void Set(std::string path, int type) {
    towerTypeImagePath = std::move(path);
    towerType = type;
  }

  std::string towerTypeImagePath;
  int towerType = 0;  // the kind
};

// ActivityRule5Panel sets `towerType` and opens it.
class AP5_TowerPanelBase : public UIPanelSingle {
 public:
  static std::vector<std::shared_ptr<AP5_KeyData>> GetKeyDataList();  // the five keys, with how many the player has

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;

  void GotoNewLevel();  // to the floor where the player stands
  void SelectBuff(Ref<AP5_SelectAwardBuff> buff);
  void OnFightingClick(Ref<AGMF_LevelIcon> levelIcon);
  void GetReward();  // shows the buff that a win has brought, once
  virtual void GetRewardPanelClose();
  void SwitchMode();  // to the other difficulty
  void ResetLayer();
  void OnResetFinish();

  // The tower
  Ref<engine::TextureWidget> bgTex, towerTypeTex;
  Ref<engine::TextureWidget> cacheTowerTypeTex;  // shows the kind before, until the next refresh
  Ref<TowerFloors> levelIcons;
  Ref<UIPanelSingleContainer> levelStateIcons, towerKind;  // a lamp for each floor; a mark for each kind of tower
  Ref<engine::Label> towerKindNameLabel, towerDescLabel, resetBonusPrompt3;
  Ref<engine::Label> levelDescLabel;  // of the floor in the middle

  // Buffs
  Ref<UIPanelSingleContainer> clearLevelAward, selectBuffContainer;
  Ref<engine::Label> Activity5Buff2, Activity5Buff3, selectBuffDescLabel, intelligenceNameLabel, intelligenceValueLabel;
  Ref<ButtonEx> buffButton;
  Ref<LoadUIPanelSingle> buffDetailLoader, awardLoader;

  // The buttons
  Ref<ButtonEx> switchModeButton, resetButton, exchangeButton, closeButton;
  Ref<SceneObject> normalMark, hardMark, hardLock;  // on the first of them
  Ref<engine::Label> resetLabel, resetValueLabel, resetConsumeLabel, keyLabel;
  Ref<engine::Sprite> keyIcon;
  Ref<UIPanelSingleContainer> keys;
  Ref<LoadUIPanelSingle> resetConfirmLoader, exchangePanelLoader;
  bool isDebug = false;  // for work on the template: keeps what the panel shows and checks nothing

  AP5TowerType towerType = AP5TowerType::NormalLower;
  AP5TowerDifficulty towerDifficulty = AP5TowerDifficulty::Normal;
  AP5TowerLayerKind towerLayerKind = AP5TowerLayerKind::Lower;
  int serial = 0;
  int currentTowerType = 0;         // the kind, 1 to 5
  float currentTowerAwardRate = 0;  // in percent
  int currentLayer = 0;             // where the player stands
  int layerProgress = 0;            // the floor to win next
  int extraLootLayer = 0;           // 0: none
  bool upperUnlock = false;         // the difficulty's summit is open
  TowerFloors::Floors levelIconDataList;
  std::vector<std::shared_ptr<AP5_LevelStateIconData>> levelStateIconDataList;
  std::vector<std::shared_ptr<AP5_KeyData>> keyDataList;
  std::vector<std::shared_ptr<AP5_SelectAwardBuffData>> selectAwardBuffDataList;
  std::vector<std::shared_ptr<LotteryLootData>> buffDataList;  // the activity's badges
  float buffValue = 0;                                         // what they add, in percent

  void Awake() override;
  static void Describe(engine::TypeInfo<AP5_TowerPanelBase>& type);

 protected:
  // Where a tower and its summit differ
  struct Kind {
    int64_t name = 0, desc = 0;
    std::string picture, keyPicture;
  };
  virtual Kind ReadKind() const = 0;                             // of `currentTowerType`
  virtual const std::vector<int64_t>& ConfirmBuffs() const = 0;  // of which the player chooses one

  ActivityRule5Panel& Screen() const;
  ApRule5View& View() const;

 private:
  void ReadTower();
  void ReadFloors(const Data::Entity::R5RoundData& round);
  void ShowTower();
  void ShowKind();
  void ShowDifficulty();
  void ShowBadges();
  void SetAward();
  void SetSelectAwardBuffData();
  void ChooseBuff();
};

class AP5_LowerTowerPanel : public AP5_TowerPanelBase {
 public:
  void UpdatePanel() override;
  void GotoUpperTower();
  void UnlockUpperTower();
  void UnlockUpperTowerFinish() { GotoUpperTower(); }

  Ref<ButtonEx> gotoUpperTowerButton, unlockUpperTowerButton;
  Ref<engine::Label> gotoUpperTowerButtonLabel, unlockUpperTowerButtonLabel, unlockUpperTowerButtonLabel2;
  Ref<LoadUIPanelSingle> unlockUpperTipsLoader;
  bool canUnlockUpper = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<AP5_LowerTowerPanel>& type);

 private:
  Kind ReadKind() const override;
  const std::vector<int64_t>& ConfirmBuffs() const override;
};

class AP5_UpperTowerPanel : public AP5_TowerPanelBase {
 public:
  void UpdatePanel() override;
  void GetRewardPanelClose() override;
  void GotoLower();
  void CloseUpper();  // gives it up
  void Rule5GiveUpFinish() { GotoLower(); }

  Ref<ButtonEx> gotoLowerTowerButton, closeUpperButton;
  Ref<engine::Label> gotoLowerTowerButtonLabel, closeUpperButtonLabel;
  Ref<LoadUIPanelSingle> closeTipsLoader;
  Ref<SceneObject> keyElement;

  void Awake() override;
  static void Describe(engine::TypeInfo<AP5_UpperTowerPanel>& type);

 private:
  Kind ReadKind() const override;
  const std::vector<int64_t>& ConfirmBuffs() const override;
};

}  // namespace Tolvane::Mirel::View::Panel
