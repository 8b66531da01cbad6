// The component on the model of a skill's cut-in.
#pragma once

#include <string_view>

namespace Tolvane {

// Offers to skip the cut-in after a second, and ends it at the animation event "anim_end".
class CallSkillAnimUnit : public engine::Component {
 public:
  virtual void InitEvents();
  void onEvent(std::string_view evtName, Ref<SceneObject> go);
  void skip();

  void Awake() override { InitEvents(); }
  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  void End();

  float time_ = 0;  // since it was shown
  bool isSkip_ = false;
};

}  // namespace Tolvane
