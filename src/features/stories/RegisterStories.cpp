#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/stories/ActivityStories.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/PlotReviewPanel.h"
#include "features/stories/StoryMiniPanel.h"
#include "features/stories/StorySystemManager.h"
#include "features/stories/Storyinfohelper.h"
#include "features/stories/TeachingStories.h"
#include "features/stories/retired/UIStoryList.h"

namespace Tolvane {

void RegisterStories(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<StorySystemManagerController>();
  types.Add<PRP_ActivityDetail>();
  types.Add<PRP_ActivityIcon>();
  types.Add<PRP_ActivityPanel>();
  types.Add<PRP_ChapterIcon>();
  types.Add<PRP_DetailListPanel>();
  types.Add<PRP_EnterButton>();
  types.Add<PRP_LevelIcon>();
  types.Add<PRP_TuitionDetail>();
  types.Add<PRP_TuitionIcon>();
  types.Add<PRP_TuitionPanel>();
  types.Add<PlotReviewPanel>();
  types.Add<SMP_Story>();
  types.Add<StoryMiniPanel>();
  types.Add<StorySystemManagerView>();
  types.Add<Mirel::Data::Entity::Storyinfohelper>();
  types.Add<UIStoryList>();
}

}  // namespace Tolvane
