#include "assets/PreLoadingComp.h"
#include "tour/Tour.h"
#include "ui/widgets/CommonBoxes.h"

namespace Tolvane::Touring {
namespace {

const Step kLoad = [](Player&) {
  PreLoadingComp::LoadScene();
  PreLoadingComp::SetAllowUnload(false);
};

const Step kNotice = [](Player&) { Mirel::View::Panel::CommonTipsBox::current->OpenPanel("The lanterns are lit."); };

// The kit's parts are on show, in English and without handlers.
const Step kSamples = [](Player& player) {
  for (const char* finding : {"leads nowhere", "is still a key"}) player.Expect(finding);
};

const Tour kStart({
    // The engine's sample shows the fallback font, a plain input, and list cells that only look like buttons.
    {"Sample",
     From::Start,
     {Expect("is still a key"), Expect("input: is a bare box"), Expect("cell: leads nowhere"), Wait(3)},
     {"SampleScreen"},
     {},
     {.scene = "Sample"}},
    {"Kit", From::Start, {kSamples}, {}, {}, {.scene = "Kit"}},
    {"KitList", From::Start, {kSamples}, {}, {}, {.scene = "KitList"}},
    {"KitRows", From::Start, {kSamples}, {}, {}, {.scene = "KitRows"}},
    {"KitCards", From::Start, {kSamples}, {}, {}, {.scene = "KitCards"}},
    {"KitGoods", From::Start, {kSamples}, {}, {}, {.scene = "KitGoods"}},
    {"KitPages", From::Start, {kSamples}, {}, {}, {.scene = "KitPages"}},
    {"KitLessons", From::Start, {kSamples, kNotice}, {}, {}, {.scene = "KitLessons"}},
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
