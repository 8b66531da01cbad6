// A figure that stands on a board in a pose, which a graph chooses.
#pragma once

namespace Tolvane {

class RolePose : public engine::Component {
 public:
  static Ref<RolePose> Create(int64_t id, Ref<SceneObject> parent);  // null if the figure cannot be loaded
  void Init(int64_t id);

  Ref<engine::GraphOwner> fmsOwner;
  Ref<engine::Blackboard> blackboard;
  Ref<engine::Animator> anim;

  void Awake() override;
};

}  // namespace Tolvane
