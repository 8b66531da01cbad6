#include "engine/http/Http.h"
#include "engine/types/TypeRegistry.h"
#include "net/NetMsgBase.h"
#include "net/NetMsgField.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/retired/SecureUtil.h"

namespace Tolvane {

void RegisterNet(engine::TypeRegistry& types) {
  using engine::HttpState;
  types.AddEnum<HttpState>("HttpState", VALUES(HttpState, Initial, Queued, Processing, Finished, Error, Aborted,
                                               ConnectionTimedOut, TimedOut));
  using Mode = NetworkAlertUI::ExceptionMode;
  types.Add<NetworkAlertUI>();
  types.Add<SecureUtil>();
  types.AddEnum<Mode>("Tolvane.NetworkAlertUI.ExceptionMode",
                      VALUES(Mode, loadIntoMainUI, backGroundNoWarning, loadIntoBattle, sendNormalMsg));

  using namespace Mirel::Data::NetIO;
  types.Add<NetMsgBase>();
  types.Add<NetMsgField>();
  types.Add<NetMsgSeq>();
  types.Add<ProtocolManager>();
  types.AddEnum<NetMsgSvr>("Tolvane.Mirel.Data.NetIO.NetMsgSvr", VALUES(NetMsgSvr, userAccSvr, gameSvr, userAnnSvr));
}

}  // namespace Tolvane
