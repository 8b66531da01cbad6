// A call or chat on the phone, line by line.
// Incomplete: shows nothing.
#pragma once

#include <string>

namespace Tolvane::Mirel::Guide::Content {

class PhoneDialogLayer : public engine::Component {
 public:
  void Begin(int x, int y) { isRunning_ = true; }
  void Move(int x, int y) {}
  void Speak(const std::string& word) {}
  void End() { isRunning_ = false; }
  void Clear() {}
  bool GetIsRunning() const { return isRunning_; }
  bool GetIsRunningAnim() const { return false; }
  void LetInstantFinish() {}

 private:
  bool isRunning_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
