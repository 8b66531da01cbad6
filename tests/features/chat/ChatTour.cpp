#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

void OpenChat(Player& player) {
  player.WaitFor("btnMsgView", 60);  // the notices of the latest lines are over
  player.Tap("btnMsgView");
}

const Tour kChat({
    {"Chat",
     From::Lobby,
     {&OpenChat, Type("btnInput", "I can lend you Lumi tonight."), Tap("btnSend"), Wait(1)},
     {"UIChat"},
     {}},
    {"ChatCard",
     From::Lobby,
     {&OpenChat, Tap("btnHead_offline_6"), Wait(1.5f)},
     {"UIChatPlayerInfo", "UIChat"},
     {Tap("UIChatPlayerInfo/Left/offset/close")}},
    {"ChatCardOfMember",
     From::Lobby,
     {&OpenChat, Tap("btnHead_offline_3"), Wait(1.5f)},
     {"UIChatPlayerInfo"},
     {Tap("UIChatPlayerInfo/Left/offset/close")}},
    {"ChatSystem", From::Lobby, {&OpenChat, Tap("System"), Wait(1)}, {"UIChat"}, {}},
    {"ChatNotice", From::Start, {&Player::EnterLobby, WaitFor("btnMsg", 60), Wait(1)}, {"UIChat"}, {}},  // it comes
                                                                                                         // once
});

}  // namespace
}  // namespace Tolvane::Touring
