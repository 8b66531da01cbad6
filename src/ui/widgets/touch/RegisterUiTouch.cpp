#include "engine/types/TypeRegistry.h"
#include "ui/widgets/touch/GestureListener.h"
#include "ui/widgets/touch/GridBaseOnOffset.h"
#include "ui/widgets/touch/ScrollViewBaseOnOffset.h"
#include "ui/widgets/touch/UIButtonLongPressTick.h"
#include "ui/widgets/touch/UIScreenClick.h"
#include "ui/widgets/touch/retired/HeroId.h"
#include "ui/widgets/touch/retired/SpecialScrollView.h"
#include "ui/widgets/touch/retired/TouchHelpers.h"

namespace Tolvane {

void RegisterUiTouch(engine::TypeRegistry& types) {
  types.Add<ChangeScrollViewDrag>();
  types.Add<CheckBox>();
  types.Add<DragMove>();
  types.Add<FocusableRect>();
  types.Add<Frameworks::UI::Utils::ButtonEffect>();
  types.Add<GestureListener>();
  types.Add<GridBaseOnOffset>();
  types.Add<HeroId>();
  types.Add<LimitWhitinRect>();
  types.Add<ScrollViewBaseOnOffset>();
  types.Add<SpecialScrollView>();
  types.Add<UIButtonLongPressTick>();
  types.Add<UIDragScrollViewBaseOnOffset>();
  types.Add<UIScreenClick>();

  using Axis = ChangeScrollViewDrag::state;
  types.AddEnum<Axis>("Tolvane.ChangeScrollViewDrag.state", VALUES(Axis, h, v));
}

}  // namespace Tolvane
