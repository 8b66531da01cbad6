// The base of the login screen's views.
#pragma once

#include <string>

#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane::Mirel::View::Panel {

class LoginFormal;
enum class LoginSubView;

struct IRegAndLoginView {
  virtual ~IRegAndLoginView() = default;
  virtual void Hide() = 0;
  virtual void Show() = 0;
  virtual void ShowTipsBox(const std::string& text) = 0;
};

// A view lies inactive in the login scene until LoginFormal::SwitchSubView shows it.
class RegAndLoginSubView : public CommonScenePanel, public IRegAndLoginView {
 public:
  void Hide() override { ClosePanel({}); }
  void Show() override { OpenPanel(nullptr); }
  void ShowTipsBox(const std::string& text) override;
  virtual void ReturnBack2PrevView() {}
  virtual void AssignUIEvent() {}  // wires the buttons, once

  void Awake() override;

 protected:
  void GoTo(LoginSubView next);  // unless the player has left this view before the reply
  void ShowTipOf(const std::string& messageKey);
  void RegisterGuest(Function onSuccess);  // does nothing while a request is pending
  // For lists. The first returns null if the template is missing.
  static Ref<SceneObject> AddEntry(const std::string& templatePath, Ref<SceneObject> list);
  static void RemoveEntries(Ref<SceneObject> list);

  Ref<LoginFormal> ctrl;
};

// On a button: tells the tutorial that a new role has been started.
class NewRoleStart : public engine::Component {
 public:
  void OnClick();
  static void Describe(engine::TypeInfo<NewRoleStart>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
