// Opens web pages.
#pragma once

#include <string>

#include "core/Function.h"

namespace Tolvane {

class WebView;
struct WebViewMessage;

struct UtilWebViewHelp {
  // Over the game, or in the browser, where there is no view. Only web addresses are opened. The view closes when its
  // page sends a message or the player has enough of it, and then calls back.
  static Ref<WebView> ShowWeb(const std::string& sUrl, bool sIsOpenIn, Function sCloseHD = {});
  static void Clear();  // closes those that lie over the game, without calling back

  static void listenerErrorReceived(Ref<WebView> webView, int errorCode, const std::string& errorMessage);
};

}  // namespace Tolvane
