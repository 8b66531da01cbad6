// The developers' overlay that shows the log while its component is enabled.
// Incomplete: draws nothing.
#pragma once

namespace Tolvane {

class LogView : public engine::Component {
 public:
  static void ToggleExistedView() {
    if (last_) last_->SetEnabled(!last_->Enabled());
  }

  void Awake() override { last_ = this; }

 private:
  static inline Ref<LogView> last_;
};

}  // namespace Tolvane
