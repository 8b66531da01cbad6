// The box above all screens: it waits for pending requests, offers to send them again or to restart, and shows tips.
#pragma once

#include "core/Provided.h"
#include "net/NetworkBox.h"

namespace Tolvane::Mirel::View::Panel {

class CommonTipsBox;
class CommonWaitingBox;

// NetworkAlertUI decides what it shows.
class NetworkWatingBoxBase : public engine::Component, public NetworkBox {
 public:
  enum class BoxState { none, wait, timeout, restart };
  static constexpr float maxWaitTime = 30;  // seconds

  BoxState GetBoxState() const { return boxState_; }
  bool IsBlockingUser() const override { return boxState_ >= BoxState::timeout; }

  // A request for a state that is not above the current one is ignored. While a fight can go on without the server,
  // only `restart` shows; the others wait for its end, if a request is still pending then.
  void ShowWait(bool isShow) override;  // until no request is pending; after maxWaitTime it offers to send them again
  void StartCountDown();                // waits visibly if a request is still pending after four seconds
  void ShowTimeOut() override { Show(BoxState::timeout, true); }
  void ShowRestartGame(const std::string& title, const std::string& content, const std::string& code) override;
  void HideTimeOut();      // the state stays
  void CloseIfAnswered();  // done in each frame

  void ShowTips(const std::string& tipStr) override;
  void ShowMsgAlert(const std::string& title, const std::string& buttonName, const std::vector<UIAlertInfo>& lines,
                    Function listener) override;
  void ShowBlockAnima(float Delay) override;  // blocks all touches; with a delay above 0, for so many seconds
  void HideBlockAnima() override;
  void GoBackMainScene() override;  // from the screen of something that has closed

  void OnClickResendMsg();
  void OnClickRestartGame() override { RestartGame(*this); }
  static inline Provided<void(NetworkWatingBoxBase& box)> RestartGame;
  void Reset();              // closes what it shows
  static void LeaveLobby();  // ends its screens, requests and lessons, before another role enters

  Ref<CommonWaitingBox> WaitBox;
  Ref<CommonTipsBox> TipsBox;
  Ref<SceneObject> TimeOutBox, ReStartBox, WaitAnimaBlock;
  Ref<engine::Label> ReStartTitle, ReStartContant;
  // Those without an atlas get one when their box is shown.
  Ref<engine::Sprite> TipsBG, TipsIcon, WaitBG, WaitIcon;
  Ref<engine::Sprite> TimeOutBG, TimeOutTitle, TimeOutIcon, TimeOutBtn;
  Ref<engine::Sprite> RestartBG, RestartTitle, RestartIcon, RestartBtn;

  void Update() override;
  static void Describe(engine::TypeInfo<NetworkWatingBoxBase>& type);

 private:
  void Show(BoxState state, bool isShow);
  void ShowWaitIfPending();
  void ShowTimeOutAfterMaxWaitTime();

  BoxState boxState_ = BoxState::none;
  BoxState due_ = BoxState::none;  // when the fight is over
  bool hasRequests_ = false;       // some were pending when it was shown
};

}  // namespace Tolvane::Mirel::View::Panel
