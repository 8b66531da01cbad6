#include "features/chat/LeanCloudReceiver.h"

#include "core/Edition.h"
#include "core/UtilLog.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/chat/LeanCloudHandler.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane {

using Mirel::Core::Manager::LeanCloudChatSystemManager;
using Mirel::Core::Manager::QueuedText;
using Mirel::Tools::LeanCloudHandler;

namespace {

template <class Message, class Handler>
void HandleOne(Mirel::Core::Manager::MessageQueue<Message>& queue, Handler handler) {
  const std::optional<Message> message = queue.Pop();
  if (!message) return;
  try {
    (LeanCloudHandler::GetInstance().*handler)(*message);
  } catch (...) {
    UtilLog::LogError("msg in queue error ");
    UtilLog::LogCaught();
  }
}

}  // namespace

void LeanCloudReceiver::ReceiveMsg(const std::string& arg) {
  LeanCloudChatSystemManager::GetInstance().MsgQueue.Push({QueuedText::Source::Native, arg, "", ""});
}

void LeanCloudReceiver::Awake() {
  Mirel::Data::NetIO::ProtocolConstant::Instance().cid = std::to_string(Edition::CID());
  if (instance_) return engine::Destroy(Owner());  // the login scene has been loaded again
  instance_ = Ref<LeanCloudReceiver>(this);
  Owner()->KeepAcrossScenes();
}

void LeanCloudReceiver::Update() {
  LeanCloudChatSystemManager& manager = LeanCloudChatSystemManager::GetInstance();
  HandleOne(manager.MsgQueue, &LeanCloudHandler::ReceiveMsg);
  HandleOne(manager.UserMsgQueue, &LeanCloudHandler::ReceiveChatMsg);
}

void LeanCloudReceiver::Describe(engine::TypeInfo<LeanCloudReceiver>& type) {
  type.NativeMethod("ReceiveMsg", &LeanCloudReceiver::ReceiveMsg);
}

}  // namespace Tolvane
