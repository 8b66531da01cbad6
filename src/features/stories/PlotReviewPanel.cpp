#include "features/stories/PlotReviewPanel.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/Panel.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryChapters.h"
#include "features/stories/Storyinfohelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Progress.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::Storyinfohelper;

StoryStyle PlotReviewPanel::GetStoryStyle(int storyType) {
  struct Kind {
    int type;
    const char *name, *bg, *chapterIndex;
  };
  constexpr Kind kOthers[] = {{kSideLine, "支线剧情", subLineBg, "FEEDER."},
                              {kActivityStories, "活动剧情", activityBg, "ACTIVITY."},
                              {kTeachingStories, "教学剧情", tuitionBg, "TEACHING."}};
  const auto other = std::ranges::find(kOthers, storyType, &Kind::type);
  if (other != std::end(kOthers)) {
    return {.name = StaticText(other->name),
            .bg = other->bg,
            .chapterIndex = other->chapterIndex,
            .levelIndex = "PART.",
            .levelColor = Kit::kCream,
            .levelIndexColor = Kit::kBloom,
            .chapterIndexColor = Kit::kBloom,
            .chapterSelectBoxColor = Kit::kViolet,
            .storyBox = storyBoxFeeder,
            .storyGroupBox = storyGroupBoxFeeder};
  }
  return {.name = StaticText("主线剧情"),
          .bg = mainLineBg,
          .chapterIndex = "CHAPTER.",
          .levelIndex = "PART.",
          .levelColor = Kit::kCream,
          .levelIndexColor = Kit::kGold,
          .chapterIndexColor = Kit::kCream,
          .chapterSelectBoxColor = Kit::kGold,
          .storyBox = storyBoxThread,
          .storyGroupBox = storyGroupBoxThread};
}

// The entrances

void PlotReviewPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(backButton, {this, &PlotReviewPanel::GotoPrevStep});
}

void PlotReviewPanel::OpenPanel(UIDataPtr mData) {
  const int64_t story = mData ? mData->id : 0;
  UIPanelSingle::OpenPanel(std::move(mData));
  ShowEntrances();
  if (story <= 0) return;
  if (GameTables().GetStory(story))
    OpenMainLine(0, 0, story);
  else
    UtilLog::LogError("指定剧情错误:{}", story);
}

void PlotReviewPanel::ShowEntrances() {
  constexpr float kWidth = 315, kWidest = 1000;
  const std::pair<int, bool> kinds[] = {{kMainLine, showMainLine},
                                        {kSideLine, showSubLine},
                                        {kActivityStories, showActivity},
                                        {kTeachingStories, showTuition}};
  std::vector<UIDataPtr> entrances;
  for (const auto& [kind, isShown] : kinds) {
    if (isShown) entrances.push_back(std::make_shared<PRP_EnterButtonData>(kind));
  }
  const float width = std::min(kWidth * static_cast<float>(entrances.size()), kWidest);
  if (const auto view = buttons->Owner()->GetInChildren<engine::Panel>())
    view->SetBaseRegion({0, 0, width, view->BaseRegion().w});
  for (const auto& cell : buttons->Create(entrances))
    cell.As<PRP_EnterButton>()->OnClickEvent = {this, &PlotReviewPanel::OnButtonClick};
}

void PlotReviewPanel::OnButtonClick(Ref<PRP_EnterButton> button) {
  switch (button->id) {
    case kMainLine:
      return OpenMainLine(kMainLine, CurrentUser().GetProgress().viewHistoryLevelDict[kMainLine], -1);
    case kSideLine:
    case kTeachingStories:
      return Warn(GlobalErrorCode::COMMON_FUNCTION_NOT_OPEN);
    case kActivityStories:
      if (const auto panel = activityLoader->GetUIPanelSingle(AssetsType::UIPrefab)) panel->OpenPanel(nullptr);
  }
}

void PlotReviewPanel::OpenMainLine(int groupType, int64_t currentLevelID, int64_t reminderID) {
  const auto list = mainLineLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<PRP_DetailListPanel>();
  if (list) list->OpenPanel(groupType, 0, currentLevelID, reminderID);
}

void PlotReviewPanel::Describe(engine::TypeInfo<PlotReviewPanel>& type) {
  FIELDS(backButton, buttons, mainLineLoader, activityLoader, showMainLine, showSubLine, showTuition, showActivity);
  OPTIONALS(subLineLoader, tuitionLoader);
}

// One of them

void PRP_EnterButton::Awake() {
  UIPanelSingle::Awake();
  OnClick(Owner()->Get<ButtonEx>(), {this, &PRP_EnterButton::Enter});
}

void PRP_EnterButton::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<PRP_EnterButtonData>();
  if (!data) return;
  const StoryStyle style = PlotReviewPanel::GetStoryStyle(data->type);
  SetText(nameLabel, style.name);
  SetSpriteName(image, style.bg);
  Show(lockIcon, Storyinfohelper::CanEntranceStoryGroup(data->type) != GlobalErrorCode::kAllowed);
}

void PRP_EnterButton::Enter() {
  if (WarnIfRefused(Storyinfohelper::CanEntranceStoryGroup(static_cast<int>(id)))) return;
  OnClickEvent(this);
}

void PRP_EnterButton::Describe(engine::TypeInfo<PRP_EnterButton>& type) { FIELDS(image, nameLabel, lockIcon); }

}  // namespace Tolvane::Mirel::View::Panel
