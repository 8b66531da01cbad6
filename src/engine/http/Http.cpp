#include "engine/http/Http.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpForm.h"

namespace engine {
namespace {

// What could end a line and so start a header of its own.
bool BreaksLine(std::string_view text) {
  return std::ranges::any_of(text, [](unsigned char c) { return (c < ' ' && c != '\t') || c == 0x7F; });
}

// What methods and the names of headers are made of.
bool IsToken(std::string_view text) {
  constexpr std::string_view kCharacters =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789!#$%&'*+-.^_`|~";
  return !text.empty() && text.find_first_not_of(kCharacters) == text.npos;
}

}  // namespace

std::shared_ptr<HttpRequest> HttpRequest::Create(std::string method, std::string url) {
  return std::shared_ptr<HttpRequest>(new HttpRequest(std::move(method), std::move(url)));
}

HttpRequest::HttpRequest(std::string method, std::string url) : method_(std::move(method)), url_(std::move(url)) {
  if (!IsToken(method_)) fault_ = "the method is no word";
}

HttpRequest::~HttpRequest() = default;

void HttpRequest::AddField(std::string name, std::string text) { form_.push_back({std::move(name), std::move(text)}); }

void HttpRequest::AddFile(std::string name, std::string fileName, Bytes bytes, std::string contentType) {
  if (BreaksLine(contentType)) fault_ = "a file's content type holds a line break";
  form_.push_back({std::move(name), std::move(bytes), std::move(fileName), std::move(contentType)});
}

void HttpRequest::SetBody(Bytes bytes) { bytes_ = std::move(bytes); }

void HttpRequest::AddHeader(const std::string& name, const std::string& value) {
  if (!IsToken(name))
    fault_ = "a header's name is no word";
  else if (BreaksLine(value))
    fault_ = "the header " + name + " holds a line break";
  else
    headers_.push_back(value.empty() ? name + ";" : name + ": " + value);
}

void HttpRequest::Send() {
  if (transfer_) return;
  transfer_ = MakeTransfer();
  fragments_.clear();
  Take({.state = HttpState::Queued});
  Services::Get<HttpClient>().Send(shared_from_this());
}

void HttpRequest::Abort() {
  if (transfer_) Services::Get<HttpClient>().Abort(*this);
}

HttpState HttpRequest::State() const {
  return state_ == HttpState::Queued && transfer_->connected ? HttpState::Processing : state_;
}

std::vector<Bytes> HttpRequest::TakeFragments() { return std::exchange(fragments_, {}); }

std::shared_ptr<HttpTransfer> HttpRequest::MakeTransfer() const {
  HttpForm form = bytes_ ? HttpForm{"application/octet-stream", *bytes_} : HttpForm::Of(form_);
  auto transfer = std::make_shared<HttpTransfer>();
  transfer->method = method_;
  transfer->url = url_;
  transfer->headers = headers_;
  if (bypassCache) transfer->headers.insert(transfer->headers.end(), {"Cache-Control: no-cache", "Pragma: no-cache"});
  auto isContentType = [](const std::string& header) { return Text::Lower(header).starts_with("content-type:"); };
  if (!form.bytes.empty() && std::ranges::none_of(headers_, isContentType))
    transfer->headers.push_back("Content-Type: " + form.contentType);
  transfer->headers.push_back("Expect:");  // sends a long body at once, as short ones
  transfer->body = std::move(form.bytes);
  transfer->timeout = timeout;
  transfer->connectTimeout = connectTimeout;
  transfer->fragmentSize = fragmentSize;
  return transfer;
}

void HttpRequest::Take(HttpNews news) {
  state_ = news.state;
  status_ = news.status;
  body_ = std::move(news.body);
  error_ = std::move(news.error);
  std::ranges::move(news.fragments, std::back_inserter(fragments_));
  if (state_ > HttpState::Processing) transfer_.reset();
}

void Http::Answer(std::function<HttpReply(const HttpRequest&)> answer) {
  Services::Get<HttpClient>().answer = std::move(answer);
}

void Http::Delay(std::function<float(const HttpRequest&)> delay) {
  Services::Get<HttpClient>().delay = std::move(delay);
}

}  // namespace engine
