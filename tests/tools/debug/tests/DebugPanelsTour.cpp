#include "engine/input/Input.h"
#include "support/Road.h"
#include "tools/debug/tests/SmartWatch.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

void PressSpace(Player& player) {
  using engine::InputEvent;
  for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp}) {
    engine::Input::Feed({.kind = kind, .key = engine::KeyCode::Space});
    player.Wait(0.1f);
  }
  player.Settle();
}

template <class Panel>
void OpenPanel(Player& player) {
  Panel::GetInstance()->OpenPanel(nullptr);
  player.Settle();
}

const Tour kDebugPanels({
    {"QuickDraw",
     From::Lobby,
     {&Road::OpenMap, &Road::OpenLevel, &PressSpace, Tap("Draw"), Wait(1)},
     {"QuickDrawPanel"},
     {Close()},
     {.developer = true}},
    {"SmartWatch", From::Lobby, {&OpenPanel<Mirel::View::Panel::SmartWatch>, Wait(2)}, {"SmartWatch"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
