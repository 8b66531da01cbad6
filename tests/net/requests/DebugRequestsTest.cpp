#include "net/requests/DebugRequests.h"

#include "model/player/ProtocolConstant.h"
#include "model/player/SimulatedPlayer.h"
#include "net/ProtocolManager.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Developers) {
  const LevelDesign::SimulatedPlayer player{12, {"1001|9", "", "", "1002"}, {"2001|1|1"}};
  Check({
      {Make<ServantUpdate4Debug>(player),
       "roleid=7&roleparam=7|12&servantparam1=1001|9&servantparam2=&servantparam3=&servantparam4=1002&"
       "weaponparam1=2001|1|1&weaponparam2=&weaponparam3=&weaponparam4=",
       "", "success"},
      {Make<DebugNewProtocolRefresh>(), "rid=7", R"({"content": "ok"})", "success"},
      {Make<DebugNewProtocolRefresh>(), "rid=7", R"({"content": "OK"})", "failure -100"},
      {Make<DebugNewProtocolRefresh>(), "rid=7", "down", ""},
      {Make<DebugProtocolLevelUpdate>(), "", R"({"ErrCode": ""})", "success"},
      {Make<DebugProtocolLevelUpdate>(), "", R"({"ErrCode": "E5"})", "failure E5"},
      {Make<DebugProtocolSendResetCap>(), "", R"({"ErrCode": ""})", "success"},
      {Make<DebugProtocolSendRMB>(), "", R"({"ErrCode": ""})", "success"},
      {Make<DebugProtocolSendVit>(), "", R"({"ErrCode": ""})", "success"},
  });
}

TEST_F(RequestTable, CommonRequestsHaveAnAddressOfTheirOwn) {
  ProtocolConstant::Instance().URL_COMMON = session.server.Url("/common");
  session.server.Answer("/common", {.body = R"({"ErrCode": ""})"});
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<DebugProtocolSendVit>());
  session.Arrive();
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
