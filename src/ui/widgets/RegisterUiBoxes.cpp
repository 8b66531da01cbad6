#include "engine/types/TypeRegistry.h"
#include "ui/widgets/ConfirmPanel.h"

namespace Tolvane {

void RegisterUiBoxes(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<ConfirmPanel>();

  using Icon = ConfirmPanel::IconTypes;
  types.AddEnum<Icon>("Tolvane.Mirel.View.Panel.ConfirmPanel.IconTypes",
                      {{"Warning", Icon::Warning}, {"Error", Icon::Error}});
  using Cost = ConfirmPanel::SkinConfirm;
  types.AddEnum<Cost>("Tolvane.Mirel.View.Panel.ConfirmPanel.SkinConfirm",
                      {{"Gold", Cost::Gold}, {"Diamond", Cost::Diamond}, {"Draw", Cost::Draw}});
}

}  // namespace Tolvane
