#include "support/LocalServer.h"

#include <arpa/inet.h>
#include <fmt/core.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

std::string Decode(std::string_view text, bool plusIsBlank) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '%' && i + 2 < text.size()) {
      decoded += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
      i += 2;
    } else {
      decoded += plusIsBlank && text[i] == '+' ? ' ' : text[i];
    }
  }
  return decoded;
}

void Send(int connection, std::string_view bytes) {
  while (!bytes.empty()) {
    ssize_t sent = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent <= 0) return;
    bytes.remove_prefix(sent);
  }
}

}  // namespace

std::string LocalServer::Request::Field(const std::string& name) const {
  auto field = std::ranges::find(form, name, &std::pair<std::string, std::string>::first);
  return field == form.end() ? "" : field->second;
}

LocalServer::LocalServer() : listener_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  setenv("no_proxy", "127.0.0.1", 1);  // no other machine finds this server
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  if (bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener_, 64) != 0) {
    throw std::runtime_error("cannot serve on this machine");
  }
  getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
  port_ = ntohs(address.sin_port);
  accepts_ = std::thread([this] { Accept(); });
}

LocalServer::~LocalServer() {
  {
    std::lock_guard lock(mutex_);
    ending_ = true;
    for (int connection : connections_) shutdown(connection, SHUT_RDWR);
  }
  shutdown(listener_, SHUT_RDWR);
  changed_.notify_all();
  accepts_.join();
  for (std::thread& talk : talks_) talk.join();
  for (int connection : connections_) close(connection);
  close(listener_);
}

std::string LocalServer::Url(const std::string& path) const {
  return fmt::format("http://127.0.0.1:{}{}", port_, path);
}

void LocalServer::Answer(const std::string& path, Reply reply) {
  std::lock_guard lock(mutex_);
  replies_[path] = std::move(reply);
}

void LocalServer::Answer(std::function<Reply(const Request&)> answer) { answer_ = std::move(answer); }

void LocalServer::Serve(const std::string& folder) {
  std::lock_guard lock(mutex_);
  folder_ = folder;
}

std::vector<LocalServer::Request> LocalServer::Requests() const {
  std::lock_guard lock(mutex_);
  return requests_;
}

std::vector<LocalServer::Request> LocalServer::WaitForRequests(size_t count) {
  std::unique_lock lock(mutex_);
  if (!changed_.wait_for(lock, std::chrono::seconds(60), [&] { return requests_.size() >= count; })) {
    throw std::runtime_error(fmt::format("only {} of {} requests came", requests_.size(), count));
  }
  return requests_;
}

void LocalServer::Accept() {
  while (true) {
    int connection = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
    std::lock_guard lock(mutex_);
    if (connection >= 0) connections_.push_back(connection);
    if (ending_ || connection < 0) return;
    talks_.emplace_back([this, connection] { Talk(connection); });
  }
}

// One request a connection.
void LocalServer::Talk(int connection) {
  std::optional<Request> request = Read(connection);
  if (!request) return;
  Reply reply = answer_ ? answer_(*request) : ReplyTo(*request);
  {
    std::unique_lock lock(mutex_);
    requests_.push_back(*request);
    changed_.notify_all();
    auto isEnding = [this] { return ending_; };
    if (reply.silent) changed_.wait(lock, isEnding);
    if (changed_.wait_for(lock, std::chrono::duration<float>(reply.delay), isEnding)) return;
  }
  if (reply.meanwhile) reply.meanwhile();
  std::string_view body = *reply.body;
  Send(connection, fmt::format("HTTP/1.1 {} Reply\r\nContent-Length: {}\r\nConnection: {}\r\n{}\r\n", reply.status,
                               body.size(), reply.rests ? "keep-alive" : "close", reply.headers));
  if (request->method != "HEAD") Send(connection, reply.cut < 0 ? body : body.substr(0, reply.cut));
  if (reply.rests) Read(connection);
  shutdown(connection, SHUT_WR);
}

std::optional<LocalServer::Request> LocalServer::Read(int connection) const {
  std::string bytes;
  auto readMore = [&] {
    char buffer[65536];
    ssize_t count = recv(connection, buffer, sizeof buffer, 0);
    if (count > 0) bytes.append(buffer, count);
    return count > 0;
  };
  size_t end;
  while ((end = bytes.find("\r\n\r\n")) == bytes.npos) {
    if (!readMore()) return {};
  }

  Request request;
  auto firstLine = Text::Split(bytes.substr(0, bytes.find("\r\n")), " ");
  if (firstLine.size() != 3) return {};
  size_t query = std::min(firstLine[1].find('?'), firstLine[1].size());
  request.method = firstLine[0];
  request.path = Decode(firstLine[1].substr(0, query), false);
  request.query = firstLine[1].substr(query);
  request.headers = bytes.substr(bytes.find("\r\n") + 2, end - bytes.find("\r\n"));

  std::string headers = Text::Lower(request.headers);
  size_t length = headers.find("content-length:");
  size_t size = length == headers.npos ? 0 : std::stoul(headers.substr(length + 15));
  while (bytes.size() < end + 4 + size) {
    if (!readMore()) return {};
  }
  request.body = bytes.substr(end + 4, size);
  if (headers.find("x-www-form-urlencoded") == headers.npos || request.body.empty()) return request;
  for (const std::string& pair : Text::Split(request.body, "&")) {
    size_t equals = std::min(pair.find('='), pair.size());
    request.form.emplace_back(Decode(pair.substr(0, equals), true),
                              Decode(pair.substr(std::min(equals + 1, pair.size())), true));
  }
  return request;
}

LocalServer::Reply LocalServer::ReplyTo(const Request& request) {
  std::lock_guard lock(mutex_);
  auto canned = replies_.find(request.path);
  Reply reply = canned == replies_.end() ? Reply{} : canned->second;
  if (reply.body) return reply;
  auto file = folder_.empty() ? std::nullopt : Files::Inside(folder_, request.path.substr(1));
  if (file) reply.body = Files::Read(*file);
  if (reply.body) return reply;
  if (canned == replies_.end()) reply.status = 404;
  reply.body = "";
  return reply;
}

}  // namespace engine
