// Sends trace texts off the device while the game runs.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace engine {
class HttpRequest;
}

namespace Tolvane {

class GameSocket;
class GameSocketIO;

// Keeps the senders on an object that outlives all scenes.
struct GameInitializer {
  static constexpr const char* InsitializerName = "GameInitializer";

  static GameInitializer& GetInstance();
  void Init();

  Ref<SceneObject> initObj;
  Ref<GameSocket> socket;

 private:
  void AddComponents(SceneObject& obj);
};

// To a listener on the device itself, over TCP: the bytes of the texts, with nothing between them.
class GameSocket : public engine::Component {
 public:
  static constexpr const char* serverIP = "127.0.0.1";
  static int port();  // 8888; the option "debugLogPort"

  static Ref<GameSocket> GetInstance();  // the first call connects
  void Connect();                        // with a new socket
  bool IsConnected() const { return socket_ >= 0; }
  void SendMessage(const std::string& content);  // connects first when there is no connection
  void SendMessage(const nlohmann::ordered_json& content);

  void OnDestroy() override { Close(); }

 private:
  void Close();

  int socket_ = -1;
};

// To a log server on the developers' network, as socket.io events: "message" with the device's address, "|" and the
// text. It speaks the protocol's plain HTTP form and opens a new session when the last one has been closed.
class GameSocketIO : public engine::Object {
 public:
  static constexpr const char *MESSAGE_SEND = "message", *MESSAGE_CONTROL = "control";
  static constexpr const char *SOCKET_IO_SERVE = "/socket.io/", *SPLIT_SYMBOL = "|";
  static constexpr int PORT = 8888;
  static std::string SERVER();  // the option "debugLogServer"

  static GameSocketIO& GetInstance();
  void Start();
  void SendMessage(const std::string& message);
  static std::string GetIP();  // the last address of the device's own name

 private:
  void Open();
  void OnOpened(engine::HttpRequest& reply);
  void Flush();
  void OnSent(engine::HttpRequest& reply);
  std::string Address() const;

  bool isStarted_ = false;
  std::string session_;                           // "": none
  std::vector<std::string> waiting_, underWay_;   // packets
  std::shared_ptr<engine::HttpRequest> request_;  // the one under way
};

}  // namespace Tolvane
