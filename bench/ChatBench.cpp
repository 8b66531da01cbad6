// A new line in a full tab of the chat takes under 0.5 ms, with the oldest one leaving and the list following. An open
// chat in which nobody speaks allocates nothing.
#include "Allocations.h"
#include "app/Game.h"
#include "core/GUtilListener.h"
#include "engine/ui/ScrollView.h"
#include "features/chat/window/UIChat.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

struct OpenChat {
  OpenChat() {
    player.EnterLobby();
    player.WaitFor("btnMsgView", 60);
    player.Tap("btnMsgView");
    for (int i = 0; i < 80; ++i) Speak();
    player.Wait(1);
  }
  void Speak() {
    const auto line = std::make_shared<ServerDataChatMngr::ServerDataChatItem>();
    line->id = std::to_string(++lines);
    line->name = "Tilda";
    line->icon = line->iconBack = 1;
    line->SetInfo("Since noon. Bring a healer, the bats there bite.");
    GUtilListener::dispatch(ServerDataChatMngr::CHAT_LISTENER, line);
  }

  Player player;
  int lines = 0;
};

void NewLine(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  OpenChat chat;
  for (auto _ : state) chat.Speak();
}
BENCHMARK(NewLine)->Unit(benchmark::kMillisecond);

// Only the window itself: the lobby's delayed calls go on behind it.
void Still(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  const OpenChat chat;
  const auto parts = GUtilUISuper::getUI<UIChat>()->Owner()->GetAllInChildren<engine::Component>(true);
  const CountAllocations count(state);
  for (auto _ : state) {
    for (const Ref<engine::Component>& part : parts) {
      part->Update();
      part->LateUpdate();
    }
  }
}
BENCHMARK(Still)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane
