#include "tools/debug/tests/GameSocket.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <nlohmann/json.hpp>
#include <system_error>

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"

namespace Tolvane {
namespace {

std::string LastSocketError() { return std::generic_category().message(errno); }

// The packets of the protocol, fourth revision.
constexpr char kPacketEnd = '\x1e';
constexpr const char *kJoinPacket = "40", *kEventPacket = "42";

}  // namespace

// The object

GameInitializer& GameInitializer::GetInstance() {
  GameInitializer& instance = engine::Services::Get<GameInitializer>();
  instance.Init();
  return instance;
}

void GameInitializer::Init() {
  if (initObj) return;
  initObj = engine::Find(std::string("/") + InsitializerName);
  if (!initObj) initObj = SceneObject::Create(InsitializerName);
  initObj->KeepAcrossScenes();
  AddComponents(*initObj);
}

void GameInitializer::AddComponents(SceneObject& obj) { socket = obj.Add<GameSocket>(); }

// TCP

int GameSocket::port() { return static_cast<int>(engine::Options::Number("debugLogPort", 8888)); }

Ref<GameSocket> GameSocket::GetInstance() {
  struct Current {
    Ref<GameSocket> socket;
  };
  Ref<GameSocket>& current = engine::Services::Get<Current>().socket;
  if (current) return current;
  current = GameInitializer::GetInstance().socket;
  current->Connect();
  return current;
}

void GameSocket::Connect() {
  Close();
  socket_ = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  sockaddr_in endPoint{};
  endPoint.sin_family = AF_INET;
  endPoint.sin_port = htons(static_cast<uint16_t>(port()));
  inet_pton(AF_INET, serverIP, &endPoint.sin_addr);
  if (socket_ >= 0 && connect(socket_, reinterpret_cast<sockaddr*>(&endPoint), sizeof endPoint) == 0) return;
  UtilLog::LogError(LastSocketError());
  Close();
}

void GameSocket::SendMessage(const std::string& content) {
  if (!IsConnected()) Connect();
  for (std::string_view rest = content; !rest.empty();) {
    const ssize_t sent = send(socket_, rest.data(), rest.size(), MSG_NOSIGNAL);
    if (sent < 0) {
      UtilLog::Log("can not send bytes buff to server, {}", LastSocketError());
      return Close();
    }
    rest.remove_prefix(static_cast<size_t>(sent));
  }
}

void GameSocket::SendMessage(const nlohmann::ordered_json& content) { SendMessage(engine::WriteJson(content)); }

void GameSocket::Close() {
  if (socket_ >= 0) close(socket_);
  socket_ = -1;
}

// socket.io

std::string GameSocketIO::SERVER() { return engine::Options::Text("debugLogServer", "127.0.0.1"); }

GameSocketIO& GameSocketIO::GetInstance() {
  GameSocketIO& instance = engine::Services::Get<GameSocketIO>();
  instance.Start();
  return instance;
}

void GameSocketIO::Start() {
  if (std::exchange(isStarted_, true)) return;
  UtilLog::Log(">>> connecting to log server ...");
  Open();
}

void GameSocketIO::SendMessage(const std::string& message) {
  if (!isStarted_) return UtilLog::LogError("logger socket.io is null ");
  const engine::Json event = {MESSAGE_SEND, GetIP() + SPLIT_SYMBOL + message};
  waiting_.push_back(kEventPacket + engine::WriteJson(event));
  if (request_) return;
  session_.empty() ? Open() : Flush();
}

std::string GameSocketIO::Address() const {
  return fmt::format("http://{}:{}{}?EIO=4&transport=polling", SERVER(), PORT, SOCKET_IO_SERVE);
}

void GameSocketIO::Open() {
  request_ = engine::HttpRequest::Create("GET", Address());
  request_->done = {this, &GameSocketIO::OnOpened};
  request_->Send();
}

// The reply is a packet of kind 0 with the session's record. Without a server the texts are dropped.
void GameSocketIO::OnOpened(engine::HttpRequest& reply) {
  const std::string& body = reply.Body();
  const auto record = reply.Status() == 200 && body.starts_with('0') ? engine::ParseJson(body.substr(1)) : std::nullopt;
  request_ = nullptr;
  if (!record || !record->is_object() || !record->contains("sid") || !record->at("sid").is_string())
    return waiting_.clear();
  session_ = record->at("sid").get<std::string>();
  waiting_.insert(waiting_.begin(), kJoinPacket);
  Flush();
}

void GameSocketIO::Flush() {
  if (waiting_.empty()) return;
  underWay_ = std::exchange(waiting_, {});
  request_ = engine::HttpRequest::Create("POST", Address() + "&sid=" + session_);
  request_->AddHeader("Content-Type", "text/plain;charset=UTF-8");
  request_->SetBody(engine::Text::Join(underWay_, std::string(1, kPacketEnd)));
  request_->done = {this, &GameSocketIO::OnSent};
  request_->Send();
}

void GameSocketIO::OnSent(engine::HttpRequest& reply) {
  const bool isTaken = reply.Status() == 200;
  request_ = nullptr;
  if (isTaken) return Flush();
  // The session has been closed: what it has not taken goes to a new one, unless that has just begun.
  session_.clear();
  const bool wasNew = underWay_.front() == kJoinPacket;
  if (!wasNew) waiting_.insert(waiting_.begin(), underWay_.begin(), underWay_.end());
  if (!waiting_.empty()) Open();
}

std::string GameSocketIO::GetIP() {
  char name[256] = {};
  if (gethostname(name, sizeof name - 1) != 0) return "";
  addrinfo wanted{}, *found = nullptr;
  wanted.ai_socktype = SOCK_STREAM;
  if (getaddrinfo(name, nullptr, &wanted, &found) != 0) return "";
  char text[NI_MAXHOST] = {};
  for (const addrinfo* each = found; each; each = each->ai_next)
    getnameinfo(each->ai_addr, each->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
  freeaddrinfo(found);
  return text;
}

}  // namespace Tolvane
