#include "tools/debug/tests/GameSocket.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;

// A listener on the loopback.
class Listener {
 public:
  explicit Listener(int port = 0) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(static_cast<uint16_t>(port));
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int again = 1;
    setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
    EXPECT_EQ(bind(socket_, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
    EXPECT_EQ(listen(socket_, 4), 0);
    socklen_t size = sizeof place;
    getsockname(socket_, reinterpret_cast<sockaddr*>(&place), &size);
    this->port = ntohs(place.sin_port);
  }
  ~Listener() { close(socket_); }

  std::string Receive(size_t count) const {
    const int connection = accept(socket_, nullptr, nullptr);
    std::string bytes(count, ' ');
    bytes.resize(static_cast<size_t>(std::max<ssize_t>(recv(connection, bytes.data(), count, MSG_WAITALL), 0)));
    close(connection);
    return bytes;
  }

  int port;

 private:
  int socket_ = socket(AF_INET, SOCK_STREAM, 0);
};

TEST(GameSocket, WritesBareBytesAndConnectsAgainAfterAFailure) {
  const engine::World world;
  engine::TestLog log;
  int port = 0;
  {
    const Listener listener;
    port = listener.port;
  }
  engine::Options::Set("debugLogPort", std::to_string(port));
  const Ref<GameSocket> socket = GameSocket::GetInstance();
  EXPECT_FALSE(socket->IsConnected());
  EXPECT_EQ(log.Count(), 1) << "one attempt";
  EXPECT_EQ(GameSocket::GetInstance(), socket);
  socket->SendMessage("lost");
  EXPECT_EQ(log.Count("can not send bytes buff to server, "), 1);

  const Listener listener(port);
  socket->SendMessage("abc");
  socket->SendMessage("def");
  EXPECT_EQ(listener.Receive(6), "abcdef");
}

TEST(GameSocketIO, EmitsMessagesAndOpensClosedSessionsAgain) {
  engine::World world;
  std::vector<std::string> sent;
  int sessions = 0;
  engine::Http::Answer([&](const engine::HttpRequest& request) -> engine::HttpReply {
    const std::string& url = request.Url();
    const size_t session = url.find("&sid=");
    if (session == url.npos) return {.body = fmt::format(R"(0{{"sid":"s{}"}})", ++sessions)};
    sent.push_back(url.substr(session + 5));
    return {.status = sent.size() == 2 ? 400 : 200};  // the first session has been closed meanwhile
  });
  GameSocketIO& socket = GameSocketIO::GetInstance();
  for (const char* text : {"abc", "def"}) {
    socket.SendMessage(text);
    world.Steps(6);
  }
  EXPECT_THAT(sent, ElementsAre("s1", "s1", "s2"));
}

}  // namespace
}  // namespace Tolvane
