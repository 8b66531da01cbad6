// What requests need of the box that tells the player about them.
#pragma once

#include <string>
#include <vector>

#include "core/Function.h"
#include "core/UIAlertInfo.h"

namespace Tolvane {

// NetworkWatingBoxBase implements it and explains it.
class NetworkBox {
 public:
  virtual void ShowWait(bool isShow) = 0;
  virtual void ShowTimeOut() = 0;
  virtual void ShowRestartGame(const std::string& title, const std::string& content, const std::string& code) = 0;
  virtual bool IsBlockingUser() const = 0;
  virtual void OnClickRestartGame() = 0;

  virtual void ShowTips(const std::string& tipStr) = 0;
  virtual void ShowMsgAlert(const std::string& title, const std::string& buttonName,
                            const std::vector<UIAlertInfo>& lines, Function listener) = 0;
  virtual void ShowBlockAnima(float Delay) = 0;
  virtual void HideBlockAnima() = 0;
  virtual void GoBackMainScene() = 0;

 protected:
  ~NetworkBox() = default;
};

}  // namespace Tolvane
