// Widens a camera's view on screens that are narrower than the design's.
#pragma once

namespace Tolvane {

// Works once each time it is enabled, and then switches itself off.
class UIMainSenceAutoFlow : public engine::Component {
 public:
  void Update() override;

 private:
  float filedOfView_ = -1;  // the camera's own; -1 until it is read
};

}  // namespace Tolvane
