#include "engine/types/TypeRegistry.h"
#include "features/chapters/ChapterLevelUpPanel.h"
#include "features/growth/HeroSwitchSkin.h"
#include "features/growth/StarUpSuccPanel.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/SuperUIButton.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/tips/TipsPanel.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

void RegisterButtons(engine::TypeRegistry& types) {
  types.Add<ButtonEx>();
  types.Add<SuperUIButton>();

  const std::initializer_list<std::pair<const char*, UIBtnType>> buttons = {
#define BUTTON_TYPE(name, number) {#name, UIBtnType::name},
#include "ui/framework/buttons/UIBtnTypes.inc"
#undef BUTTON_TYPE
  };
  types.AddEnum("Tolvane.UIBtnType", buttons);
  const std::initializer_list<std::pair<const char*, UIBtnSoundType>> sounds = {
#define BUTTON_SOUND(name, number, sound) {#name, UIBtnSoundType::name},
#include "ui/framework/buttons/UIBtnSounds.inc"
#undef BUTTON_SOUND
  };
  types.AddEnum("Tolvane.UIBtnSoundType", sounds);
}

void RegisterLayers(engine::TypeRegistry& types) {
  types.Add<UIPanelLayer>();

  using enum UIPanelLayerTypes;
  types.AddEnum<UIPanelLayerTypes>("Tolvane.Mirel.View.Panel.UIPanelLayerTypes", {{"General", General},
                                                                                  {"ResBar", ResBar},
                                                                                  {"Telphone", Telphone},
                                                                                  {"Overlay", Overlay},
                                                                                  {"Guide", Guide},
                                                                                  {"GuideOverlay", GuideOverlay},
                                                                                  {"System", System}});
}

void RegisterTips(engine::TypeRegistry& types) {
  types.Add<GeneralTips>();
  types.Add<GeneralTipsData>();
  types.Add<LoadingTipsPanel>();
  types.Add<TipsBase>();
  types.Add<TipsBaseData>();
  types.Add<TipsPanel>();
}

// Incomplete: these move to their own folders' lists when they are built.
void RegisterStandIns(engine::TypeRegistry& types) {
  types.Add<ChapterLevelUpPanel>();
  types.Add<HairWind>();
  types.Add<HeroSwitchSkin>();
  types.Add<StarUpSuccPanel>();
}

}  // namespace

void RegisterUiFramework(engine::TypeRegistry& types) {
  types.Add<GUtilUISuper>();
  types.Add<LoadUIPanelSingle>();
  types.Add<MngrAntMethod>();
  types.Add<NetworkWatingBoxBase>();
  types.Add<UIContainerWithSlider>();
  types.Add<UIPanelSingleContainer>();
  RegisterButtons(types);
  RegisterLayers(types);
  RegisterTips(types);
  RegisterStandIns(types);
}

}  // namespace Tolvane
