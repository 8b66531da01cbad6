#include "tools/debug/tests/QuickDrawPanel.h"
#include "tools/debug/tests/SmartWatch.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

template <class Panel>
void OpenPanel(Player& player) {
  Panel::GetInstance()->OpenPanel(nullptr);
  player.Settle();
}

const Tour kDebugPanels({
    {"QuickDraw",
     From::Lobby,
     {&OpenPanel<Mirel::View::Panel::QuickDrawPanel>, Tap("Draw"), Wait(1)},
     {"QuickDrawPanel"}},
    {"SmartWatch", From::Lobby, {&OpenPanel<Mirel::View::Panel::SmartWatch>, Wait(2)}, {"SmartWatch"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
