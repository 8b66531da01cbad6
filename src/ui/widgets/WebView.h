// Stands where a web page would lie over the game: shows its address, and opens it in the browser.
#pragma once

#include <string>

namespace Tolvane {

// What a page tells the game by going to an address of the scheme that the view listens to.
struct WebViewMessage {
  std::string path, rawMessage, scheme;
  OrderedMap<std::string, std::string> args;
};

class WebView : public engine::Component {
 public:
  static Ref<WebView> Open(const std::string& url);
  const std::string& Url() const { return url_; }

  Signal<Ref<WebView>, const WebViewMessage&> OnMessageReceived;
  Signal<Ref<WebView>> OnShouldClose;  // the player has closed it

  Ref<engine::Label> address;
  void btnOpen();  // in the browser
  void btnClose();

  void OnEnable() override;
  void OnDisable() override;
  void OnFocus(bool focused) override;
  static void Describe(engine::TypeInfo<WebView>& type);

 private:
  std::string url_;
};

}  // namespace Tolvane
