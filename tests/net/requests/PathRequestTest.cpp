#include "net/requests/PathRequest.h"

#include <gmock/gmock.h>

#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProfileRequests.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST_F(RequestTable, Paths) {
  ProtocolConstant::Instance().UID = "5";
  Check({{Make<UploadDeviceInfo>("a|b"), "rid=7&uid=5&eid=a|b", "whatever", "success"}});
}

TEST_F(RequestTable, APathRequestPostsTheSameFormAgain) {
  ProtocolManager& manager = ProtocolManager::GetInstance();
  ProtocolConstant::Instance().URL_BASE_NEW_PROTOCOL = session.server.Url("/");
  session.server.Answer("/temp/active/upload", {.status = 500});
  manager.SendNormalMassage(std::make_shared<UploadDeviceInfo>("x"));
  session.Arrive();
  EXPECT_EQ(manager.getNormalMsgCount(), 1);
  session.server.Answer("/temp/active/upload", {.body = "x"});
  manager.ResendMsgInPool();
  session.Arrive();
  EXPECT_EQ(manager.getNormalMsgCount(), 0);
  const auto requests = session.server.Requests();
  ASSERT_EQ(requests.size(), 2u);
  for (const auto& each : requests)
    EXPECT_THAT(each.form, ElementsAre(Pair("rid", "7"), Pair("uid", ""), Pair("eid", "x")));
}

TEST_F(RequestTable, WithoutAnAddressAPathRequestFails) {
  std::string told;
  auto request = std::make_shared<UploadDeviceInfo>("x");
  request->OnFailedDelegate += [&](const std::string& why) { told += why; };
  ProtocolManager::GetInstance().SendNormalMassage(request);
  EXPECT_EQ(told, "no address");
  EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
