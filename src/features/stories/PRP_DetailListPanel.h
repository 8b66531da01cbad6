// The list of one kind of stories: its chapters, and the parts of the chosen one.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class StorySystemManagerView;
struct StoryChapter;
struct StoryPart;
struct TypeCsvStory;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class PRP_ChapterIcon;
class PRP_LevelIcon;
class UIPanelSingleContainer;
struct PRP_LevelIconData;

class PRP_DetailListPanel : public UIPanelSingle {
 public:
  using LevelDataList = std::vector<std::shared_ptr<PRP_LevelIconData>>;

  // What is 0 or less is left to the list. A story to point out (`reminderID`), or else the part, brings its chapter
  // and kind along. Without them it opens the chapter before the last locked one.
  using UIPanelSingle::OpenPanel;
  void OpenPanel(int groupType, int64_t currentGroupID, int64_t currentLevelID, int64_t reminderID);
  void OpenPanel(int groupType) { OpenPanel(groupType, -1, -1, -1); }
  void OpenGroup(int64_t currentGroupID) { OpenPanel(0, currentGroupID, -1, -1); }
  void OpenLevel(int64_t currentLevelID) { OpenPanel(0, 0, currentLevelID, -1); }
  void OpenReminderLevel(int64_t reminderID) { OpenPanel(0, 0, 0, reminderID); }
  Function BackAction() override { return {this, &PRP_DetailListPanel::Leave}; }
  void Leave() { ClosePanel({}); }

  void UpdatePanel() override;
  virtual void FilterLevels(LevelDataList& levelDataList) {}  // before they are shown
  virtual void OnChapterClick(Ref<PRP_ChapterIcon> icon);
  virtual void OnLevelClick(Ref<PRP_LevelIcon> icon);

  // Where the list of a kind opens by itself: the chapter before the last locked one, and its last part that can be
  // watched. Without a locked chapter the first one, and no part.
  struct Place {
    int64_t chapter = 0, part = 0;
    bool operator==(const Place&) const = default;
  };
  static Place PlaceToOpen(int kind);

  // Of the main line, by id; 0 if there is none
  static int64_t GetMainLineProgress();        // the first part that is still locked
  static int64_t GetMainLineLastUnlockNext();  // the story that follows the last unlocked part

  Ref<engine::Label> storyCurrencyLabel, nameLabel, chapterLabel, seenLabel;
  Ref<UIPanelSingleContainer> chapters, levels;
  Ref<ButtonEx> closeButton;

  void Awake() override;
  static void Describe(engine::TypeInfo<PRP_DetailListPanel>& type);

 private:
  void ShowChapters(const std::vector<StoryChapter>& shown);
  void ShowLevels(const std::vector<StoryPart>& parts);
  void OfferForItem(int64_t storyID);
  void OfferToWatch(const TypeCsvStory& story);
  void OfferLevel(int64_t levelID);

  int groupType_ = 0;  // a StoryKind
  int64_t currentGroupID_ = 0, currentLevelID_ = 0, reminderID_ = 0;
  Ref<StorySystemManagerView> storySystemManagerView_;
};

// The stories of an activity. They are still being told: the list ends at the last part that can be played.
class PRP_ActivityDetail : public PRP_DetailListPanel {
 public:
  void FilterLevels(LevelDataList& levelDataList) override;
};

class PRP_TuitionDetail : public PRP_DetailListPanel {};

}  // namespace Tolvane::Mirel::View::Panel
