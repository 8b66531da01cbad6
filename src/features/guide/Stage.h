// The layer on which lessons are presented.
// Incomplete: there is no stage yet.
#pragma once

namespace Tolvane::Mirel::Guide::Content {

class Stage : public engine::Component {
 public:
  static Ref<Stage> GetInstance() { return nullptr; }  // null between lessons

  static Ref<Stage> GetExistedInstance() { return nullptr; }

  void Init() {}
  void MoveIntoMainUICamera() {}    // under the lobby's root
  void MoveIntoRoot() {}            // so that it survives a scene load
  void MoveIntoBattleUICamera() {}  // under the battle HUD's root
};

}  // namespace Tolvane::Mirel::Guide::Content
