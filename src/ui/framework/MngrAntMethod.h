// Shows what follows an event, such as rewards, one after the other.
#pragma once

namespace Tolvane {

class MngrAntMethod : public engine::Component {
 public:
  static Ref<MngrAntMethod> instance();

  bool Run() const { return isRun_; }
  void SetRun(bool run) { isRun_ = run; }  // false: what is queued waits

 private:
  bool isRun_ = true;
};

}  // namespace Tolvane
