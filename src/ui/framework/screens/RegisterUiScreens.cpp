#include "engine/types/TypeRegistry.h"
#include "ui/framework/AdaptiveScreenResolution.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/framework/screens/MainSceneGlobalMask.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/framework/screens/TransitionMaskAnimCtrl.h"
#include "ui/framework/screens/UIScene.h"
#include "ui/widgets/UIEffectControl.h"

namespace Tolvane {

void RegisterUiScreens(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  using namespace Mirel::View::UIFrame;
  types.Add<Adaptation>();
  types.Add<AdaptiveScreenResolution>();
  types.Add<CoverScreen>();
  types.Add<CommonScenePanel>();
  types.Add<MainSceneGlobalMask>();
  types.Add<MngrUI>();
  types.Add<ShopArug>("Tolvane.ShopArug");
  types.Add<ShopData>();
  types.Add<TransitionMaskAnimCtrl>();
  types.Add<UIAnimationPanelBase>();
  types.Add<UIDataBase>();
  types.Add<UIEffectControl>();
  types.Add<UIPanelBase>();
  types.Add<UIPanelSingle>();
  types.Add<UIScene>();
  types.Add<UISceneManager>();
  types.Add<UISceneState>();
  types.Add<UIWindowsManager>();

  using Mode = AdaptiveScreenResolution::AdaptiveMode;
  types.AddEnum<Mode>("Tolvane.AdaptiveScreenResolution.AdaptiveMode", VALUES(Mode, Fov, Position));
  using Daily = UISceneManager::Daily;
  types.AddEnum<Daily>("Tolvane.Mirel.View.UIFrame.UISceneManager.Daily", VALUES(Daily, TRIAL, TASK, Game));
  using State = UIWindowsManager::GameState;
  types.AddEnum<State>("Tolvane.UIWindowsManager.GameState",
                       VALUES(State, GameStateNone, GameStateLogin, GameStateUI, GameStateInBattle));
  const std::initializer_list<std::pair<const char*, UISceneID>> ids = {
#define SCREEN_ID(name, number) {#name, UISceneID::name},
#include "ui/framework/screens/UISceneIDs.inc"
#undef SCREEN_ID
  };
  types.AddEnum("Tolvane.Mirel.View.UIFrame.UISceneID", ids);
}

}  // namespace Tolvane
