#include "support/SampleSession.h"

#include <gtest/gtest.h>

#include "assets/servers/NetMsgRouter.h"
#include "engine/files/Options.h"
#include "model/player/ProtocolConstant.h"
#include "net/requests/RoleRequests.h"

namespace Tolvane {

using namespace Mirel::Data::NetIO;

SampleSession::SampleSession() {
  engine::Options::Set("offline.mode", "read");
  NetMsgRouter::Create(std::make_shared<Domain>());
  ProtocolConstant::Instance().RoleID = "7000001";
  Fetch({std::make_shared<RoleLoginLogic>(), std::make_shared<RoleGetRoleInfoLogic>()});
}

void SampleSession::Fetch(const Requests& requests) {
  auto sequence = std::make_shared<NetMsgSeq>(true);
  sequence->AddOneStep(requests);
  sequence->StartSendMsg();
  world.Steps(10);
  EXPECT_TRUE(sequence->IsComplete());
}

}  // namespace Tolvane
