#include "tour/Tour.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/widgets/CommonBoxes.h"

namespace Tolvane::Touring {
namespace {

const Step kLoad = [](Player&) {
  PreLoadingComp::LoadScene();
  PreLoadingComp::SetAllowUnload(false);
};

const Step kNotice = [](Player&) { Mirel::View::Panel::CommonTipsBox::current->OpenPanel("The lanterns are lit."); };

const Tour kStart({
    // The engine's sample shows the fallback font, a plain input, and list cells that only look like buttons.
    {"Sample",
     From::Start,
     {Expect("is still a key"), Expect("input: is a bare box"), Expect("cell: leads nowhere"), Wait(3)},
     {"SampleScreen"},
     {},
     {.scene = "Sample"}},
    // The kit's parts are on show here, without handlers.
    {"Kit", From::Start, {Expect("leads nowhere")}, {}, {}, {.scene = "Kit"}},
    {"KitList", From::Start, {Expect("leads nowhere")}, {}, {}, {.scene = "KitList"}},
    {"KitRows", From::Start, {Expect("leads nowhere"), Expect("is still a key")}, {}, {}, {.scene = "KitRows"}},
    {"KitCards", From::Start, {Expect("leads nowhere"), Expect("is still a key")}, {}, {}, {.scene = "KitCards"}},
    {"KitGoods", From::Start, {Expect("leads nowhere")}, {}, {}, {.scene = "KitGoods"}},
    {"KitPages", From::Start, {Expect("leads nowhere")}, {}, {}, {.scene = "KitPages"}},
    {"KitLessons", From::Start, {Expect("leads nowhere"), kNotice}, {}, {}, {.scene = "KitLessons"}},
    {"Loading", From::Lobby, {kLoad, Wait(1)}, {"PreLoadingComp"}, {}},
    {"JapaneseConsent",
     From::Start,
     {WaitFor("NotifyJpUserWindow")},
     {"NotifyJpUserWindow"},
     {},
     {.options = {{"channelId", "70"}}}},
});

}  // namespace
}  // namespace Tolvane::Touring
