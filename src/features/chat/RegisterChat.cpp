#include "engine/types/TypeRegistry.h"
#include "features/chat/ChatInitialization.h"
#include "features/chat/LeanCloudReceiver.h"
#include "features/chat/ServerDataChatMngr.h"
#include "features/chat/window/UIChat.h"
#include "features/chat/window/UIChatPlayerInfo.h"

namespace Tolvane {

void RegisterChat(engine::TypeRegistry& types) {
  using Channel = ServerDataChatMngr::ServerDataChatType;
  types.AddEnum<Channel>("Tolvane.ServerDataChatMngr.ServerDataChatType",
                         VALUES(Channel, World, Guild, System, GuildLink));
  types.Add<ChatInitialization>();
  types.Add<LeanCloudReceiver>();
  types.Add<ServerDataChatMngr::ServerDataChatItem>();
  engine::KindOf<ServerDataChatMngr::Line>();  // which scripts get with CHAT_LISTENER
  types.Add<UIChat>();
  types.Add<UIChatPlayerInfo>();
}

}  // namespace Tolvane
