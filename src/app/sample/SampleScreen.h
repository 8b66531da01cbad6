// The sample scene's manager: fills its list, plays its music and answers its controls.
#pragma once

#include "engine/scene/Component.h"

namespace Tolvane {

class SampleScreen : public engine::Component {
 public:
  Ref<engine::Grid> list;
  Ref<SceneObject> cell;  // its children: "icon" and "number"
  int cellCount = 500;
  Asset<engine::AudioClip> song;
  Ref<engine::Slider> volume;
  Ref<engine::TextInput> name;
  Ref<engine::Label> greeting;

  void Awake() override;
  void Start() override;
  void OnVolume();
  void OnName();
  static void Describe(engine::TypeInfo<SampleScreen>& type);

 private:
  void AddCell(int number);
};

}  // namespace Tolvane
