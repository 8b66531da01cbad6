#include "features/stories/StoryMiniPanel.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvStory.h"
#include "core/GlobalErrorCode.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryChapters.h"
#include "features/stories/StorySystemManager.h"
#include "features/stories/Storyinfohelper.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::Storyinfohelper;

Ref<StoryMiniPanel> StoryMiniPanel::GetInstance() {
  struct Current {
    Ref<StoryMiniPanel> panel;
  };
  return SharedPopup(engine::Services::Get<Current>().panel, "UI/Prefab/StoryMiniPanel");
}

void StoryMiniPanel::Awake() {
  UIPanelSingle::Awake();
  storySystemManagerView_ = Owner()->Get<StorySystemManagerView>();
  OnClick(switchStateButton, {this, [this] { IsShown(detail) ? CloseDetail() : OpenDetail(); }});
  OnClick(closeDetailButton, {this, &StoryMiniPanel::CloseDetail});
  OnClick(storyMainButton, {this, &StoryMiniPanel::OpenLibrary});
  Hide(tipsAnim);
  CloseDetail();
  UpdatePanelDelay();
}

void StoryMiniPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(std::move(data));
  Hide(tipsAnim);
}

void StoryMiniPanel::OpenLibrary() {
  GoTo(UISceneID::STORY_SCENE, std::make_shared<UIDataBase>(PRP_DetailListPanel::GetMainLineProgress()));
}

// The strip

void StoryMiniPanel::OpenDetail() {
  Show(detail);
  Hide(switchStateButton);
  UpdatePanelDelay();
}

void StoryMiniPanel::CloseDetail() {
  Hide(detail);
  Show(switchStateButton);
}

void StoryMiniPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const LevelDataList parts = PartsToShow();
  const bool hasNew = std::ranges::any_of(parts, &PRP_LevelIconData::isNew, [](const auto& part) { return *part; });
  switchStateButton->SetState(hasNew ? ButtonEx::Disabled : ButtonEx::Normal, true);
  if (!IsShown(detail)) return;  // its cells bring large pictures
  for (const auto& cell : detailContainer->Create(parts)) {
    const auto icon = cell.As<PRP_LevelIcon>();
    icon->ShowGroupIndex(true);
    icon->OnClickEvent = {this, &StoryMiniPanel::OnItemClick};
    const bool isOpen = Storyinfohelper::CanBuyStory(icon->id) == GlobalErrorCode::kAllowed;
    if (const auto box = icon->Owner()->Get<engine::Collider>()) box->SetEnabled(isOpen);
  }
}

StoryMiniPanel::LevelDataList StoryMiniPanel::PartsToShow() {
  const auto place = [](const auto& part) { return part->sortNum; };
  LevelDataList parts;
  for (const StoryChapter& chapter : StoryChapter::Of(kMainLine)) {
    for (const auto& [row, state] : chapter.Parts()) {
      if (state->CanUnLock && !state->Unlock) parts.push_back(std::make_shared<PRP_LevelIconData>(row->ID));
    }
  }
  std::ranges::stable_sort(parts, {}, place);
  parts.resize(std::min(parts.size(), STORY_COUNT));
  AddNextStories(parts);
  std::ranges::stable_sort(parts, {}, place);
  while (parts.size() < STORY_COUNT) parts.push_back(std::make_shared<PRP_LevelIconData>());
  return parts;
}

// Of any kind, by their place after the last part that the player has unlocked.
void StoryMiniPanel::AddNextStories(LevelDataList& parts) {
  constexpr int kPlaces = 6;
  const TypeCsvStory* next = GameTables().GetStory(PRP_DetailListPanel::GetMainLineLastUnlockNext());
  const auto stories = GameTables().GetAllStory();
  for (int i = 0; next && i < kPlaces && parts.size() < STORY_COUNT; ++i) {
    const auto story = std::ranges::find(stories, next->sort_num + i, [](const auto* row) { return row->sort_num; });
    if (story == stories.end()) continue;
    const auto isShown = [id = (*story)->ID](const auto& part) { return part->id == id; };
    if (std::ranges::none_of(parts, isShown)) parts.push_back(std::make_shared<PRP_LevelIconData>((*story)->ID));
  }
}

void StoryMiniPanel::OnItemClick(Ref<PRP_LevelIcon> icon) {
  const int64_t story = icon->id;
  if (Storyinfohelper::CanBuyStory(story) != GlobalErrorCode::kAllowed) return;
  Ask(StaticText("观看剧情"), StaticText("是否观看剧情？"), {this, [this, story] { PlayStory(story); }});
}

void StoryMiniPanel::PlayStory(int64_t storyID) {
  const TypeCsvStory* story = GameTables().GetStory(storyID);
  if (!story || IsBusy()) return;
  storySystemManagerView_->ExecuteBuyStory(storyID);
  RememberStory(*story);
  UpdatePanelDelay();
}

// News

void StoryMiniPanel::ShowNewStoryTips() {
  if (!UITool::PlayNewStoryTipsAnim(kMainLine)) return;
  ShowTips(StaticText("新剧情!"));
  UITool::SaveCanUnlockStory();
}

void StoryMiniPanel::ShowTips(const std::string& text) {
  SetText(tipsLabel, text);
  SetText(tipsLabel2, text);
  Show(tipsAnim);
  tipsAnim->Play("Play");
}

void StoryMiniPanel::Describe(engine::TypeInfo<StoryMiniPanel>& type) {
  FIELDS(tipsAnim, tipsLabel, tipsLabel2, storyMainButton, switchStateButton, closeDetailButton, detail,
         detailContainer);
}

}  // namespace Tolvane::Mirel::View::Panel
