#include "engine/types/TypeRegistry.h"
#include "ui/widgets/text/CustomInput.h"
#include "ui/widgets/text/CustomPopList.h"
#include "ui/widgets/text/PlatformHide.h"
#include "ui/widgets/text/TweenLabel.h"
#include "ui/widgets/text/UILabelLanguage.h"

namespace Tolvane {

void RegisterUiText(engine::TypeRegistry& types) {
  types.Add<CustomPopList>();
  types.Add<Mirel::View::Common::CustomInput>();
  types.Add<Mirel::View::Common::PopupItem>();
  types.Add<PlatformHide>();
  types.Add<TweenLabel>();
  types.Add<UILabelLanguage>();
  types.Add<UILabelLanguageFont>();
  types.Add<UILabelLanguageFontCSS>();
  types.Add<UILabelLanguageStyle>();

  using enum CustomPopList::Position;
  types.AddEnum<CustomPopList::Position>("Tolvane.CustomPopList.Position",
                                         {{"Auto", Auto}, {"Above", Above}, {"Below", Below}});
  using enum CustomPopList::OpenOn;
  types.AddEnum<CustomPopList::OpenOn>(
      "Tolvane.CustomPopList.OpenOn",
      {{"ClickOrTap", ClickOrTap}, {"RightClick", RightClick}, {"DoubleClick", DoubleClick}, {"Manual", Manual}});
}

}  // namespace Tolvane
