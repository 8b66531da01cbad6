#include "features/stories/ActivityStories.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvStoryGroup.h"
#include "engine/render/Texture.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/TextureWidget.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryChapters.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void PRP_ActivityIcon::UpdatePanel() {
  PRP_ChapterIcon::UpdatePanel();
  const TypeCsvStoryGroup* chapter = GameTables().GetStoryGroup(id);
  if (!chapter) return;
  const std::string picture = "UI/UIImage/Bg/ActivityBg/" + chapter->story_pic;
  thumbTex->SetPicture(AssetsManager::LoadResources<engine::Texture>(picture, AssetsType::UIPrefab));
}

void PRP_ActivityIcon::Describe(engine::TypeInfo<PRP_ActivityIcon>& type) { FIELDS(thumbTex); }

void PRP_ActivityPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  OnClick(closeButton, {this, &PRP_ActivityPanel::Leave});
  OnClick(prevButton, {this, [this] { Step(-1); }});
  OnClick(nextButton, {this, [this] { Step(1); }});
  if (const auto centring = icons->Owner()->GetInChildren<engine::CenterOnChild>(true))
    centring->OnCenter += {this, [this](Ref<SceneObject> cell) { ShowSelected(cell->Get<PRP_ChapterIcon>()); }};
}

void PRP_ActivityPanel::OpenPanel(UIDataPtr mData) {
  const TypeCsvActivityGames* activity = GameTables().GetActivityGames(CurrentUser().getActivityPlay().Serial());
  const auto& groups = CurrentUser().getStory().StoryGroups;
  currentActivityStoryGroup_ = activity ? activity->story_group : groups.size() > 0 ? groups.begin()->first : 0;
  UIPanelSingle::OpenPanel(std::move(mData));
}

void PRP_ActivityPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  std::vector<UIDataPtr> chapters;
  for (const auto& [row, state] : StoryChapter::Of(kActivityStories))
    chapters.push_back(std::make_shared<PRP_ActivityIconData>(row->ID, !state->Unlock, row->type, row->sort_num));
  for (const Part& part : {Part(nameLabel), Part(currentSelectItemLabel), Part(prevButton), Part(nextButton)})
    Show(part, !chapters.empty());
  Ref<PRP_ChapterIcon> chosen;
  for (const auto& cell : icons->Create(chapters)) {
    const auto icon = cell.As<PRP_ChapterIcon>();
    icon->OnClickEvent = {this, &PRP_ActivityPanel::ItemClick};
    if (!chosen || icon->id == currentActivityStoryGroup_) chosen = icon;
  }
  if (chosen) Select(chosen);
}

void PRP_ActivityPanel::Select(Ref<PRP_ChapterIcon> item) {
  icons->CenterChild(item);
  ShowSelected(item);
}

// Also of a chapter that was dragged to the middle
void PRP_ActivityPanel::ShowSelected(Ref<PRP_ChapterIcon> item) {
  const auto& cells = icons->Children();
  selectIdx_ = static_cast<int>(std::ranges::find(cells, item) - cells.begin());
  const TypeCsvStoryGroup* chapter = GameTables().GetStoryGroup(item->id);
  SetText(currentSelectItemLabel, chapter ? GameTables().GetName(chapter->name) : "");
  Show(prevButton, selectIdx_ > 0);
  Show(nextButton, selectIdx_ < std::ssize(cells) - 1);
}

void PRP_ActivityPanel::Step(int way) {
  const auto& cells = icons->Children();
  if (cells.empty()) return;
  Select(cells[std::clamp<int>(selectIdx_ + way, 0, std::ssize(cells) - 1)].As<PRP_ChapterIcon>());
}

void PRP_ActivityPanel::ItemClick(Ref<PRP_ChapterIcon> item) {
  Select(item);
  const auto list = detailLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<PRP_DetailListPanel>();
  if (list) list->OpenPanel(0, item->id, -1, -1);
}

void PRP_ActivityPanel::Describe(engine::TypeInfo<PRP_ActivityPanel>& type) {
  FIELDS(nameLabel, currentSelectItemLabel, prevButton, nextButton, icons, closeButton, detailLoader);
}

}  // namespace Tolvane::Mirel::View::Panel
