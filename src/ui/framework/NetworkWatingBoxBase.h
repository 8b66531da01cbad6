// The box above all screens: it waits for pending requests, offers to send them again or to restart, and shows tips.
// Incomplete: a restart does not clear the screens.
#pragma once

#include <string>

namespace engine {
class Label;
}

namespace Tolvane::Mirel::View::Panel {

// NetworkAlertUI decides what it shows.
class NetworkWatingBoxBase : public engine::Component {
 public:
  enum class BoxState { none, wait, timeout, restart };
  BoxState GetBoxState() const { return boxState_; }

  // A state that is not above the present one is left out.
  void ShowWait(bool isShow);  // until no request is pending; after 30 seconds it offers to send them again
  void ShowTimeOut();
  void ShowRestartGame(const std::string& title, const std::string& content, const std::string& code);

  void ShowTips(const std::string& tipStr);  // for a second
  void ShowBlockAnima(float delay);          // holds all touches; above 0: only so many seconds
  void HideBlockAnima();

  void OnClickResendMsg();
  void OnClickRestartGame();

  Ref<SceneObject> WaitBox, TimeOutBox, ReStartBox, TipsBox, WaitAnimaBlock;
  Ref<engine::Label> ReStartTitle, ReStartContant, TipsLabel;

  void Update() override;
  static void Describe(engine::TypeInfo<NetworkWatingBoxBase>& type);

 private:
  bool Enter(BoxState state);
  void CloseAll();
  void OnMaxWaitTime();
  void HideTips();

  BoxState boxState_ = BoxState::none;
};

}  // namespace Tolvane::Mirel::View::Panel
