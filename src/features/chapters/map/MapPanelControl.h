// The chapter map: a 3D model of the main story's chapters, with an icon over each level.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/tween/Tween.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class BMLevelPos;
class MainProgressManagerView;
class ProgressLevelViewModel;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class BMLevelIcon;
class LoadUIPanelSingle;
class PortalButton;

// Opens at the level that its record's id names, else at the level last opened from here, else at the latest open
// chapter.
class MapPanelControl : public UIPanelSingle {
 public:
  static inline Ref<MapPanelControl> current;
  static int64_t& lastBattleLevelID();  // outlives the panel, so that the map returns there after the battle

  void OpenPanel(UIDataPtr data) override;
  void OpenPanel(int64_t levelId);
  void ClosePanel(Function action) override;
  void SyncData();  // redraws icons, portals and paths from the player's progress
  void PlayImportantAnim();

  void GotoChapter(int64_t chapterID);
  void GotoNextChapter();  // shows a tip if that chapter is locked
  void GotoPrevChapter();
  void ShowLevelIcon(int64_t chapterID);
  void HideLevelIcon(int64_t chapterID);

  void SwitchDifficulty();
  void SetDifficulty(bool value);  // true for normal
  void ShowNormalLevel();
  void ShowHardLevel();
  void ShowItem(bool isActive);

  void OpenLevelDetail(int64_t instanceId);
  void GotoStory(int64_t levelID);  // offers to jump to the story that the level needs

  int64_t CurrentChapter() const { return currentChapterID_; }
  bool IsNormal() const { return isNormal_; }
  Ref<BMLevelIcon> IconOf(int64_t level) const;  // null without one

  Ref<SceneObject> camContainer;
  Ref<engine::Camera> mapCamera, lightCamera;
  Ref<SceneObject> pathLightings;  // its meshes are named by the id of the level that they lead to
  Asset<engine::Material> pathLightMat_Lock, pathLightMat_Unlock;
  std::vector<Ref<engine::MeshRenderer>> buildings;
  Asset<engine::Material> normalTypeMat, hardTypeMat;
  Ref<SceneObject> newUnlockTip, getEquipTip;  // mark the newest level, and the one that the map was opened for
  Ref<SceneObject> normalLevelIcons, hardLevelIcons, portalButtons;
  Ref<SceneObject> portalModelConainer;  // its children are named by the id of their challenge level
  Ref<SceneObject> butonDiffContainer, normalButton, hardButton;
  Ref<SceneObject> newHardMark;  // on the switch, while a hard level waits for its first victory
  Ref<SceneObject> prevChapterButton, nextChapterButton;
  Ref<engine::Label> chapterNameLabel, chapterNameLabel_EN, chapterIndexLabel;
  Ref<ButtonEx> prevButton, nextButton, switchModeButton, helpButton, showItemButton;
  Ref<LoadUIPanelSingle> helpLoader, storyMiniLoader;

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  static void Describe(engine::TypeInfo<MapPanelControl>& type);

 private:
  void AddLevel(Ref<BMLevelPos> marker);
  void AddPortal(Ref<SceneObject> model);
  void FindPathLights();
  void BindButtons();
  void OpenHelp();
  void ToggleItems();

  void ChooseLatestChapter();
  void Focus(int64_t level);
  Ref<BMLevelIcon> SyncIcon(const ProgressLevelViewModel& level);
  void SyncPortal(const ProgressLevelViewModel& level);
  void PlaceTip(Ref<SceneObject> tip, int64_t level);

  void Descend(int64_t chapter);
  void Fly(int64_t from, int64_t to);
  void ShowChapterControls();
  void ShowDifficulty(bool normal);
  void ShowNewHardLevel();

  void OpenChallenge(const PortalButton& portal);
  void OpenStoryLevel(const BMLevelIcon& icon);

  Ref<MainProgressManagerView> progress_;
  int64_t currentChapterID_ = 0;
  int64_t cacheChapterID_ = 0;  // where the camera stands; 0 before the first flight of an opening
  int64_t selectLevelID_ = 0;
  bool isNormal_ = true;
  bool isShowItem_ = false;
  std::unordered_map<int64_t, Ref<BMLevelPos>> levelPosDict_;
  std::unordered_map<int64_t, Ref<BMLevelIcon>> levelIconDict_;
  std::unordered_map<int64_t, std::vector<Ref<BMLevelIcon>>> levelIconChapterDict_;  // in the order of their markers
  std::unordered_map<int64_t, Ref<engine::MeshRenderer>> pathLightingDict_;
  std::unordered_map<int64_t, Ref<PortalButton>> portalButtonDict_;
  engine::Tween camContainerSeq_;
};

}  // namespace Tolvane::Mirel::View::Panel
