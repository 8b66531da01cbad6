#include "engine/types/TypeRegistry.h"
#include "ui/widgets/HeroSwitchSkin.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/UITestContainer.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/WebView.h"
#include "ui/widgets/retired/SwitchButton.h"

namespace Tolvane {

void RegisterUiWidgets(engine::TypeRegistry& types) {
  types.Add<HairWind>();
  types.Add<HeroClothAnimConfig>();
  types.Add<HeroSwitchSkin>();
  types.Add<UIAlert>();
  types.Add<WebView>();
  types.Add<Mirel::View::Panel::SwitchButton>();
  types.Add<Mirel::View::Panel::UIImageChooser>();
  types.Add<Mirel::View::Panel::UITool>();
  types.AddEnum<UITestType>("Tolvane.UITestType", VALUES(UITestType, none, freeRes, quickBattle, initOptionList,
                                                         mirrorAccount, allowGuideTest));
  types.Add<UITestContainer>();
}

}  // namespace Tolvane
