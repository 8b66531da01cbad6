#include "engine/http/HttpClient.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

HttpNews NewsFrom(HttpReply reply, int fragmentSize) {
  if (!reply.error.empty()) return {.state = HttpState::Error, .error = std::move(reply.error)};
  HttpNews news{.state = HttpState::Finished, .status = reply.status};
  if (fragmentSize <= 0) {
    news.body = std::move(reply.body);
    return news;
  }
  for (size_t at = 0; at < reply.body.size(); at += fragmentSize)
    news.fragments.push_back(reply.body.substr(at, fragmentSize));
  return news;
}

}  // namespace

HttpClient::HttpClient()
    : network_([this](const std::shared_ptr<HttpTransfer>& transfer, HttpNews news) {
        Receive(transfer, std::move(news));
      }) {}

HttpClient::~HttpClient() {
  while (!underWay_.empty()) Abort(*underWay_.back().request);
}

void HttpClient::Send(std::shared_ptr<HttpRequest> request) {
  Sending sending{.request = request,
                  .transfer = request->transfer_,
                  .frame = Time::Frame(),
                  .sent = Time::Real(),
                  .heard = Time::Real()};
  if (!request->fault_.empty())
    sending.reply = HttpReply{.error = request->fault_};
  else if (answer)
    sending.reply = answer(*request);

  if (sending.reply)
    sending.transfer->connected = true;
  else
    network_.Start(sending.transfer);
  underWay_.push_back(std::move(sending));
}

void HttpClient::Abort(HttpRequest& request) {
  auto sending = std::ranges::find(underWay_, request.transfer_, &Sending::transfer);
  if (sending == underWay_.end()) return;
  Sending ended = std::move(*sending);
  underWay_.erase(sending);
  network_.Cancel(*ended.transfer);
  request.Take({.state = HttpState::Aborted});
}

void HttpClient::Step() {
  if (!Services::Has<HttpClient>()) return;
  auto& client = Services::Get<HttpClient>();
  // Whoever hears of one request may send and abort others: so each is sought anew.
  std::optional<HttpNews> news;
  auto hasNews = [&](Sending& sending) { return (news = client.NewsOf(sending)).has_value(); };
  while (true) {
    auto sending = std::ranges::find_if(client.underWay_, hasNews);
    if (sending == client.underWay_.end()) return;
    client.network_.Cancel(*sending->transfer);
    client.Tell(std::shared_ptr(sending->transfer), std::move(*news));
  }
}

std::optional<HttpNews> HttpClient::NewsOf(Sending& sending) const {
  const HttpTransfer& transfer = *sending.transfer;
  const double now = Time::Real() + kTimeGrace;
  if (sending.frame == Time::Frame()) return {};
  if (int64_t received = transfer.received; transfer.fragmentSize > 0 && received != sending.received) {
    sending.received = received;
    sending.heard = now;
  }

  auto passed = [&](double since, double limit) { return limit > 0 && now >= since + limit; };
  const bool connects = !transfer.connected && passed(sending.sent, transfer.connectTimeout);
  if (connects || passed(sending.heard, transfer.timeout)) return HttpNews{.state = transfer.TimedOut()};
  if (sending.reply && now >= sending.sent + sending.reply->delay)
    return NewsFrom(*sending.reply, transfer.fragmentSize);
  return {};
}

void HttpClient::Receive(const std::shared_ptr<HttpTransfer>& transfer, HttpNews news) {
  auto sending = std::ranges::find(underWay_, transfer, &Sending::transfer);
  const bool isWhole = news.state == HttpState::Finished && transfer->fragmentSize <= 0;
  if (!delay || !isWhole || sending == underWay_.end()) return Tell(transfer, std::move(news));
  sending->reply = HttpReply{.status = news.status, .body = std::move(news.body), .delay = delay(*sending->request)};
}

void HttpClient::Tell(const std::shared_ptr<HttpTransfer>& transfer, HttpNews news) {
  auto sending = std::ranges::find(underWay_, transfer, &Sending::transfer);
  if (sending == underWay_.end()) return;  // it came too late
  std::shared_ptr<HttpRequest> request = sending->request;
  if (news.state != HttpState::Processing) underWay_.erase(sending);
  request->Take(std::move(news));
  try {
    auto done = request->done;  // which may set another one
    done(*request);
  } catch (...) {
    Log::Caught();
  }
}

}  // namespace engine
