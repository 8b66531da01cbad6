// Short tips that rise in the middle of the battle screen.
#pragma once

#include <deque>
#include <string>
#include <vector>

namespace Tolvane {

class LabelTips : public engine::Component {
 public:
  void Open(const std::string& text);  // does nothing while all labels are in use, or too soon after the last tip
  void HideChild();                    // frees the oldest label
  void SetInput() { isCanInput_ = true; }

  std::vector<Ref<engine::Animator>> childList;  // the free labels; each has the state "Open"
  float inputTimeLimit = 0.5f;                   // seconds between two tips

  void Update() override;
  static void Describe(engine::TypeInfo<LabelTips>& type);

 private:
  std::deque<Ref<engine::Animator>> childQueue_;
  bool isCanInput_ = true;
};

}  // namespace Tolvane
