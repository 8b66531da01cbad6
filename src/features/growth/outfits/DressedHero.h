// Puts the hero's figure into the outfit that the player has chosen. It stands beside the figure's Animator.
#pragma once

namespace Tolvane {

class DressedHero : public engine::Component {
 public:
  void OnEnable() override;  // the outfit may have changed while the figure was not shown

 private:
  int64_t worn_ = 0;
};

}  // namespace Tolvane
