#include "ui/widgets/WebView.h"

#include "engine/content/Resources.h"
#include "engine/native/Device.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/UtilWebViewHelp.h"

namespace Tolvane {

Ref<WebView> WebView::Open(const std::string& url) {
  Ref<WebView> view = engine::Instantiate(engine::Resources::Load<WebView>("ui/webView"));
  if (!view) return nullptr;
  view->Owner()->SetName("Web View");
  view->url_ = url;
  view->address->SetText(engine::TextLayout::Escape(url));
  return view;
}

void WebView::OnEnable() { UIWindowsManager::GetInstance().Open(this, {this, &WebView::btnClose}); }
void WebView::OnDisable() { UIWindowsManager::GetInstance().Close(*this); }

void WebView::OnFocus(bool) { UtilWebViewHelp::Clear(); }

void WebView::btnOpen() { engine::Device::OpenUrl(url_); }
void WebView::btnClose() { OnShouldClose(this); }

void WebView::Describe(engine::TypeInfo<WebView>& type) {
  FIELDS(address);
  METHODS(btnOpen, btnClose);
}

}  // namespace Tolvane
