#include "assets/servers/HTTP.h"

#include <unordered_map>

#include "config/ManagerOfflineIO.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "engine/http/Http.h"

namespace Tolvane {
namespace {

using engine::HttpRequest;
using engine::HttpState;

struct InFlight {
  HTTP::Response response;
  std::string tag;
  int timeouts = 0;
  std::string downloaded;
};

struct State {
  std::unordered_map<HttpRequest*, InFlight> dic;
  int replyStatus = 0;
};

State& Running() { return engine::Services::Get<State>(); }

void HandOver(const InFlight& request, const std::string& body, const std::string& url, int status) {
  struct Status {
    explicit Status(int status) { Running().replyStatus = status; }
    ~Status() { Running().replyStatus = 0; }
  } during(status);
  request.response->OnData(body, url, HTTP::HTTP_REQUEST_TYPE_GET, request.tag);
}

void Fail(const InFlight& request) {
  if (auto detail = std::dynamic_pointer_cast<IHTTPDetailResponse>(request.response)) detail->OnError("F10");
}

void OnRequestFinished(HttpRequest& request) {
  auto& dic = Running().dic;
  auto place = dic.find(&request);
  if (place == dic.end()) return;
  for (const std::string& fragment : request.TakeFragments()) place->second.downloaded += fragment;
  const HttpState state = request.State();
  if (state == HttpState::Processing) return;

  const bool timedOut = state == HttpState::TimedOut || state == HttpState::ConnectionTimedOut;
  if (timedOut && ++place->second.timeouts < HTTP::count) {
    place->second.downloaded.clear();
    request.Send();
    return;
  }

  const InFlight ended = std::move(place->second);
  dic.erase(place);
  if (state == HttpState::Finished) {
    HandOver(ended, request.fragmentSize > 0 ? ended.downloaded : request.Body(), request.Url(), request.Status());
  } else if (!timedOut) {
    UtilLog::LogWarning("No reply: {}", request.Error());
    Fail(ended);
  } else if (auto detail = std::dynamic_pointer_cast<IHTTPDetailResponse>(ended.response)) {
    detail->OnTimeOut(state);
  }
}

void Send(HttpRequest& request, HTTP::Response response, const std::string& tag) {
  request.timeout = HTTP::timeoutTime;
  request.done = &OnRequestFinished;
  request.Send();
  if (response)
    Running().dic[&request] = {std::move(response), tag};
  else
    UtilLog::LogWarning("No Http response handler");
}

// Delivers a stored reply, no earlier than a server could.
void Replay(const std::string& url, HTTP::Response response, const std::string& tag) {
  if (!response) return;
  engine::MainThread::Post([request = InFlight{std::move(response), tag}, url] {
    if (auto reply = ManagerOfflineIO::readData(HTTP::HTTP_REQUEST_TYPE_GET, url))
      HandOver(request, *reply, url, 0);
    else
      Fail(request);
  });
}

}  // namespace

void HTTP::GET(const std::string& url, Response response, const std::string& tag, bool disableCache) {
  if (ManagerOfflineIO::isRead()) return Replay(url, std::move(response), tag);
  auto request = HttpRequest::Create(HTTP_REQUEST_TYPE_GET, url);
  request->bypassCache = disableCache;
  Send(*request, std::move(response), tag);
}

void HTTP::POST(const std::string& url, const Parameters& paramDic, Response response, const std::string& tag) {
  auto request = HttpRequest::Create(HTTP_REQUEST_TYPE_POST, url);
  for (const auto& [name, value] : paramDic) {
    if (value) request->AddField(name, *value);
  }
  Send(*request, std::move(response), tag);
}

void HTTP::Download(const std::string& url, Response response, const std::string& tag) {
  if (ManagerOfflineIO::isRead()) return Replay(url, std::move(response), tag);
  auto request = HttpRequest::Create(HTTP_REQUEST_TYPE_GET, url);
  request->bypassCache = true;
  request->fragmentSize = 1 << 20;
  Send(*request, std::move(response), tag);
}

bool HTTP::IsUnderWay(const IHTTPResponse& response) {
  return std::ranges::any_of(Running().dic, [&](const auto& each) { return each.second.response.get() == &response; });
}

void HTTP::Forget(const IHTTPResponse& response) {
  std::erase_if(Running().dic, [&](const auto& each) {
    if (each.second.response.get() != &response) return false;
    each.first->Abort();
    return true;
  });
}

int HTTP::ReplyStatus() { return Running().replyStatus; }

std::string HTTP::FullFillURL(const std::string& url) {
  const std::string trimmed = engine::Text::Trim(url);
  return trimmed.starts_with(HTTPTag) || trimmed.starts_with("https://") ? url : HTTPTag + trimmed;
}

}  // namespace Tolvane
