#include "engine/Presentation.h"
#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Font.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Typewriter.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiLayout.h"
#include "engine/ui/UiPointer.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/UiSound.h"
#include "engine/ui/UiTween.h"
#include "engine/ui/UiTweens.h"
#include "engine/ui/WrapList.h"

namespace engine {
namespace {

void AddTypes(TypeRegistry& types) {
  types.Add<UiRoot>("UiRoot");
  types.Add<Panel>("Panel");
  types.Add<PanelSpring>("PanelSpring");
  types.Add<Anchor>("Anchor");
  types.Add<Widget>("Widget");
  types.Add<Sprite>("Sprite");
  types.Add<TextureWidget>("TextureWidget");
  types.Add<Label>("Label");
  types.Add<Typewriter>("Typewriter");
  types.Add<UiCamera>("UiCamera");
  types.Add<EventListener>("EventListener");
  types.Add<Button>("Button");
  types.Add<Toggle>("Toggle");
  types.Add<ProgressBar>("ProgressBar");
  types.Add<Slider>("Slider");
  types.Add<ScrollBar>("ScrollBar");
  types.Add<TextInput>("TextInput");
  types.Add<PopupList>("PopupList");
  types.Add<Grid>("Grid");
  types.Add<Table>("Table");
  types.Add<WrapList>("WrapList");
  types.Add<CenterOnChild>("CenterOnChild");
  types.Add<ScrollView>("ScrollView");
  types.Add<DragScrollView>("DragScrollView");
  types.Add<UiSound>("UiSound");
  types.Add<TweenAlpha>("TweenAlpha");
  types.Add<TweenColor>("TweenColor");
  types.Add<TweenWidth>("TweenWidth");
  types.Add<TweenHeight>("TweenHeight");
  types.Add<TweenPosition>("TweenPosition");
  types.Add<TweenRotation>("TweenRotation");
  types.Add<TweenScale>("TweenScale");
}

void AddBases(TypeRegistry& types) {  // found by them, and never added themselves
  types.Add<UiRect>("UiRect");
  types.Add<BasicSprite>("BasicSprite");
  types.Add<UiTween>("UiTween");
  types.Add<Atlas>("Atlas");
  types.Add<EdgeAnchor>("EdgeAnchor");
  types.Add<EventCall>("EventCall");
  types.Add<EventList>("EventList");
}

void AddEnums(TypeRegistry& types) {
  types.AddEnum<Side>("Side",
                      VALUES(Side, BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center));
  types.AddEnum<Clipping>("Clipping", VALUES(Clipping, None, Soft, ConstrainOnly));
  types.AddEnum<FillKind>("FillKind", VALUES(FillKind, Simple, Sliced, Tiled, Filled));
  types.AddEnum<FillDirection>("FillDirection",
                               VALUES(FillDirection, Horizontal, Vertical, Radial90, Radial180, Radial360));
  types.AddEnum<FontStyle>("FontStyle", VALUES(FontStyle, Normal, Bold, Italic, BoldItalic));
  types.AddEnum<Overflow>("Overflow", VALUES(Overflow, Shrink, Clamp, ResizeFreely, ResizeHeight, ResizeThenShrink));
  types.AddEnum<Alignment>("Alignment", VALUES(Alignment, Automatic, Left, Center, Right, Justified));
  types.AddEnum<Button::State>("ButtonState", {{"Normal", Button::Normal},
                                               {"Hover", Button::Hover},
                                               {"Pressed", Button::Pressed},
                                               {"Disabled", Button::Disabled}});
  types.AddEnum<Grid::Arrangement>("GridArrangement", {{"Horizontal", Grid::Horizontal}, {"Vertical", Grid::Vertical}});
  types.AddEnum<Grid::Sorting>("GridSorting",
                               {{"None", Grid::None}, {"ByName", Grid::ByName}, {"Custom", Grid::Custom}});
  types.AddEnum<Table::Sorting>("TableSorting",
                                {{"None", Table::None}, {"ByName", Table::ByName}, {"Custom", Table::Custom}});
  types.AddEnum<ScrollView::Movement>("ScrollMovement", {{"Horizontal", ScrollView::Horizontal},
                                                         {"Vertical", ScrollView::Vertical},
                                                         {"Unrestricted", ScrollView::Unrestricted},
                                                         {"Custom", ScrollView::Custom}});
  types.AddEnum<ScrollView::DragEffect>("ScrollDragEffect", {{"None", ScrollView::None},
                                                             {"Momentum", ScrollView::Momentum},
                                                             {"MomentumAndSpring", ScrollView::MomentumAndSpring}});
  types.AddEnum<ScrollView::ShowBars>("ScrollShowBars", {{"Always", ScrollView::Always},
                                                         {"OnlyIfNeeded", ScrollView::OnlyIfNeeded},
                                                         {"WhenDragging", ScrollView::WhenDragging}});
  types.AddEnum<UiSound::Trigger>(
      "UiSoundTrigger", {{"Click", UiSound::Click}, {"Press", UiSound::Press}, {"Release", UiSound::Release}});
  types.AddEnum<UiTween::Style>("UiTweenStyle",
                                {{"Once", UiTween::Once}, {"Loop", UiTween::Loop}, {"PingPong", UiTween::PingPong}});
}

}  // namespace

void AddUi(World& world) {
  TypeRegistry& types = TypeRegistry::Instance();
  AddBases(types);
  AddTypes(types);
  AddEnums(types);
  Resources::AddLoader<Atlas>(".atlas.json", Atlas::Read);
  Resources::AddLoader<Font>(".font.json", Font::Read);

  world.AddSystem(Phase::Input, 1, [] { UiPointer::Instance().Run(); });
  world.AddSystem(Phase::Animate, 2, [] { UiTweens::Instance().Run(); });
  world.AddSystem(Phase::Layout, 1, [] { UiLayout::Instance().Run(); });
}

}  // namespace engine
