// The two things in the lobby that move by themselves: the lead character and the activity's model.
// Incomplete: only what the main screen calls; neither reacts.
#pragma once

namespace Tolvane {

class HeroInteraction : public engine::Component {
 public:
  void SetMouseEnabled(bool enabled) {}  // switches the touch regions
};

class LiuLiAnimStateComponet : public engine::Component {
 public:
  void Open() {}  // shows the state of the activity play
};

}  // namespace Tolvane
