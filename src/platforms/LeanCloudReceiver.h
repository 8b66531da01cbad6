// Receives the native side's messages and hands them to their bridges, one a frame.
// Incomplete: routes only the replies of the platform logins; no chat, mail, payment or update messages.
#pragma once

#include <deque>
#include <string>

namespace Tolvane {

class LeanCloudReceiver : public engine::Component {
 public:
  void ReceiveMsg(const std::string& arg) { MsgQueue.push_back(arg); }

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<LeanCloudReceiver>& type);

 private:
  static inline Ref<LeanCloudReceiver> _instance;
  std::deque<std::string> MsgQueue;
};

}  // namespace Tolvane
