#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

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
});

}  // namespace
}  // namespace Tolvane::Touring
