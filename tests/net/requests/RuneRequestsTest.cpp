#include "net/requests/RuneRequests.h"

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ServantCore.h"
#include "net/ProtocolManager.h"
#include "proto/mosaic.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Rune) {
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  const auto runes = Reply<mosaicmod::MosaicRoleInfo>("runePage { runes { runeId: 42 } } svRuneInfos { servantId: 3 }");
  const auto done = Reply<mosaicmod::MosaicResponse>("Result: 'no' extraInfo { ApOpen: 1 }");
  const char *told = "side data, success", *ids = "roleid=7&runeids=1|2", *item = "roleid=7&itemdataid=9";
  Check({
      {Make<RuneRoleInfo>(), "roleid=7", runes, "success",
       [&] { EXPECT_TRUE(info.GetServantInfo().GetAllServantRuneInfos().empty()); }},
      {Make<RunePackage>("5"), "roleid=7", runes, "success",
       [&] {
         EXPECT_TRUE(info.GetPackage().GetObservableSingleRuneByID(42));
         EXPECT_EQ(info.GetServantInfo().GetAllServantRuneInfos().size(), 1);
       }},
      {Make<RuneLock>("1|2"), ids, done, told},
      {Make<RuneUnlock>("1|2"), ids, "", "success"},
      {Make<RuneResolve>("1|2"), ids, done, told},
      {Make<RuneDentify>("42", "9"), item, done, told},
      {Make<RuneDentifyConfirm>("42", "9"), item, done, told},
      {Make<RuneMount>("42", "3", "1"), "roleid=7&servantId=3&index=1", done, told},
      {Make<RuneUnmount>("42", "3"), "roleid=7", done, told},
      {Make<RuneLevelUp>("42", "1|2"), ids, done, told},
      {Make<RuneBreak>("42", "1|2"), ids, done, told},
      {Make<RunePromote>("42"), "roleid=7", done, told},
  });
}

TEST_F(RequestTable, ARuneIsPartOfTheAddress) {
  EXPECT_TRUE(RuneMount("42", "3", "1").GetURL().ends_with("/runes/42/mount"));
  for (const char* id : {"", "-1", "../1", "1 2"}) {
    auto request = std::make_shared<RunePromote>(id);
    std::string told;
    request->OnFailedDelegate += [&](const std::string& why) { told = why; };
    ProtocolManager::GetInstance().SendNormalMessageWithoutDelegation(request);
    session.Arrive();
    EXPECT_EQ(told, "-100") << id;
    EXPECT_EQ(ProtocolManager::GetInstance().getNormalMsgCount(), 0);
  }
  EXPECT_TRUE(session.server.Requests().empty());
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
