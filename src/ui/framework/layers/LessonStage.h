// Moves the lessons' stage along with the player, into battles and back.
#pragma once

namespace Tolvane {

// The base class of Stage, which has the layers on which lessons are presented.
class LessonStage : public engine::Component {
 public:
  static inline Ref<LessonStage> current;  // null before the lobby has made it

  void MoveIntoMainUICamera() { MoveTo(engine::Find("/UI Root (3D)")); }    // below the lobby's root
  void MoveIntoBattleUICamera() { MoveTo(engine::Find("/UI Root (3D)")); }  // below the battle HUD's root
  void MoveIntoRoot();                                                      // so that it survives a scene load

 private:
  void MoveTo(Ref<SceneObject> parent);
};

}  // namespace Tolvane
