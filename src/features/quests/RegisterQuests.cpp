#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/quests/QuestSystemManagerView.h"
#include "features/quests/TaskPanelController.h"
#include "features/quests/retired/AchievementUtil.h"

namespace Tolvane {

void RegisterQuests(engine::TypeRegistry& types) {
  MainSceneManager::Provide<QuestInfoController>();
  MainSceneManager::Provide<QuestSystemManagerController>();
  types.Add<AchievementUtil>();
  types.Add<QuesReminderView>();
  types.Add<QuestForAPView>();
  types.Add<QuestInfoView>();
  types.Add<QuestSystemManagerView>();
  types.Add<Mirel::View::Panel::TaskPanelController>();
}

}  // namespace Tolvane
