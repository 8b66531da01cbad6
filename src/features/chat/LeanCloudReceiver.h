// Receives the native side's messages, and hands out what is queued for the main thread: in a frame one text and one
// chat line.
#pragma once

#include <string>

namespace Tolvane {

class LeanCloudReceiver : public engine::Component {
 public:
  void ReceiveMsg(const std::string& arg);  // the native side's entry

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<LeanCloudReceiver>& type);

 private:
  static inline Ref<LeanCloudReceiver> instance_;
};

}  // namespace Tolvane
