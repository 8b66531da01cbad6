// The expedition's map: a walk through a lantern city, whose chapters are some levels and a chest each.
#pragma once

#include <unordered_map>
#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class ExpeditionManagerView;
class ExpeditionManagerViewModel;
class ExpeditionProgressInfo;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class ExpChestsIcon;
class ExpChestsPoint;
class ExpGeneralLevelIcon;
class ExpPoint;
class LoadUIPanelSingle;
class LootPanel;
class UIPanelSingleContainer;

// The city is a model whose renderers are named by what they are and by their chapter, from 1: "0_2" is an edge of the
// second chapter, "1_2_3" a house beside its third point, "Line_2" its road. Others are left alone.
class ExpeditionUI : public UIPanelSingle {
 public:
  static inline Ref<ExpeditionUI> current;
  static constexpr float distance = 80;  // metres in front of the camera, where the present chapter lies
  static int CHESTS_INTERVAL();          // the points of a chapter, the last of which is a chest

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void Init();  // makes the icons anew

  void MoveTo(bool isPlayAnim, float delay);  // to where the player stands; `delay` is the time that the flight takes
  void MoveTo(Ref<SceneObject> target, bool isPlayAnim, float delay);
  void ShowArea(int chapterIndex);  // lets the chapter's houses pop up
  void ChangeChapter();             // looks at the next one; after the last comes the first

  void OpenRestConfirmPanel();
  void OnButtonYesClickEvent();
  void OnResetSuccessful();
  void OpenLevelDetail(int64_t levelID);
  void ShowChests();
  void OpenChestsPanel();  // asks for what the chest on the player's point holds, once
  void OnChestsSuccessful();
  void ShowLootPanel();
  void CloseChestsPanel(Ref<LootPanel> lootPanel);
  void UpdateCscCurrency(int value);
  void GoShop();
  void OpenBillboardPanel();

  Ref<engine::Camera> mapCamera;
  Ref<SceneObject> map;   // holds camera and city, in metres whatever the interface's scale is
  Ref<SceneObject> city;  // in the map
  Ref<SceneObject> chapterPoints;
  Ref<SceneObject> walker;  // stands at the player's point
  Ref<SceneObject> freeLookCam;
  Asset<engine::Material> warZoneMat, peaceZoneMat;  // of the houses in the present chapter, and in the others

  Ref<ExpGeneralLevelIcon> levelIconClone;
  Ref<ExpChestsIcon> chestsIconClone;
  Ref<engine::Widget> levelIconContainer, chestsIconContainer;
  Ref<UIPanelSingle> chestsPanel;  // the chest that can be opened
  Ref<LoadUIPanelSingle> lootPanelLoader, billboardLoader, endLoader;
  Ref<LoadUIPanelSingle> confirmPanelLoader, helpLoader;  // unused

  Ref<engine::Sprite> progressBar;
  Ref<engine::Label> progressLabel, resetNumLabel, cscCurrency, scoreLabel;
  Ref<SceneObject> clearAllIcon;
  Ref<SceneObject> rewards;                      // the strip of chests
  Ref<UIPanelSingleContainer> rewardsContainer;  // what chests hold
  Ref<UIPanelSingleContainer> rewardsIcon;       // the chests
  Ref<ButtonEx> openChestsButton, resetButton, helpButton, gotoStoreButton, billboardButton;

  int chapterIndex = 0;  // the one in view, from 0
  int levelIndex = 0;    // the player's point, from 0
  int progressIndex = 0, totalLevels = 0;
  std::vector<Ref<ExpGeneralLevelIcon>> levelIconList;
  std::vector<Ref<ExpChestsPoint>> chestsPointList;
  std::vector<Ref<SceneObject>> chapterPointList;  // what the camera looks at, for each chapter
  Ref<ExpeditionManagerView> expeditionManagerView;

  void Awake() override;
  static void Describe(engine::TypeInfo<ExpeditionUI>& type);

 private:
  using Houses = std::unordered_map<int, std::vector<Ref<engine::MeshRenderer>>>;  // by chapter, from 1

  ExpeditionManagerViewModel& Element();
  bool IsFinished();
  bool IsChest(int point);  // from 0
  void SortCity();
  void AddLevelIcons();
  void AddChestIcons();
  void ShowProgress(int level);
  void ShowLevels(int level);
  void ShowStrip();
  void PopUp(const Ref<engine::MeshRenderer>& house);

  std::vector<Ref<ExpPoint>> levelPoints_;
  std::vector<Ref<ExpChestsIcon>> chestsIconList_;
  std::unordered_map<int, Ref<engine::MeshRenderer>> lineDict_;
  Houses warZoneDict_, edgeZoneDict_;
};

}  // namespace Tolvane::Mirel::View::Panel
