// Beside a camera: in a window narrower than the design it shows more above and below, and no less to the sides.
#pragma once

namespace Tolvane {

class KeepWidth : public engine::Component {
 public:
  float fieldOfView = 60;  // in a window of the design's shape

  void LateUpdate() override;
  static void Describe(engine::TypeInfo<KeepWidth>& type);
};

}  // namespace Tolvane
