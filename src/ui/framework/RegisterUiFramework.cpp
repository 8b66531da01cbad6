#include "engine/types/TypeRegistry.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/ListChoice.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/framework/buttons/SuperUIButton.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/framework/panels/LuaPanelBase.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/retired/TimerUtils.h"
#include "ui/framework/tips/TipsPanel.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

void RegisterButtons(engine::TypeRegistry& types) {
  types.Add<ButtonEx>();
  types.Add<ChangeLabelColor>();
  types.Add<HoldableButton>();
  types.Add<InteractionBase>();
  types.Add<OnLongPressButton>();
  types.Add<OnPressButton>();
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
  types.Add<UIClearDepth>();
  types.Add<UIDirty>();
  types.Add<UIEffectSortOrder>();
  types.Add<UIEmptyWidget>();
  types.Add<UIMixDepthControl>();
  types.Add<UIMixPanel>();
  types.Add<UIMixWidget>();
  types.Add<UIPanelLayer>();
  types.Add<UIRenderQueueModify>();
  types.Add<UIStencilWidget>();

  using Kinds = UIStencilWidget::Kinds;
  types.AddEnum<Kinds>("Tolvane.Mirel.View.Panel.UIStencilWidget.Kinds", VALUES(Kinds, AddMask, ClearMask));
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

}  // namespace

void RegisterUiFramework(engine::TypeRegistry& types) {
  types.Add<GUtilUISuper>();
  types.Add<ListChoice>();
  types.Add<LoadUIPanelSingle>();
  types.Add<LuaPanelBase>();
  types.Add<MngrAntMethod>();
  types.Add<NetworkWatingBoxBase>();
  types.Add<PreLoadingComp>();
  types.Add<TimerUtils>();
  types.Add<UIContainerWithSlider>();
  types.Add<UIPanelSingleContainer>();
  RegisterButtons(types);
  RegisterLayers(types);
  RegisterTips(types);
}

}  // namespace Tolvane
