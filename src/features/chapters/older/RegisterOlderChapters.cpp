#include "engine/types/TypeRegistry.h"
#include "features/chapters/older/ChapterMap.h"
#include "features/chapters/older/LevelDetailUI.h"
#include "features/chapters/older/LevelSelectScene.h"
#include "features/chapters/older/MapPoints.h"

namespace Tolvane {

void RegisterOlderChapters(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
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
  types.Add<SelectLevelMain>();
  types.Add<SelectLvAndHeroRoot>();
  types.Add<SelectLvEnemyIcon>();
  types.Add<SelectLvLootIcon>();
  types.Add<SingleLvMap>();
  types.Add<StarDetailItem>();
  types.Add<StarDetailPanel>();
  types.Add<TeamList>();
  types.Add<TempBigBg>();
  types.Add<TrainingPanelControl>();
  types.Add<UIMapPoint>();
  types.Add<UIMapPointLoad>();

  using Place = MPC_LevelPos::LevelPosTypes;
  types.AddEnum<Place>("Tolvane.MPC_LevelPos.LevelPosTypes", VALUES(Place, General, Challenge));
}

}  // namespace Tolvane
