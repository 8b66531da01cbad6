#include "engine/types/TypeRegistry.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/KindButton.h"
#include "features/gacha/pools/LotteryAdPanel.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/pools/LuckDrawButton.h"
#include "features/gacha/retired/Lottery.h"
#include "features/gacha/stars/LotteryCard.h"
#include "features/gacha/stars/LotteryResultPanel.h"
#include "features/gacha/stars/LotteryUniverse.h"
#include "features/gacha/stars/Star.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterGacha(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<DrawSystemManagerController>();
  types.AddEnum<LuckDrawTypes>("Tolvane.Mirel.View.Panel.LuckDrawTypes",
                               VALUES(LuckDrawTypes, BigActivity, Gold, Diamond, OperatingActivity));
  types.AddEnum<DrawCountTypes>("Tolvane.Mirel.View.Panel.DrawCountTypes", VALUES(DrawCountTypes, One, Ten));
  types.Add<CrystalBallButton>();
  types.Add<CrystalBallPos>();
  types.Add<DrawInfo>();
  types.Add<DrawProbPanel>();
  types.Add<DrawSystemHaveFreeDrawView>();
  types.Add<DrawSystemManagerView>();
  types.Add<LAP_IconItem>();
  types.Add<LFP_KindButton>();
  types.Add<Lottery>();
  types.Add<LotteryAdPanel>();
  types.Add<LotteryCard>();
  types.Add<LotteryNewPanel>();
  types.Add<LotteryNewPanelData>();
  types.Add<LotteryProgressControl>();
  types.Add<LotteryResultPanel>();
  types.Add<LotteryResultResolve>();
  types.Add<LotteryUniverse>();
  types.Add<LuckDrawButton>();
  types.Add<LuckDrawButtonOffset>();
  types.Add<Star>();
  types.Add<StarConnect>();
  types.Add<StarSelectEffect>();
  types.Add<UniverseArtsControl>();
}

}  // namespace Tolvane
