#include "support/TestSession.h"

#include "assets/servers/NetMsgRouter.h"
#include "engine/files/Options.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane {

TestSession::TestSession(engine::WorldOptions options) : world(std::move(options)) {
  engine::Options::Set("offline.mode", "");
  engine::Options::Set("game.errorCheck", "no reply");
  engine::Options::Set("account.signKey", "0123456789abcdef");
  auto addresses = std::make_shared<Domain>();
  addresses->Game = addresses->Account = addresses->Notice = server.Url();
  NetMsgRouter::Create(addresses);

  auto& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  session.BindZRPair("1", "7");
  session.Token = "secret";
}

void TestSession::Arrive() {
  world.WaitForWork();
  world.Step(0);
}

}  // namespace Tolvane
