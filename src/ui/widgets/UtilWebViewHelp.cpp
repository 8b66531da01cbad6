#include "ui/widgets/UtilWebViewHelp.h"

#include <optional>

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/native/Device.h"
#include "ui/widgets/WebView.h"

namespace Tolvane {
namespace {

struct OpenViews {
  std::unordered_map<Ref<WebView>, Function> views;  // with what is called when they close
};
auto& Views() { return engine::Services::Get<OpenViews>().views; }

// With everything escaped that an address cannot hold. None for anything but web pages.
std::optional<std::string> AbsoluteUri(const std::string& url) {
  std::string lower = engine::Text::Lower(url);
  if (!lower.starts_with("http://") && !lower.starts_with("https://")) return std::nullopt;
  std::string uri;
  for (unsigned char each : url) {
    bool fits = each > ' ' && each < 0x7F && !strchr("\"<>\\^`{|}", each);
    uri += fits ? std::string(1, static_cast<char>(each)) : fmt::format("%{:02X}", each);
  }
  return uri;
}

// For the log: a query may hold a player's phone number, e-mail address or token.
std::string WithoutQuery(const std::string& url) { return url.substr(0, url.find_first_of("?#")); }

void Close(Ref<WebView> view) {
  auto known = Views().extract(view);
  if (!known) return;
  engine::Destroy(view->Owner());
  known.mapped()();
}

void CloseOnMessage(Ref<WebView> view, const WebViewMessage& message) {
  Close(view);
  std::string text = fmt::format("{}\n{}\n{}\n", message.path, message.rawMessage, message.scheme);
  for (const auto& [key, value] : message.args) text += fmt::format("{} = {}\n", key, value);
  UtilLog::Log(text);
}

}  // namespace

Ref<WebView> UtilWebViewHelp::ShowWeb(const std::string& sUrl, bool sIsOpenIn, Function sCloseHD) {
  UtilLog::Log("OpenWeb sUrl = " + WithoutQuery(sUrl));
  if (sUrl.empty()) return nullptr;
  auto uri = AbsoluteUri(sUrl);
  if (!uri) {
    UtilLog::LogError("no web address: " + WithoutQuery(sUrl));
    return nullptr;
  }
  UtilLog::Log("OpenWeb sUrl 4 AbsoluteUri = " + WithoutQuery(*uri));
  if (!sIsOpenIn) {
    engine::Device::OpenUrl(*uri);
    return nullptr;
  }

  Ref<WebView> view = WebView::Open(*uri);
  if (!view) return nullptr;
  view->OnMessageReceived += &CloseOnMessage;
  view->OnShouldClose += &Close;
  Views()[view] = std::move(sCloseHD);
  return view;
}

void UtilWebViewHelp::Clear() {
  for (const auto& [view, close] : std::exchange(Views(), {})) {
    if (view) engine::Destroy(view->Owner());
  }
}

void UtilWebViewHelp::listenerErrorReceived(Ref<WebView> webView, int errorCode, const std::string& errorMessage) {
  engine::Log::Error("Error Url = {}", webView->Url());
  engine::Log::Error("ErrorCode {} >> {}", errorCode, errorMessage);
  if (auto view = Views().find(webView); view != Views().end()) std::exchange(view->second, {})();
}

}  // namespace Tolvane
