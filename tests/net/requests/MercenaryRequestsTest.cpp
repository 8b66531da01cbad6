#include "net/requests/MercenaryRequests.h"

#include <gmock/gmock.h>

#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "proto/guild.pb.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

std::vector<int64_t> Ids(const std::vector<Entity::MercenaryServant>& servants) {
  std::vector<int64_t> ids;
  for (const auto& each : servants) ids.push_back(each.ServantCardID);
  return ids;
}

TEST_F(RequestTable, Mercenary) {
  using testing::ElementsAre;
  using List = guildmod::MercenaryList;
  using Info = guildmod::GuildInfo;
  Entity::ObservablePlayerGuild& own = Entity::UserInfo::GetInstance().GetGuild();
  auto gone = Make<GetAllMercenariesList>("g");
  auto employed = Make<GetModeEmployed>("g", "1");
  const char *all = "roleid=7&guildid=g", *send = "roleid=7&guildid=g&servantids=1001|1002&weaponids=2001|2002";
  Check({
      {Make<GetAllMercenariesList>("g"), all,
       Reply<List>("GuildID: 'g'"
                   "Mercenaries { key: 'c' value { RoleID: 8 ServantID: 1003 } }"
                   "Mercenaries { key: 'b' value { RoleID: 7 ServantID: 1002 } }"
                   "Mercenaries { key: 'a' value { RoleID: 9 ServantID: 1001 RoleName: 'Ann' GarrisonTime: 44"
                   "  CurImage: 2 EmployDailyCount: 5 ServantInfo { Level: 3 SpellLv: [4, 5, 6] WeaponLv: 8 }"
                   "  WeaponInfo { WeaponCardID: 2001 } } }"),
       "result, success",
       [&] {
         EXPECT_THAT(Ids(own.OwnGuildMercenaryList()), ElementsAre(1002));
         ASSERT_THAT(Ids(own.GuildMercenaryList()), ElementsAre(1003, 1001));
         const Entity::MercenaryServant& servant = own.GuildMercenaryList()[1];
         EXPECT_EQ(servant.RID, 9);
         EXPECT_EQ(servant.RoleName, "Ann");
         EXPECT_EQ(servant.AddTime, 44);
         EXPECT_EQ(servant.CurrentFashion, 2);
         EXPECT_EQ(servant.EmployDailyCount, 5);
         EXPECT_EQ(servant.SpellPassiveLevel1, 6);
         EXPECT_EQ(servant.ServantWeapons->WeaponCardID(), 2001);
       }},
      {gone, all, "", "success",
       [&] {
         EXPECT_EQ(gone->ResultGuildid, "");
         EXPECT_EQ(own.GuildMercenaryList().size(), 2u);
       }},
      {Make<GetAllMercenariesList>("g"), all, Reply<List>("GuildID: 'g'"), "result, success",
       [&] { EXPECT_EQ(own.GuildMercenaryList().size() + own.OwnGuildMercenaryList().size(), 0u); }},

      {Make<SendMercenary>("g", "1001|1002", "2001|2002"), send,
       Reply<Info>("CommonInfo { vitality: 5 } ExtraInfo { ApOpen: 1 }"), "side data, success",
       [&] { EXPECT_EQ(own.GuildInfo()->Vitality, 0) << "it is fetched next"; }},
      {Make<SendMercenary>("g", "1001|1002", "2001|2002"), send,
       Reply<Info>("CommonInfo { vitality: 5 } Result: 'rs#E5'"), "refusal E5, failure E5",
       [&] { EXPECT_EQ(own.GuildInfo()->Vitality, 5); }},
      {Make<RecallMercenary>("g", "1001"), "roleid=7&guildid=g&servantid=1001",
       Reply<Info>("CommonInfo { vitality: 6 }"), "success", [&] { EXPECT_EQ(own.GuildInfo()->Vitality, 6); }},

      {employed, "roleid=7&guildid=g&mode=1", Reply<guildmod::Employed>("Mercenaries { ServantID: 1001 }"),
       "result, success", [&] { EXPECT_THAT(Ids(employed->Mercenaries), ElementsAre(1001)); }},
      {Make<GetAllModeEmployed>(), "roleid=7", "whatever", "success"},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
