// The parts of an older update screen.
#pragma once

namespace Tolvane {

// Not used by the code; content may still refer to it.
class UpdateMain : public engine::Component {
 public:
  Ref<engine::Sprite> slider;
  Ref<SceneObject> thumb, MessageBox, sliderBox, Step1, Step2, Step3, Step4;

  static void Describe(engine::TypeInfo<UpdateMain>& type);
};

}  // namespace Tolvane
