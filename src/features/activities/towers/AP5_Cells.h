// The four towers of the festival's rule 5, and the cells that show them.
#pragma once

#include "engine/ui/UiEvents.h"
#include "features/activities/towers/AGMF_Cells.h"

namespace Tolvane::Mirel::View::Panel {

class LotteryLoot;

// Each difficulty has a tower that everybody climbs, and a summit that five keys open. The numbers are those of the
// rounds in ActivityPlayModeData.
enum class AP5TowerType { NormalLower = 1, NormalUpper, HardLower, HardUpper };
enum class AP5TowerDifficulty { Normal = 1, Hard };
enum class AP5TowerLayerKind { Lower, Upper };

constexpr AP5TowerDifficulty DifficultyOf(AP5TowerType tower) {
  return tower <= AP5TowerType::NormalUpper ? AP5TowerDifficulty::Normal : AP5TowerDifficulty::Hard;
}
constexpr AP5TowerLayerKind LayerKindOf(AP5TowerType tower) {
  return tower == AP5TowerType::NormalLower || tower == AP5TowerType::HardLower ? AP5TowerLayerKind::Lower
                                                                                : AP5TowerLayerKind::Upper;
}
constexpr AP5TowerType TowerOf(AP5TowerDifficulty difficulty, AP5TowerLayerKind kind) {
  return static_cast<AP5TowerType>(static_cast<int>(difficulty) * 2 - (kind == AP5TowerLayerKind::Lower ? 1 : 0));
}

// Floors

struct AP5_LevelIconData : AGMF_LevelIconData {
  using AGMF_LevelIconData::AGMF_LevelIconData;
};

class AP5_LevelIcon : public AGMF_LevelIcon {};

// A lamp on the string beside the tower. The id is that of the floor's level.

struct AP5_LevelStateIconData : UIDataBase {
  using UIDataBase::UIDataBase;

  bool isCurrentProgress = false;  // the player stands there
  bool isLast = false, hasExtraAward = false, isClear = false;
  AP5TowerType towerType = AP5TowerType::NormalLower;
  AP5TowerLayerKind layerKind = AP5TowerLayerKind::Lower;
  int currentTowerType = 0;
};

class AP5_LevelStateIcon : public UIPanelSingle {
 public:
  static constexpr const char *CURRENT = "Activity_Icon_03", *CLEAR = "Activity_Icon_01", *GENERAL = "Activity_Icon_02";

  void UpdatePanel() override;

  Ref<engine::Sprite> icon, lastIcon;
  Ref<engine::Sprite> line;  // to the next one
  Ref<SceneObject> extraAwardIcon;
  std::shared_ptr<AP5_LevelStateIconData> levelStateIconData;

  static void Describe(engine::TypeInfo<AP5_LevelStateIcon>& type);
};

// Keys

struct AP5_KeyData : UIDataBase {
  AP5_KeyData(int64_t id, int num) : UIDataBase(id), num(num) {}

  int num;
};

class AP5_Key : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<SceneObject> icon;  // holds the item's picture
  Ref<engine::Label> numLabel;
  Ref<LotteryLoot> lotteryLoot;

  static void Describe(engine::TypeInfo<AP5_Key>& type);
};

// Buffs that won floors give. A finger on one is told what it does.

struct AP5_ClearAwardData : AGMF_AwardData {
  using AGMF_AwardData::AGMF_AwardData;
};

class AP5_ClearAward : public AGMF_Award, public engine::UiHandler {
 public:
  void OnPress(bool isPress) override;
};

// Buffs of which the player chooses one for the next battle

struct AP5_SelectAwardBuffData : UIDataBase {
  using UIDataBase::UIDataBase;
};

class AP5_SelectAwardBuff : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetSelectState(bool isSelect);

  Ref<engine::Sprite> icon;
  Ref<SceneObject> select;
  Ref<engine::Label> Activity5Buff1;
  Ref<ButtonEx> buttonEx;
  Delegate<void(Ref<AP5_SelectAwardBuff>)> OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<AP5_SelectAwardBuff>& type);
};

// For templates that refer to them
struct AP5_SelecBuffData : UIDataBase {};
class AP5_SelectBuff : public UIPanelSingle {};

}  // namespace Tolvane::Mirel::View::Panel
