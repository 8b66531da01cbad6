// Parts and panels of the older growth screen. No screen opens them.
#pragma once

#include <array>
#include <vector>

#include "engine/ui/UiTween.h"
#include "features/growth/retired/GrowthCells.h"

namespace Tolvane {
class FavorPanelController;
class TweenLabel;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {
struct SingleServant;
}

namespace Tolvane::Mirel::View::Panel {

class CommonEquipment;
class LoadUIPanelSingle;
class PropertyController;
class SwitchButton;

// The stars of a servant and how it grows with them. The record's id is the servant's.
struct VGUStarUpData : UIDataBase {
  using Values = std::array<float, 5>;  // health, physical attack, physical defence, magical attack and defence

  VGUStarUpData(int64_t id, int star, Values growth, Values gain)
      : UIDataBase(id), star(star), growth(growth), gain(gain) {}

  int star;
  Values growth, gain;
};

class VGUStarUp : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  std::shared_ptr<VGUStarUpData> sData;
  Ref<SceneObject> star;
  Ref<engine::Label> SMCZ, WGCZ, WFCZ, MGCZ, MFCZ;  // the growth
  Ref<engine::Label> love, hp, wg, wf, mg, mf;      // the gain

  static void Describe(engine::TypeInfo<VGUStarUp>& type);
};

class VGUSkill : public UIPanelSingle {
 public:
  static inline Ref<VGUSkill> current;

  void UpdatePanel() override;
  void UpdateGold();
  void UpdateSkill() {}

  Ref<UIPanelSingleContainer> skillDetailContainer;
  Ref<TweenLabel> goldTween;
  std::shared_ptr<Data::Entity::SingleServant> servantData;  // whose skills the cells show

  void Awake() override;
  static void Describe(engine::TypeInfo<VGUSkill>& type);
};

class VGULove : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr) override { UIPanelSingle::OpenPanel(nullptr); }

  Ref<FavorPanelController> favDataController;

  static void Describe(engine::TypeInfo<VGULove>& type);
};

class VGUProperty : public UIPanelSingle {
 public:
  Ref<PropertyController> propertyShow;

  static void Describe(engine::TypeInfo<VGUProperty>& type);
};

class VGUMainButtonContainer : public UIPanelSingle {};

// Equipment

class VGUEquipment : public UIPanelSingle {
 public:
  void LightFlash() {}
  void RankUp() {}

  std::vector<Ref<engine::TweenAlpha>> LightList;

  static void Describe(engine::TypeInfo<VGUEquipment>& type);
};

class VGUEquipmentButton : public UIPanelSingle {
 public:
  enum class EmptyButtonTypes { NoOne, CanComposite, CanDress };

  void UpdatePanel() override;
  void SetEmptyButton();
  void OnClick();

  bool isOwn = false;
  Ref<Article> article;
  Ref<SceneObject> emptybutton;
  Ref<engine::Label> tipsLabel;
  EmptyButtonTypes stateType = EmptyButtonTypes::NoOne;

  static void Describe(engine::TypeInfo<VGUEquipmentButton>& type);
};

class VGURankUpEquipmentContainer : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void Show() {}

  Ref<SwitchButton> switchButton;
  Ref<VGUEquipment> currentEquipment;

  static void Describe(engine::TypeInfo<VGURankUpEquipmentContainer>& type);
};

struct VGUFILevelData : UIDataBase {
  VGUFILevelData(int id, std::string chapter, std::string levelName, std::string levelIcon)
      : UIDataBase(id), chapter(std::move(chapter)), levelName(std::move(levelName)), levelIcon(std::move(levelIcon)) {}

  std::string chapter, levelName, levelIcon;
};

class VGUFILevel : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void OnClick();  // closes the forge around it

  Ref<engine::Label> chapterLabel, levelNameLabel;
  Ref<UIImageChooser> levelIcon;
  std::shared_ptr<VGUFILevelData> lData;

  static void Describe(engine::TypeInfo<VGUFILevel>& type);
};

// Holds the tabs of a screen that VGUMain has replaced.
class ServantDevelopPanelController : public engine::Component {
 public:
  enum class CurrentTab { main, summary, skill, favor, weapon, stars };
  static inline Ref<ServantDevelopPanelController> current;

  void FreshChildPanel() {}

  Ref<SceneObject> Main, Summary, Skill, Favor, Weapon, Stars;
  CurrentTab current_tab = CurrentTab::main;

  static void Describe(engine::TypeInfo<ServantDevelopPanelController>& type);
};

// The lead character's costumes and runes, with samples
class HeroDevelopPanel : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void ChangeCloth(Ref<CosplayButtonItem> button);

  Ref<UIPanelSingleContainer> cosplayContainer, slotsContainer;
  Ref<engine::Label> nameLabel, descLabel;
  Ref<ButtonEx> changeRuneButton;
  Ref<LoadUIPanelSingle> adornRunePanelLoader, runeIntensifyPanelLoader;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<HeroDevelopPanel>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
