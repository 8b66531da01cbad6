#include "features/stories/PRP_DetailListPanel.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvStory.h"
#include "config/TypeCsvStoryGroup.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/stories/PlotReviewPanel.h"
#include "features/stories/StoryChapters.h"
#include "features/stories/StoryIcons.h"
#include "features/stories/StorySystemManager.h"
#include "features/stories/Storyinfohelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::Story, Data::Entity::Storyinfohelper;
using Guide::GuideLessonExecutor;

namespace {

std::vector<StoryChapter> SortedChapters(int kind) {
  std::vector<StoryChapter> chapters = StoryChapter::Of(kind);
  std::ranges::stable_sort(chapters, {}, [](const StoryChapter& chapter) { return chapter.row->sort_num; });
  return chapters;
}

std::vector<StoryPart> MainLineParts() {
  std::vector<StoryPart> parts;
  for (const StoryChapter& chapter : StoryChapter::Of(kMainLine)) {
    const std::vector<StoryPart> own = chapter.Parts();
    parts.insert(parts.end(), own.begin(), own.end());
  }
  return parts;
}

}  // namespace

void PRP_DetailListPanel::Awake() {
  UIPanelSingle::Awake();
  storySystemManagerView_ = Owner()->Get<StorySystemManagerView>();
  OnClick(closeButton, {this, &PRP_DetailListPanel::Leave});
}

// What it opens on

void PRP_DetailListPanel::OpenPanel(int groupType, int64_t currentGroupID, int64_t currentLevelID, int64_t reminderID) {
  groupType_ = groupType;
  currentGroupID_ = currentGroupID;
  currentLevelID_ = reminderID > 0 ? reminderID : currentLevelID;
  reminderID_ = reminderID;
  if (const TypeCsvStory* story = GameTables().GetStory(currentLevelID_)) currentGroupID_ = story->story_group;
  if (currentGroupID_ <= 0) {
    const Place place = PlaceToOpen(groupType_);
    currentGroupID_ = place.chapter;
    if (place.part != 0) currentLevelID_ = place.part;
  }
  if (const TypeCsvStoryGroup* chapter = GameTables().GetStoryGroup(currentGroupID_)) groupType_ = chapter->type;
  if (isOpen)
    UpdatePanel();
  else
    OpenPanel(mData);
}

PRP_DetailListPanel::Place PRP_DetailListPanel::PlaceToOpen(int kind) {
  const std::vector<StoryChapter> chapters = SortedChapters(kind);
  if (chapters.empty()) return {};
  int lastLocked = -1;
  for (int i = 0; i < std::ssize(chapters); ++i) {
    if (!chapters[i].state->Unlock) lastLocked = i;
  }
  const StoryChapter& chapter = chapters[std::max(lastLocked - 1, 0)];
  const std::vector<StoryPart> parts = chapter.Parts();
  if (lastLocked < 0 || parts.empty()) return {.chapter = chapter.row->ID};
  const auto lastOpen = std::find_if(parts.rbegin(), parts.rend(), [](const auto& part) { return part.state->Unlock; });
  return {chapter.row->ID, (lastOpen == parts.rend() ? parts.front() : *lastOpen).row->ID};
}

// The lists

void PRP_DetailListPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  SetText(nameLabel, PlotReviewPanel::GetStoryStyle(groupType_).name);
  SetText(storyCurrencyLabel, Grouped(CurrentPlayer().StoryCurrency()));
  const std::vector<StoryChapter> chapters = SortedChapters(groupType_);
  ShowChapters(chapters);
  const auto current =
      std::ranges::find(chapters, currentGroupID_, [](const auto& chapter) { return chapter.row->ID; });
  ShowLevels(current == chapters.end() ? std::vector<StoryPart>() : current->Parts());
}

void PRP_DetailListPanel::ShowChapters(const std::vector<StoryChapter>& shown) {
  std::vector<UIDataPtr> records;
  for (const auto& [row, state] : shown)
    records.push_back(std::make_shared<PRP_ChapterIconData>(row->ID, !state->Unlock, groupType_, row->sort_num));
  for (const auto& cell : chapters->Create(records)) {
    const auto icon = cell.As<PRP_ChapterIcon>();
    icon->SetSelectState(icon->id == currentGroupID_);
    icon->OnClickEvent = {this, &PRP_DetailListPanel::OnChapterClick};
  }
}

void PRP_DetailListPanel::ShowLevels(const std::vector<StoryPart>& parts) {
  LevelDataList records;
  for (const StoryPart& part : parts) records.push_back(std::make_shared<PRP_LevelIconData>(part.row->ID));
  FilterLevels(records);
  const TypeCsvStoryGroup* chapter = GameTables().GetStoryGroup(currentGroupID_);
  const auto seen = std::ranges::count_if(parts, [](const StoryPart& part) { return part.state->Unlock; });
  SetText(chapterLabel, chapter ? GameTables().GetName(chapter->name) : "");
  SetText(seenLabel, StaticText("STORIES_SEEN", seen, parts.size()));
  for (const auto& cell : levels->Create(records)) {
    const auto icon = cell.As<PRP_LevelIcon>();
    icon->SetSelectState(icon->id == currentLevelID_);
    icon->SetReminderState(icon->id == reminderID_);
    icon->OnClickEvent = {this, &PRP_DetailListPanel::OnLevelClick};
  }
}

void PRP_ActivityDetail::FilterLevels(LevelDataList& levelDataList) {
  const size_t count = levelDataList.size();
  while (!levelDataList.empty() && !GuideLessonExecutor::GetInstance().IsStoryExist(levelDataList.back()->id))
    levelDataList.pop_back();
  if (levelDataList.size() < count) levelDataList.push_back(std::make_shared<PRP_LevelIconData>());
}

// The player's choice

void PRP_DetailListPanel::OnChapterClick(Ref<PRP_ChapterIcon> icon) { OpenPanel(groupType_, icon->id, 0, -1); }

void PRP_DetailListPanel::OnLevelClick(Ref<PRP_LevelIcon> icon) {
  const PRP_LevelIconData& part = *icon->levelIconData;
  const TypeCsvStory* story = part.isTips ? nullptr : GameTables().GetStory(part.id);
  if (!story) return;
  if (!part.isLock) {
    GuideLessonExecutor::GetInstance().StartStoryLesson(story->ID, {});
    return RememberStory(*story);
  }
  if (IsActivityOver(*story))
    OfferForItem(story->ID);
  else
    OfferToWatch(*story);
}

void PRP_DetailListPanel::OfferForItem(int64_t storyID) {
  const std::string refusal = Storyinfohelper::CanBuyStoryBuyItem(storyID);
  if (refusal == GlobalErrorCode::STORY_UNLOCK_ITEM_NOT_ENOUGH) {
    const auto goToShop = [] { GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::ActionID)); };
    return Ask(StaticText("解锁道具不足"), StaticText("非活动期，观看活动剧情需要使用指定道具，是否前往购买?"),
               {this, goToShop});
  }
  if (WarnIfRefused(refusal)) return;
  const auto buy = [this, storyID] {
    if (!IsBusy()) storySystemManagerView_->ExecuteBuyStoryByItem(storyID);
  };
  Ask(StaticText("解锁剧情"), StaticText("使用指定道具解锁剧情?"), {this, buy});
}

void PRP_DetailListPanel::OfferToWatch(const TypeCsvStory& story) {
  const std::string refusal = Storyinfohelper::CanBuyStory(story.ID);
  if (refusal == GlobalErrorCode::STORY_LOCK_NEED_LEVEL_CLEAR) return OfferLevel(story.need_instance);
  if (WarnIfRefused(refusal)) return;
  const auto buy = [this, id = story.ID] {
    if (!IsBusy()) storySystemManagerView_->ExecuteBuyStory(id);
  };
  Ask(StaticText("观看剧情"), StaticText("是否观看剧情？"), {this, buy});
}

void PRP_DetailListPanel::OfferLevel(int64_t levelID) {
  const TypeCsvInstance* level = GameTables().GetInstance(levelID);
  if (!level) {
    UtilLog::LogError("打开跳转关卡错误:{}", levelID);
    return Warn(GlobalErrorCode::STORY_LOCK_NEED_LEVEL_CLEAR);
  }
  const auto goToLevel = [levelID] { GoTo(UISceneID::LEVEL_SCENE, std::make_shared<UIDataBase>(levelID)); };
  Ask(StaticText("需要通关前置关卡"), StaticText("是否要跳转到指定关卡:") + GameTables().GetName(level->instance_name),
      {this, goToLevel});
}

// The main line

int64_t PRP_DetailListPanel::GetMainLineProgress() {
  std::vector<StoryPart> parts = MainLineParts();
  std::erase_if(parts, [](const StoryPart& part) { return part.state->Unlock; });
  const auto first = std::ranges::min_element(parts, {}, [](const StoryPart& part) { return part.row->sort_num; });
  return first == parts.end() ? 0 : first->row->ID;
}

int64_t PRP_DetailListPanel::GetMainLineLastUnlockNext() {
  int last = 0;
  for (const StoryPart& part : MainLineParts()) {
    if (part.state->Unlock) last = std::max(last, part.row->sort_num);
  }
  const auto& stories = GameTables().GetAllStory();
  const auto next = std::ranges::find_if(stories, [last](const auto* story) { return story->sort_num - 1 == last; });
  return next == stories.end() ? 0 : (*next)->ID;
}

void PRP_DetailListPanel::Describe(engine::TypeInfo<PRP_DetailListPanel>& type) {
  FIELDS(storyCurrencyLabel, nameLabel, chapterLabel, seenLabel, chapters, levels, closeButton);
  METHODS(Leave);
}

}  // namespace Tolvane::Mirel::View::Panel
