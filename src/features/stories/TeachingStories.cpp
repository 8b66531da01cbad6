#include "features/stories/TeachingStories.h"

#include "config/TypeCsvStoryGroup.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryChapters.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void PRP_TuitionPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  OnClick(closeButton, {this, &PRP_TuitionPanel::Leave});
}

void PRP_TuitionPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  std::vector<StoryChapter> chapters = StoryChapter::Of(kTeachingStories);
  std::ranges::sort(chapters, {}, [](const StoryChapter& chapter) { return chapter.row->ID; });
  std::vector<UIDataPtr> records;
  for (const auto& [row, state] : chapters) {
    const int number = static_cast<int>(records.size()) + 1;
    records.push_back(std::make_shared<PRP_TuitionIconData>(row->ID, !state->Unlock, row->type, number));
  }
  for (const auto& cell : items->Create(records))
    cell.As<PRP_ChapterIcon>()->OnClickEvent = {this, &PRP_TuitionPanel::ItemClick};
}

void PRP_TuitionPanel::ItemClick(Ref<PRP_ChapterIcon> item) {
  const auto list = detailLoader->GetUIPanelSingle(AssetsType::UIPrefab).As<PRP_DetailListPanel>();
  if (list) list->OpenPanel(0, item->id, -1, -1);
}

void PRP_TuitionPanel::Describe(engine::TypeInfo<PRP_TuitionPanel>& type) { FIELDS(items, closeButton, detailLoader); }

}  // namespace Tolvane::Mirel::View::Panel
