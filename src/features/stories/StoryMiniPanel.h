// The small entry of the stories on the main screen and the chapter map.
#pragma once

#include <vector>

#include "features/stories/StoryIcons.h"

namespace Tolvane {
class StorySystemManagerView;
}

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// A strip unfolds beside it: the parts of the main line that can be watched now, then those that follow. The player
// buys a part there, and it is played at once.
class StoryMiniPanel : public UIPanelSingle {
 public:
  static constexpr size_t STORY_COUNT = 3;

  using LevelDataList = std::vector<std::shared_ptr<PRP_LevelIconData>>;

  static LevelDataList PartsToShow();        // STORY_COUNT records
  static Ref<StoryMiniPanel> GetInstance();  // one of its own below the interface root; other screens make their copies

  void OpenPanel(UIDataPtr data) override;
  void UpdatePanel() override;
  void OpenDetail();
  void CloseDetail();

  void ShowNewStoryTips();  // if a part can be watched that it has not announced yet
  void ShowTips(const std::string& text);

  void OnItemClick(Ref<PRP_LevelIcon> icon);
  void PlayStory(int64_t storyID);

  Ref<engine::Animator> tipsAnim;  // has the state "Play", which hides it again
  Ref<engine::Label> tipsLabel, tipsLabel2;
  Ref<ButtonEx> storyMainButton;
  Ref<ButtonEx> switchStateButton;  // looks disabled while a part is new
  Ref<ButtonEx> closeDetailButton;
  Ref<SceneObject> detail;
  Ref<UIPanelSingleContainer> detailContainer;

  void Awake() override;
  static void Describe(engine::TypeInfo<StoryMiniPanel>& type);

 private:
  static void AddNextStories(LevelDataList& parts);
  static void OpenLibrary();

  Ref<StorySystemManagerView> storySystemManagerView_;
};

class SMP_Story : public PRP_LevelIcon {};

}  // namespace Tolvane::Mirel::View::Panel
