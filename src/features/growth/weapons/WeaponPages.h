// The pages of the weapon screen: to make a weapon, its skills, and its looks. WDP_Awake is the fourth.
#pragma once

#include "features/growth/weapons/WeaponPanel.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// A material that a step takes. Its id is the item's.
struct WeaponItemData : UIDataBase {
  WeaponItemData(int64_t item, int needNum, int numAll) : UIDataBase(item), needNum(needNum), numAll(numAll) {}

  int needNum, numAll;  // of how many that the bag holds
};

class WeaponItem : public UIPanelSingle {
 public:
  // Shows those that are needed, in the grid around the cells. The first one is the step's main material.
  using Cells = std::array<Ref<WeaponItem>, 3>;
  static void ShowNeeds(const Cells& cells, const std::array<NeedLootInfo, 3>& needs);
  void UpdatePanel() override;

  Ref<engine::Label> numLabel;
  Ref<SceneObject> icon;  // the place of the item's cell

  static void Describe(engine::TypeInfo<WeaponItem>& type);
};

class WDP_Compound : public WeaponPanel {
 public:
  void UpdatePanel() override;
  virtual void Compound();            // asks, makes the weapon and presents it
  virtual void CloseGetWeaponAnim();  // follows the presentation

  Ref<WeaponItem> coreItem, item1, item2;
  Ref<ButtonEx> compoundButton;

  void Awake() override;
  static void Describe(engine::TypeInfo<WDP_Compound>& type);

 protected:
  // Warns instead if the rules refuse it by now.
  void Make(bool isServantNew);
};

// Its id is the skill's.
struct WDP_SkillIconData : UIDataBase {
  WDP_SkillIconData(int64_t spell, bool isLock, int skillIndex)
      : UIDataBase(spell), isLock(isLock), skillIndex(skillIndex) {}

  bool isLock;
  int skillIndex;  // 1: the weapon's skill, 2: the normal attack
};

class WDP_SkillIcon : public UIPanelSingle {
 public:
  static constexpr const char *NORMAL_ICON = "Attack_skills", *SPELL_ICON = "Weapon_skills";

  void UpdatePanel() override;

  Ref<engine::Sprite> icon;
  Ref<engine::Label> typeNameLabel, nameLabel;
  Ref<SceneObject> lockIcon;
  Delegate<void(int)> OnClickEvent;  // takes the skill's index

  void Awake() override;
  static void Describe(engine::TypeInfo<WDP_SkillIcon>& type);
};

class WDP_Skill : public WeaponPanel {
 public:
  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;
  virtual void SwitchSkill(int skillIndex);

  Ref<engine::Label> nameLabel, topLabel, bottomLabel;
  Ref<WDP_SkillIcon> skillButton1, skillButton2;
  Ref<UIPanelSingleContainer> props;
  Ref<SceneObject> selectIcon;  // lies over the chosen skill
  int skillIndex = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<WDP_Skill>& type);

 private:
  void ShowSkill(int64_t spell, int64_t attack);
};

class WDP_SwitchSkin : public WeaponPanel {
 public:
  void UpdatePanel() override;
  void ShowSkin(int skinIndex);
  void SwicthSkin();
  void UseButtonClick();

  Ref<ButtonEx> useButton, prevButton, nextButton, awakePoint, unawakePoint;
  Ref<engine::TextureWidget> awakeImage, unawakeImage;
  Ref<SceneObject> awake, unawake;
  int currentSkinIndex = 1;  // on show: 1 normal, 2 awakened

  void Awake() override;
  static void Describe(engine::TypeInfo<WDP_SwitchSkin>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
