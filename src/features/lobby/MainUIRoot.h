// The root of the lobby: the parent of all its screens.
// Incomplete: only opens the main screen and goes back; no tutorial, view models, orders or platform calls.
#pragma once

namespace Tolvane {

class MainUIRoot : public engine::Component {
 public:
  void DoGoBackAction();
  void DoGoBackMain();
  void CheckToReceiveMail() {}  // nothing: mails are fetched with the rest

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<MainUIRoot>& type);
};

}  // namespace Tolvane
