// The model in the lobby's scenery that shows the state of the activity play.
#pragma once

#include <string>

namespace Tolvane {

// The animator's parameter "gotoTurn" brings the model near, and "gotoIdle" lets it make a small move.
class LiuLiAnimStateComponet : public engine::Component {
 public:
  void Open();  // shows the present state
  void GotoIdle(const std::string& state);
  void GotoIdleDelay();

  bool isOpen = false;
  bool isSettlement = false;  // it has ended, and rewards can be taken
  bool isPrevue = false;      // it is announced
  bool isDebug = false;       // the three above are set by hand
  Ref<SceneObject> blackboard;

  void Awake() override;
  static void Describe(engine::TypeInfo<LiuLiAnimStateComponet>& type);

 private:
  Ref<engine::Animator> anim_;
};

// Beside that animator: calls GotoIdle in each of its resting states.
class LiuLiAnimState : public engine::Component {
 public:
  void Awake() override;
  void OnStateEnter(const std::string& state);
};

}  // namespace Tolvane
