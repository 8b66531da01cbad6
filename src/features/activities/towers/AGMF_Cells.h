// The cells of the festival's towers: floors, the buffs that they give, and the kinds of towers.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
namespace Mirel::Data::Entity {
struct ClimbData;
}
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// A floor. The id is that of its level's row.

struct AGMF_LevelIconData : UIDataBase {
  AGMF_LevelIconData(const Data::Entity::ClimbData& tower, int layer);

  int64_t newUnlockLevel = 0;
  bool isLock = false, isPass = false;  // neither: the one to win next
  int64_t lastLayer = 0;                // the number of floors
  int layer;                            // from 1
  bool hasExtraAward = false;
  int64_t buffId = 0;  // of its monsters
};

class AGMF_LevelIcon : public UIPanelSingle {
 public:
  static constexpr const char *NORMAL_STATE = "Frame_Mine_Activity_BG_01",  // passed
      *UNPASS_STATE = "Frame_Mine_Activity_BG_02", *LAST_STATE = "Frame_Mine_Activity_BG_03";

  void UpdatePanel() override;
  void SetFightingState(bool isShown);  // of its button

  Ref<engine::Sprite> stateIcon, levelIcon;
  Ref<SceneObject> lockIcon, extraAward;
  Ref<engine::Label> nameLabel, fightingLabel, extraAwardLabel;
  Ref<ButtonEx> fightingButton;
  std::shared_ptr<AGMF_LevelIconData> data;
  Delegate<void(Ref<AGMF_LevelIcon>)> OnFightingButtonClick;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMF_LevelIcon>& type);
};

// A buff that the tower gives, with how many layers of it the player has. Id 0 is an empty place.

struct AGMF_AwardData : UIDataBase {
  explicit AGMF_AwardData(int64_t id = 0, int count = 0) : UIDataBase(id), count(count) {}

  int count;
};

class AGMF_Award : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetSelectState(bool isSelect);

  Ref<engine::Sprite> icon;
  Ref<engine::Label> countLabel;
  Ref<SceneObject> lockIcon, select, empty, normal;
  Ref<ButtonEx> buttonEx;
  Delegate<void(Ref<AGMF_Award>)> OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGMF_Award>& type);
};

// A mark for each kind of tower, of which the current one is lit.

struct AGMF_TowerPointData : UIDataBase {
  AGMF_TowerPointData(int towerType, int currentTowerType)
      : UIDataBase(towerType), currentTowerType(currentTowerType), towerType(towerType) {}

  int currentTowerType, towerType;
};

class AGMF_TowerPoint : public UIPanelSingle {
 public:
  static constexpr const char *DISABLED = "Property_Closed", *NORMAL = "Property_Activate";

  void UpdatePanel() override;

  Ref<engine::Sprite> icon;
  Ref<engine::Sprite> mark;  // of the kind

  static void Describe(engine::TypeInfo<AGMF_TowerPoint>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
