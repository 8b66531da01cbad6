#include "engine/types/TypeRegistry.h"
#include "features/chapters/retired/AfterBattleMain.h"
#include "features/chapters/retired/ChapterMap.h"
#include "features/chapters/retired/HeroHead.h"
#include "features/chapters/retired/LevelDetailUI.h"
#include "features/chapters/retired/LevelSelectScene.h"
#include "features/chapters/retired/MapPoints.h"
#include "features/chapters/retired/QuestFinish.h"
#include "features/chapters/retired/SingleProgressDetail.h"
#include "features/chapters/retired/TrialPanelController.h"

namespace Tolvane {

void RegisterRetiredChapters(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<AfterBattleMain>();
  types.Add<AfterBattleMainQuest>();
  types.Add<AfterBattleQuestItem>();
  types.Add<HeroHead>();
  types.Add<CoverGround>();
  types.Add<LevelDetailUI>();
  types.Add<LevelMap>();
  types.Add<LevelMapLvIcon>();
  types.Add<LevelSelect>();
  types.Add<LevelSelectScenePanel>();
  types.Add<LevelUPText>();
  types.Add<LoaderMapTexture>();
  types.Add<LootDetail>();
  types.Add<LootIcon>();
  types.Add<MobIcon>();
  types.Add<MPC_Chapter>();
  types.Add<MPC_LevelIcon>();
  types.Add<MPC_LevelPos>();
  types.Add<MPC_Main>();
  types.Add<MPC_Road>();
  types.Add<MPC_RoadKeyPoint>();
  types.Add<QuestFinish>();
  types.Add<SelectLevelMain>();
  types.Add<SelectLvAndHeroRoot>();
  types.Add<SelectLvEnemyIcon>();
  types.Add<SelectLvLootIcon>();
  types.Add<SingleLvMap>();
  types.Add<SingleProgressDetail_>();
  types.Add<StarDetailItem>();
  types.Add<StarDetailPanel>();
  types.Add<TeamList>();
  types.Add<TempBigBg>();
  types.Add<TrainingPanelControl>();
  types.Add<TrialPanelController>();
  types.Add<UIMapPoint>();
  types.Add<UIMapPointLoad>();

  using Place = MPC_LevelPos::LevelPosTypes;
  types.AddEnum<Place>("Tolvane.MPC_LevelPos.LevelPosTypes", VALUES(Place, General, Challenge));
}

}  // namespace Tolvane
