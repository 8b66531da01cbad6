// What requests need of the box above all screens, which tells the player about them.
#pragma once

#include <string>
#include <vector>

#include "core/Function.h"
#include "core/UIAlertInfo.h"

namespace Tolvane {

// The base class of NetworkWatingBoxBase. NetworkAlertUI decides what it shows.
class NetworkBox {
 public:
  virtual void ShowWait(bool isShow) = 0;  // until no request is pending; `isShow`: visibly
  virtual void ShowTimeOut() = 0;          // offers to send them again
  virtual void ShowRestartGame(const std::string& title, const std::string& content, const std::string& code) = 0;
  virtual bool IsBlockingUser() const = 0;  // one of the last two waits for an answer
  virtual void OnClickRestartGame() = 0;    // also without such a question

  virtual void ShowTips(const std::string& tipStr) = 0;
  virtual void ShowMsgAlert(const std::string& title, const std::string& buttonName,
                            const std::vector<UIAlertInfo>& lines, Function listener) = 0;
  virtual void ShowBlockAnima(float Delay) = 0;  // holds all touches; with a delay above 0 only so many seconds
  virtual void HideBlockAnima() = 0;
  virtual void GoBackMainScene() = 0;  // from the screen of something that the server has closed

 protected:
  ~NetworkBox() = default;
};

}  // namespace Tolvane
