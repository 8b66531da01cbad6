// Cells of the older servant screens. No screen fills them.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "features/growth/retired/GrowthRecords.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class ServantListManagerViewModel;
class UIButtonLongPressTick;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {
class Package;
}

namespace Tolvane::Mirel::View::Panel {

class Article;
class PropItem;
class UIImageChooser;
class UIPanelSingleContainer;

// A costume, with a mark for each filled slot

struct CosplayButtonItemData : UIDataBase {
  CosplayButtonItemData(int64_t id, std::vector<int64_t> slotsStates)
      : UIDataBase(id), slotsStates(std::move(slotsStates)) {}

  std::vector<int64_t> slotsStates;  // 0 for an empty one
  bool canUse = true;
  std::string icon;
};

class CosplayButtonItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void OnClick() { OnClickEvent(Ref<CosplayButtonItem>(this)); }

  std::vector<Ref<engine::Sprite>> slotsStates;
  Ref<engine::Sprite> blackMask, icon;
  std::shared_ptr<CosplayButtonItemData> m_CosplayButtonItemData;
  Delegate<void(Ref<CosplayButtonItem>)> OnClickEvent;

  static void Describe(engine::TypeInfo<CosplayButtonItem>& type);
};

struct WearSuitsItemData : UIDataBase {
  WearSuitsItemData(int64_t id, std::string icon) : UIDataBase(id), icon(std::move(icon)) {}

  std::string icon;
};

class WearSuitsItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> icon;
  std::shared_ptr<WearSuitsItemData> m_WearSuitsItemData;

  static void Describe(engine::TypeInfo<WearSuitsItem>& type);
};

// A skill of the servant that VGUSkill names. It only shows it: skills rise on the growth screen's page.
class CommonSkill : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  int index = 0;
  Ref<engine::Label> skillNameLabel, typeLabel, typeLabelLock, currentLevelLabel, needGoldCountLabel;
  Ref<engine::Sprite> icon, rankIcon;
  Ref<SceneObject> unLockState, lockState;
  Ref<ButtonEx> butttonEx;
  int level2Sub = 0;  // the level that a new skill has, less 1
  std::shared_ptr<CommonSkillData> cData;

  static void Describe(engine::TypeInfo<CommonSkill>& type);
};

struct CommonPropsData : UIDataBase {
  CommonPropsData(int64_t item, int count) : UIDataBase(item), count(count) {}

  int count;
};

// An experience item that a held finger uses up.
class CommonProps : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  static int64_t GetServantExpLimit(int level);
  void onTickDone();

  Ref<Article> article;
  Ref<engine::Label> addExpLabel;
  Ref<UIButtonLongPressTick> tickComp;
  std::shared_ptr<CommonPropsData> pData;
  int tickSum = 0, origLv = 0;
  int64_t origExp = 0;
  int eachItemExpVavlue = 0;
  std::string refreshMsg;

  void Start() override;
  static void Describe(engine::TypeInfo<CommonProps>& type);
};

class CommonPropsManager : public engine::Component {
 public:
  void OpenPanel();
  void ClosePanel();

  Ref<UIPanelSingle> propsPanel;

  static void Describe(engine::TypeInfo<CommonPropsManager>& type);
};

// A row of stars
class CommonStar : public engine::Component {
 public:
  void SetValue(int _starValue);

  std::vector<Ref<UIImageChooser>> starSpriteList;  // the first image is a star, the second an empty place
  int starValue = 0;

  static void Describe(engine::TypeInfo<CommonStar>& type);
};

class WDP_SwitchSkinButton : public engine::Component {};

// A step on a weapon's way up. Its id is that of the row.
struct IntensifyTreeItemData : UIDataBase {
  explicit IntensifyTreeItemData(int64_t row);

  int level = 0;
  float value = 0;  // added to the attack, as a share
  std::string icon;
  bool isActive = false;
  bool isLockSkillLevel = false;  // the weapon's skill rises as well
};

class IntensifyTreeItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  bool IsActive() const { return itemData && itemData->isActive; }
  void SetIsActive(bool isActive);

  Ref<engine::Label> valueLabel;
  Ref<engine::Sprite> icon;
  std::shared_ptr<IntensifyTreeItemData> itemData;

  static void Describe(engine::TypeInfo<IntensifyTreeItem>& type);
};

// Parts of the preview

class SvPrePropPanel : public UIPanelSingle {
 public:
  void UpdatePanel() override;  // with samples
  void BindView() {}

  Ref<UIPanelSingleContainer> basePropContainer, powerPropContainer, magicPropContainer;

  static void Describe(engine::TypeInfo<SvPrePropPanel>& type);
};

struct SvPreWeaponItemData : UIDataBase {
  SvPreWeaponItemData(int64_t weapon, int index);

  std::string icon, name, typeIcon, rareBg;
  int index;
  float patk = 0, matk = 0;
};

class SvPreWeaponItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void OnClick() {}

  Ref<engine::Label> weaponIndexLabel, nameLabel;
  Ref<engine::Sprite> weaponIcon, weaponTypeIcon, rareBg;
  Ref<PropItem> prop_1, prop_2;
  std::shared_ptr<SvPreWeaponItemData> itemData;

  static void Describe(engine::TypeInfo<SvPreWeaponItem>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
