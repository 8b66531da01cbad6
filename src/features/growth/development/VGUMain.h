// The growth screen of an owned servant.
//
// Its pages, called parts, lie in templates of their own, UI/Prefab/WatchmenGrowUp/<Part>. The screen loads one when
// its tab is tapped for the first time, and afterwards only opens and closes it. To fill a part, edit its template
// alone:
//
//   { "name": "Star", "template": "ui/kit/page", "components": [ { "type": "StarPanelController" } ],
//     "window/children": [ ... ] }
//
// The component derives from HubPanel<SingleServantEvent> and draws the hub's summary in UpdatePanel. The window is
// 664 x 618 units, and its middle is the origin of its children. Beside the component the template has the view
// through which the part runs commands, such as SingleServantSPellsView; afterwards the part calls the hub's Rebind.
#pragma once

#include <array>
#include <vector>

#include "features/growth/development/HubPanel.h"
#include "features/growth/development/ServantDevelopUIData.h"

namespace Tolvane {
class ButtonEx;
class CurrentServantWeaponInfoView;
class ServantDevelopMainInfoView;
class UserInfoForSvDevelopView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;
class VGUBgContainer;

class VGUMain : public HubPanel<SingleServantEvent> {
 public:
  static constexpr const char* kMain = ServantDevelopUIData::kMain;
  static inline Ref<VGUMain> current;  // the live screen

  void OpenPanel(UIDataPtr data) override;  // a ServantDevelopUIData, or null for the servant that is shown
  void ClosePanel(Function callback) override;
  void UpdatePanel() override;

  // "Main", "Summary", "Skill", "Property", "Star" or "Favor"; the open part leads back to "Main".
  void OpenChildPanel(const std::string& childName);
  void OnTagClick(Ref<SceneObject> button) { OpenChildPanel(button->Name()); }
  void Prev();
  void Next();
  void OpenWeaponPanel(int64_t weaponID);
  void OpenLevelUpPanel();
  void OpenIntensifyPanel();
  void Speak();  // says a line of the servant's favour level

  std::string currentPart;                                     // empty while the screen is closed
  std::shared_ptr<ServantDevelopUIData> servantDevelopUIData;  // until the part "Summary" has used it
  std::shared_ptr<SingleServantInfo> servantInfo;
  std::shared_ptr<SingleWeaponInfo> weaponInfo;  // the selected weapon; null if the servant has none

  Ref<ServantDevelopMainInfoView> servantDevelopMainInfoView;
  Ref<UserInfoForSvDevelopView> userInfoForSvDevelopView;
  Ref<CurrentServantWeaponInfoView> currentServantWeaponInfoView;

  Ref<LoadUIPanelSingle> summaryLoad, skillLoad, propertyLoad, mainLoad, starLoad, favorLoad;
  std::vector<Ref<LoadUIPanelSingle>> partLoadList;  // in this order
  Ref<LoadUIPanelSingle> levelUpPanelLoad, intensifyLoader;
  Ref<ButtonEx> summaryButton, skillButton, starButton, propertyButton, favorButton;  // named like their parts
  std::array<Ref<ButtonEx>, 5> tagButtons;                                            // in this order
  Ref<SceneObject> summaryPoint, starPoint, favorPoint;
  Ref<ButtonEx> nextButton, prevButton, openLevelUpPanelButton, intensifyButton, pohtoButton;

  Ref<engine::Label> nameLabel, svLevelLabel, atkLabel, weaponNameLabel, weaponLevelLabel;
  Ref<engine::Sprite> svExpBar, weaponExpBar;
  Ref<SceneObject> starContent;  // its children are the stars
  Ref<UIPanelSingleContainer> weaponContainer;
  Ref<VGUBgContainer> bgContainer;
  Ref<UIPanelSingle> servantImagePanel;  // shows the servant's picture alone; offered by the main part

  void Awake() override;
  void AddConfigItem() override;
  static void Describe(engine::TypeInfo<VGUMain>& type);

 private:
  bool ShowServantOf(const ServantDevelopUIData* data);
  void ShowPart(std::string childName);
  void GoBack();
  void ShowWeapons();
  void ShowMarks();
};

// The part "Main": what the screen itself fills when no other part is open.
class VGUDevelop : public UIPanelSingle {
 public:
  void OpenPanel(UIDataPtr) override { UIPanelSingle::OpenPanel(nullptr); }
};

}  // namespace Tolvane::Mirel::View::Panel
