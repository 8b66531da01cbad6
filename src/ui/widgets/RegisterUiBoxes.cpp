#include "core/UIAlertInfo.h"
#include "engine/types/TypeRegistry.h"
#include "ui/widgets/ColorLayer.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/HalfColorUISprite.h"
#include "ui/widgets/UIMenu.h"

namespace Tolvane {

void RegisterUiBoxes(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<framework::UI::utils::AnimActionHelper>();
  types.Add<ColorLayer>();
  types.Add<CommonTipsBox>();
  types.Add<CommonWaitingBox>();
  types.Add<ConfirmBoxPanel>();
  types.Add<ConfirmPanel>();
  types.Add<HalfColorUISprite>();
  types.Add<MessageBoxPanel>();
  types.Add<UIAlertInfo>("Tolvane.UIAlert.UIAlertInfo");
  types.Add<UIManager>();
  types.Add<UIMenu>();

  using Icon = ConfirmPanel::IconTypes;
  types.AddEnum<Icon>("Tolvane.Mirel.View.Panel.ConfirmPanel.IconTypes", VALUES(Icon, Warning, Error));
  using Cost = ConfirmPanel::SkinConfirm;
  types.AddEnum<Cost>("Tolvane.Mirel.View.Panel.ConfirmPanel.SkinConfirm", VALUES(Cost, Gold, Diamond, Draw));
}

}  // namespace Tolvane
