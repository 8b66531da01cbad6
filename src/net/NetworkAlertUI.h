// Tells the player what goes wrong with requests. One box above all screens shows it: connecting, try again, restart.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Function.h"
#include "core/UIAlertInfo.h"

namespace engine {
enum class HttpState;
}
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}
namespace Tolvane::Mirel::View::Panel {
class NetworkWatingBoxBase;
}

namespace Tolvane {

struct NetworkAlertUI {
  // What a request's end means to the player.
  enum class ExceptionMode {
    loadIntoMainUI,       // any failure ends the session
    backGroundNoWarning,  // nobody is told
    loadIntoBattle,       // a time-out can be tried again, a failure ends the session
    sendNormalMsg         // a failure is only a tip, where it has a text
  };
  static void BindDelegate(Mirel::Data::NetIO::NetMsgBase& msg, ExceptionMode bindMode);
  static void UnbindDelegate(Mirel::Data::NetIO::NetMsgBase& msg);  // its end shows nothing any more

  // Boxes that wait for the player.
  static void ShowConnecting(bool isShow);  // waits for the pending requests; `isShow`: visibly
  static void ShowRetry();
  static void ShowRestart(const std::string& tag);  // by the code of a failure
  static void ShowRestart(const std::string& title, const std::string& content);
  static bool CheckIsBlockIngUser();  // one of the last two is open
  static void RestartGame();          // as its button does

  // Short tips.
  static void TryShowWarningTipBox(const std::string& text);
  static void TryShowWarningTipByTag(const std::string& tag);  // a key of the texts
  static void TryShowWarningTipByErrorCode(int code);

  // A window with one button.
  static void ShowMsgAlert(const std::string& title, const std::string& buttonName,
                           const std::vector<UIAlertInfo>& lines, Function listener);

  // Holds all touches; with a delay above 0 only so many seconds.
  static void ShowBlockAnima(float delay);
  static void HideBlockAnima();

  static Ref<Mirel::View::Panel::NetworkWatingBoxBase> GetBox();  // made when it is first needed
  static void Dispose();

  // What requests are bound to.
  static void ShowRestartOnError(const std::string& code);
  static void ShowRestartOnTimeOut(engine::HttpState state);
  static void ShowRestartOnFailed(const std::string& detail);
  static void ShowRetryOnError(int code);
  static void ShowRetryOnTimeOut(engine::HttpState state);
  static void HandleNormalMsgFailed(const std::string& detail);

  static void Describe(engine::TypeInfo<NetworkAlertUI>& type);
};

}  // namespace Tolvane
