#include "engine/types/TypeRegistry.h"
#include "features/chapters/LevelDetailLeaderboard.h"
#include "features/chapters/LevelIcon.h"
#include "features/chapters/SweepPanel.h"
#include "features/chapters/detail/RoleIconItem.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/chapters/leaderboard/LDL_Item.h"
#include "features/chapters/map/LevelIcons.h"
#include "features/chapters/map/MapPanelControl.h"
#include "features/chapters/progress/CurrentLevelDetail.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/chapters/sources/LevelButtonItem.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterChapters(engine::TypeRegistry& types) {
  MainSceneManager::Provide<CurrentLevelDetailController>();
  MainSceneManager::Provide<DailyInstanceController>();
  MainSceneManager::Provide<DailyInstanceSetController>();
  MainSceneManager::Provide<ProgressChapterController>();
  MainSceneManager::Provide<ProgressLevelController>();
  MainSceneManager::Provide<ProgressSystemManagerController>();

  types.Add<CurrentLevelDetailView>();
  types.Add<DailyInstanceSetView>();
  types.Add<DailyInstanceView>();
  types.Add<DailyProgressManagerView>();
  types.Add<MainProgressManagerView>();
  types.Add<ProgressChapterView>();
  types.Add<ProgressLevelView>();
  types.Add<ProgressSystemForLevelDetailView>();
  types.Add<ProgressSystemSweepView>();

  using namespace Mirel::View::Panel;
  types.Add<BMHardLevelIcon>();
  types.Add<BMLevelIcon>();
  types.Add<BMNormalLevelIcon>();
  types.Add<BossLevelIcon>();
  types.Add<ChapterIcon>();
  types.Add<LDL_Item>();
  types.Add<LDL_WeaponAndSVIcon>();
  types.Add<LevelButtonItem>();
  types.Add<LevelDetailLeaderboard>();
  types.Add<LevelIcon>();
  types.Add<MapPanelControl>();
  types.Add<MobTips>();
  types.Add<PortalButton>();
  types.Add<RoleIconItem>();
  types.Add<SelectLevelDetail>();
  types.Add<SweepLootItem>();
  types.Add<SweepPanel>();
  types.Add<SweepRes>();
}

}  // namespace Tolvane
