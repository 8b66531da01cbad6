// The library of stories: an entrance for each kind, which leads to its chapters.
#pragma once

#include <vector>

#include "features/stories/StoryStyle.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class LoadUIPanelSingle;
class UIPanelSingleContainer;

struct PRP_EnterButtonData : UIDataBase {
  explicit PRP_EnterButtonData(int type) : UIDataBase(type), type(type) {}

  int type;  // a StoryKind
};

class PRP_EnterButton : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> image;
  Ref<engine::Label> nameLabel;
  Ref<SceneObject> lockIcon;
  Delegate<void(Ref<PRP_EnterButton>)> OnClickEvent;

  void Awake() override;
  static void Describe(engine::TypeInfo<PRP_EnterButton>& type);

 private:
  void Enter();
};

// Opened with the id of a story, it leads on to the list of that story's chapter, and points the story out.
class PlotReviewPanel : public UIPanelSingle {
 public:
  static constexpr const char *mainLineBg = "Entrance-Thread", *subLineBg = "Entrance-feeder",
                              *activityBg = "Entrance-activity", *tuitionBg = "Entrance-teaching";
  static constexpr const char *storyBoxThread = "Thread-part-bg", *storyGroupBoxThread = "Thread-chapter-bg",
                              *storyBoxFeeder = "Feeder-part-bg", *storyGroupBoxFeeder = "Feeder-bg";

  static StoryStyle GetStoryStyle(int storyType);  // that of the main line for an unknown kind

  void OpenPanel(UIDataPtr mData) override;
  Function BackAction() override { return {this, &PlotReviewPanel::GotoPrevStep}; }
  void OnButtonClick(Ref<PRP_EnterButton> button);

  Ref<ButtonEx> backButton;
  Ref<UIPanelSingleContainer> buttons;
  Ref<LoadUIPanelSingle> mainLineLoader, subLineLoader, tuitionLoader, activityLoader;
  bool showMainLine = true, showSubLine = true, showTuition = true, showActivity = true;

  void Awake() override;
  static void Describe(engine::TypeInfo<PlotReviewPanel>& type);

 private:
  void ShowEntrances();
  void OpenMainLine(int groupType, int64_t currentLevelID, int64_t reminderID);
};

}  // namespace Tolvane::Mirel::View::Panel
