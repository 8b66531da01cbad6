#include "features/chat/ChatInitialization.h"

#include "core/UtilLog.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane {

using Mirel::Core::Manager::LeanCloudChatSystemManager;

Ref<ChatInitialization> ChatInitialization::GetInstance() {
  if (!instance_) UtilLog::LogError("调用时机有误，这是唯一绑定型");
  return instance_;
}

void ChatInitialization::Awake() {
  if (!instance_) instance_ = this;
  Init();
}

void ChatInitialization::Init() { LeanCloudChatSystemManager::GetInstance().Init(); }

void ChatInitialization::Update() {
  const Mirel::Data::NetIO::ProtocolConstant& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  LeanCloudChatSystemManager& manager = LeanCloudChatSystemManager::GetInstance();
  manager.WatchConnection();
  if (session.WordChannelID == WordChannelID) return;
  if (!session.WordChannelID.empty()) {
    if (session.RoleID.empty() || session.SysChannelID.empty() || session.NotifyChannelID.empty()) return;
    if (WordChannelID.empty() || !manager.finishiInit())
      manager.LoginUser(session.RoleID);
    else
      manager.StartConversation();
  }
  WordChannelID = session.WordChannelID;
}

}  // namespace Tolvane
