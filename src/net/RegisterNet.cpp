#include "engine/http/Http.h"
#include "engine/types/TypeRegistry.h"
#include "net/NetMsgBase.h"
#include "net/NetMsgField.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"

namespace Tolvane {

void RegisterNet(engine::TypeRegistry& types) {
  using engine::HttpState;
  types.AddEnum<HttpState>("HttpState", {{"Initial", HttpState::Initial},
                                         {"Queued", HttpState::Queued},
                                         {"Processing", HttpState::Processing},
                                         {"Finished", HttpState::Finished},
                                         {"Error", HttpState::Error},
                                         {"Aborted", HttpState::Aborted},
                                         {"ConnectionTimedOut", HttpState::ConnectionTimedOut},
                                         {"TimedOut", HttpState::TimedOut}});
  using Mode = NetworkAlertUI::ExceptionMode;
  types.Add<NetworkAlertUI>();
  types.AddEnum<Mode>("Tolvane.NetworkAlertUI.ExceptionMode", {{"loadIntoMainUI", Mode::loadIntoMainUI},
                                                               {"backGroundNoWarning", Mode::backGroundNoWarning},
                                                               {"loadIntoBattle", Mode::loadIntoBattle},
                                                               {"sendNormalMsg", Mode::sendNormalMsg}});

  using namespace Mirel::Data::NetIO;
  types.Add<NetMsgBase>();
  types.Add<NetMsgField>();
  types.Add<NetMsgSeq>();
  types.Add<ProtocolManager>();
  types.AddEnum<NetMsgSvr>(
      "Tolvane.Mirel.Data.NetIO.NetMsgSvr",
      {{"userAccSvr", NetMsgSvr::userAccSvr}, {"gameSvr", NetMsgSvr::gameSvr}, {"userAnnSvr", NetMsgSvr::userAnnSvr}});
}

}  // namespace Tolvane
