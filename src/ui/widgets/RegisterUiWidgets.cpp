#include "engine/types/TypeRegistry.h"
#include "ui/widgets/LogView.h"
#include "ui/widgets/ScreenWipeWithOneCamara.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/UITestContainer.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/retired/SwitchButton.h"

namespace Tolvane {

void RegisterUiWidgets(engine::TypeRegistry& types) {
  types.Add<LogView>();
  types.Add<UIAlert>();
  types.Add<Mirel::View::Panel::SwitchButton>();
  types.Add<Mirel::View::Panel::UIImageChooser>();
  types.Add<Mirel::View::Panel::UITool>();
  types.Add<ScreenWipeWithOneCamara>();
  types.AddEnum<UITestType>("Tolvane.UITestType", VALUES(UITestType, none, freeRes, quickBattle, initOptionList,
                                                         mirrorAccount, allowGuideTest));
  types.Add<UITestContainer>();
  types.Add<AlphaControl>();
}

}  // namespace Tolvane
