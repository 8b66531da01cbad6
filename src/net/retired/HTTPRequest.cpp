#include "net/retired/HTTPRequest.h"

#include "config/StreamingAssetReader.h"
#include "config/retired/PropertyFile.h"
#include "core/UtilLog.h"
#include "core/retired/ScriptEngine.h"
#include "engine/http/Http.h"

namespace Tolvane {
namespace {

constexpr const char *kGet = HTTP::HTTP_REQUEST_TYPE_GET, *kPost = HTTP::HTTP_REQUEST_TYPE_POST;

void Send(engine::HttpRequest& request, const char* type, HTTP::Response response, const std::string& tag) {
  request.timeout = 0;
  request.done = [=](engine::HttpRequest& ended) {
    if (!ended.Error().empty()) UtilLog::LogError("Network HTTP {} Error:{}", type, ended.Error());
    if (response) response->OnData(ended.Body(), ended.Url(), type, tag);
  };
  request.Send();
}

}  // namespace

void HTTPRequest::GET(const std::string& URL, HTTP::Response response, const std::string& tag) {
  if (useVisualServer) return HTTPVisualServer::DispatchHandler(response, URL, kGet, {}, tag);
  Send(*engine::HttpRequest::Create(kGet, URL), kGet, std::move(response), "");
}

void HTTPRequest::POST(const std::string& URL, const std::string& content, HTTP::Response response,
                       const std::string& tag) {
  if (useVisualServer) return HTTPVisualServer::DispatchHandler(response, URL, kPost, {}, tag);
  auto request = engine::HttpRequest::Create(kPost, URL);
  request->AddHeader("Content-Type", "application/x-www-form-urlencoded");
  request->SetBody(content);
  Send(*request, kPost, std::move(response), tag);
}

void HTTPRequest::POST(const std::string& URL, const HTTP::Parameters& keyValues, HTTP::Response response,
                       const std::string& tag) {
  if (useVisualServer) return HTTPVisualServer::DispatchHandler(response, URL, kPost, keyValues, tag);
  auto request = engine::HttpRequest::Create(kPost, URL);
  for (const auto& [name, value] : keyValues) {
    if (value) request->AddField(name, *value);
  }
  Send(*request, kPost, std::move(response), tag);
}

void HTTPVisualRequest::SetAttribute(const std::string& key, const std::string& value) {
  if (attrs.Contains(key)) throw std::invalid_argument("the request already has an attribute \"" + key + '"');
  attrs.Set(key, value);
}

std::string HTTPVisualRequest::GetAttribute(const std::string& key) const {
  const std::string* value = attrs.Find(key);
  return value ? *value : "";
}

void HTTPVisualServer::DispatchHandler(const HTTP::Response& response, const std::string& URL, const std::string& type,
                                       const HTTP::Parameters& dic, const std::string& tag) {
  const auto replies = ResFile::ReadPropertyFile("VisualServer" + HTTPRequest::Instance().serverId, 2);
  const std::string key = URL + "#" + tag;
  std::string body;
  if (replies && replies->ContainsKey(key)) {
    const std::string& value = replies->GetProeprty(key);
    if (value.empty()) return;
    if (value[0] == '%')
      body = value.substr(1);
    else if (value[0] == '/')
      body = StreamingAssetReader::getInstance().GetTestFileAsStringBySAPath(value).value_or("");
    else
      body = DispatchToServlet(value, dic, type);
  }
  if (response) response->OnData(body, URL, type, tag);
}

std::string HTTPVisualServer::DispatchToServlet(const std::string& className, const HTTP::Parameters& dic,
                                                const std::string& type) {
  const ScriptEngineContext& scripts = ScriptEngine::GetInstance().LoadContext("VisualServer");
  const auto servlet = scripts.ExecuteNewFunc(className);
  if (!servlet) {
    UtilLog::LogError("no script answers as {}", className);
    return "";
  }
  HTTPVisualRequest request;
  HTTPVisualResponse response;
  for (const auto& [name, value] : dic) request.SetAttribute(name, value.value_or(""));
  scripts.ExecuteFuncWithParams(className, servlet.get(), type == kGet ? "DoGet" : "DoPost", {&request, &response});
  return scripts.ExecuteFunc(className, servlet.get(), "GetReponseContent").As<std::string>();
}

}  // namespace Tolvane
