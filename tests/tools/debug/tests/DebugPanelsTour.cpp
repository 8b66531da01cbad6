#include "engine/input/Input.h"
#include "support/Road.h"
#include "tools/debug/tests/SmartWatch.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using engine::InputEvent;
using engine::KeyCode;

Step Press(KeyCode key) {
  return [key](Player& player) {
    for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp}) {
      engine::Input::Feed({.kind = kind, .key = key});
      player.Wait(0.1f);
    }
  };
}

template <class Panel>
void OpenPanel(Player& player) {
  Panel::GetInstance()->OpenPanel(nullptr);
  player.Settle();
}

const Tour kDebugPanels({
    {"QuickDraw",
     From::Lobby,
     {&Road::OpenMap, &Road::OpenLevel, Press(KeyCode::Space), Tap("Draw"), Wait(1)},
     {"QuickDrawPanel"},
     {Close()},
     {.developer = true}},
    {"LevelDetailOutfit",
     From::Lobby,
     {&Road::OpenMap, &Road::OpenLevel, Press(KeyCode::A), WaitFor("提示文字,"), Press(KeyCode::H)},
     {"HeroClothPanel"},
     {Close()},
     {.developer = true}},
    {"SmartWatch", From::Lobby, {&OpenPanel<Mirel::View::Panel::SmartWatch>, Wait(2)}, {"SmartWatch"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
