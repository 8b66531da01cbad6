#include "engine/types/TypeRegistry.h"
#include "ui/widgets/motion/Movers.h"
#include "ui/widgets/motion/UIRandomAnim.h"
#include "ui/widgets/motion/retired/UIAnimGroup.h"

namespace Tolvane {

void RegisterUiMotion(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<BrownianMotion>();
  types.Add<TargetMoveTo>();
  types.Add<UIAnimGroupBase>();
  types.Add<UIPositionAnimGroup>();
  types.Add<UIRandomAnim>();

  using Axis = UIPositionAnimGroup::Arrangement;
  types.AddEnum<Axis>("Tolvane.Mirel.View.Panel.UIPositionAnimGroup.Arrangement", VALUES(Axis, Horizontal, Vertical));
}

}  // namespace Tolvane
