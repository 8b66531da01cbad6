#include "tour/Tour.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane::Touring {
namespace {

void OpenAlert(Player&) {
  Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert");
  alert->setData("Leave", "Do you want to leave the battle?");
  alert->setButton(true, "Leave", "Stay");
}

const Tour kStart({
    // The engine's sample shows the fallback font, and list cells that only look like buttons.
    {"Sample",
     From::Start,
     {Expect("is still a key"), Expect("cell: leads nowhere"), Wait(3)},
     {"SampleScreen"},
     {},
     {.scene = "Sample"}},
    // The kit's parts are on show here, without handlers.
    {"Kit", From::Start, {Expect("leads nowhere")}, {}, {}, {.scene = "Kit"}},
    {"KitList", From::Start, {Expect("leads nowhere")}, {}, {}, {.scene = "KitList"}},
    {"JapaneseConsent",
     From::Start,
     {WaitFor("NotifyJpUserWindow")},
     {"NotifyJpUserWindow"},
     {},
     {.options = {{"channelId", "70"}}}},
    // Incomplete: opened directly until a screen asks a question.
    {"Alert", From::Start, {OpenAlert}, {"UIAlert"}, {Tap("Stay")}},
});

}  // namespace
}  // namespace Tolvane::Touring
