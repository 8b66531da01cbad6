#include "engine/types/TypeRegistry.h"
#include "ui/widgets/layout/ContentHeight.h"
#include "ui/widgets/layout/Followers.h"
#include "ui/widgets/layout/ScreenAdapters.h"
#include "ui/widgets/layout/retired/UITestPanel.h"

namespace Tolvane {

void RegisterUiLayout(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<ContentHeight>();
  types.Add<DepthChanger>();
  types.Add<TargetPrompt>();
  types.Add<TrailControl>();
  types.Add<UIBasicSpriteAnim>();
  types.Add<UIClipPlaneWidget>();
  types.Add<UIParticlePanel>();
  types.Add<UIScaleAdaptive>();
  types.Add<UIScaleParticles>();
  types.Add<UIScaleWhenOffsetZ>();
  types.Add<UIScreenAdapting>();
  types.Add<UIScreenAutoSize>();
  types.Add<UIScreenAutoSize4Panel>();
  types.Add<UIScreenAutoSizeBase>();
  types.Add<UITestPanel>();
  types.Add<ViewPosCorr>();
  types.Add<WidgetSync>();

  using Mode = UIScreenAdapting::Mode;
  types.AddEnum<Mode>("Tolvane.Mirel.View.Panel.UIScreenAdapting.Mode", VALUES(Mode, Adaptive, Fixed));
}

}  // namespace Tolvane
