// A player who is signed in, for tests of requests.
#pragma once

#include <string>

#include "engine/app/World.h"
#include "support/LocalServer.h"

namespace Tolvane {

//   TestSession session;
//   session.server.Answer("/GetServerTime", {.body = reply});
//   ProtocolManager::GetInstance().SendNormalMassage(request);
//   session.Arrive();
class TestSession {
 public:
  explicit TestSession(
      engine::WorldOptions options = {});  // role 7 with the token "secret"; the server's check text is "no reply"

  void Arrive();  // until all requests under way are answered

  engine::LocalServer server;  // of the game, the accounts and the notices
  engine::World world;
};

}  // namespace Tolvane
