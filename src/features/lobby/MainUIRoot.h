// The root of the lobby: the parent of all its screens.
// Incomplete: only opens the main screen and goes back; no tutorial, view models, orders or platform calls.
#pragma once

namespace Tolvane {

class MainUIRoot : public engine::Component {
 public:
  void DoGoBackAction();
  void DoGoBackMain();
  void CheckToReceiveMail() {}  // nothing: mails are fetched with the rest

  // The markers and buildings of the two secret shops
  Ref<SceneObject> shop1;
  Ref<SceneObject> shop1Obj;
  Ref<SceneObject> shop2;
  Ref<SceneObject> shop2Obj;

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<MainUIRoot>& type);
};

}  // namespace Tolvane
