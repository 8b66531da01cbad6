#include "net/requests/ServantRequests.h"

#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "proto/common_info.pb.h"
#include "proto/servant_info.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST_F(RequestTable, Servant) {
  UseTables({{"Servant", "ID,can_see\n1001,1\n1002,0\n1003,1"}});
  const auto& roster = Entity::UserInfo::GetInstance().GetServantInfo();
  const auto done = Reply<actionmod::CommonInfo>("Result: 'no' extraInfo { ApOpen: 1 }");
  Check({
      {Make<GetServantListLogic>(), "roleid=7",
       Reply<svmod::ServantInstancesProto>(
           "servantInstanceProto { ServantCardID: 1001 Level: 9 Equips: 37 SpellLv: [1, 2, 3, 4] }"
           "servantInstanceProto { ServantCardID: 1002 } servantInstanceProto { ServantCardID: 1009 }"),
       "success",
       [&] {
         EXPECT_EQ(roster.GetAllServantsCount(), 2);
         const Entity::ObservableSingleServant& servant = *roster.GetObservableServantsByID(1001);
         EXPECT_TRUE(servant.IsExist());
         EXPECT_EQ(servant.Level(), 9);
         EXPECT_EQ(servant.GetEquipIDArr(), (std::array<int64_t, 6>{1, 0, 1, 0, 0, 1}));
         EXPECT_EQ(servant.SpellActiveLevel(), 1);
         EXPECT_EQ(servant.SpellPassiveLevel1(), 3);
         EXPECT_EQ(servant.SpellPassiveLevel3(), 0);
         EXPECT_FALSE(roster.GetObservableServantsByID(1003)->IsExist());
       }},
      {Make<GetServantListLogic>(), "roleid=7",
       Reply<svmod::ServantInstancesProto>("servantInstanceProto { ServantCardID: 1003 }"), "success",
       [&] {
         EXPECT_FALSE(roster.GetObservableServantsByID(1001)->IsExist());
         EXPECT_EQ(roster.GetObservableServantsByID(1001)->Level(), 1);
         EXPECT_TRUE(roster.GetObservableServantsByID(1003)->IsExist());
       }},
      {Make<ServantAddExp>(1001, std::vector<int64_t>{3001, 3002}, std::vector<int>{5, 1}),
       "roleid=7&servantcardids=1001&items=3001|3002&itemnums=5|1", done, "side data, success"},
      {Make<ServantAddExp>(1001, std::vector<int64_t>(), std::vector<int>()),
       "roleid=7&servantcardids=1001&items=&itemnums=", "", "success"},
      {Make<ServantAddRank>(1001), "roleid=7&servantcardids=1001", done, "side data, success"},
      {Make<ServantAddStar>(1001), "roleid=7&servantcardids=1001", done, "side data, success"},
      {Make<ServantAddSpell>(1001, svmod::SPELL_PASSIVE1), "roleid=7&servantcardids=1001&spelltype=2", done,
       "side data, success"},
      {Make<ServantUseEquip>(1001, std::vector<int>{1, 6}), "roleid=7&servantcardids=1001&equipserials=1|6", done,
       "side data, success"},
      {Make<ServantComposeEquip>(1001, 7001), "roleid=7&servantcardids=1001&equips=7001", done, "side data, success"},
      {Make<ServantChangeImage>(1001, 2), "roleid=7&servantcardids=1001&serial=2", done, "side data, success"},
      {Make<ReceiveSVImageReward>(1001, 2), "roleid=7&servantcardids=1001&serial=2", done, "side data, success"},
      {Make<ServantCompose>(1001), "roleid=7&servantcardids=1001", done, "side data, success"},
      {Make<ServantAddStarPoint>(1001, 3), "roleid=7&servantcardids=1001&starpointserial=3", done,
       "side data, success"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
