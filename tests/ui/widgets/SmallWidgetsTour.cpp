#include "tour/Tour.h"
#include "ui/widgets/touch/UIScreenClick.h"

namespace Tolvane::Touring {
namespace {

void ShowTapEffects(Player&) {
  if (!GUtilUISuper::getUI<UIScreenClick>()) GUtilUISuper::show<UIScreenClick>("UIScreenClick");
}

void CloseTapEffects(Player&) { GUtilUISuper::close<UIScreenClick>(); }

const Tour kSmallWidgets(
    {
        {"TapEffect", From::Lobby, {ShowTapEffects}, {"UIScreenClick"}, {CloseTapEffects}},
        {"KitClearInput", From::Start, {Type("password", "lantern7")}, {"CustomInput"}, {}, {.scene = "KitInputs"}},
        {"KitPopList", From::Start, {Tap("accounts")}, {"CustomPopList"}, {}, {.scene = "KitInputs"}},
    },
    {
        {"DevelopMainController", "an empty panel that no template carries"},
        {"LuaPanelBase", "shows nothing itself: scripts create their panels through it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
