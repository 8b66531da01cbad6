#include "net/requests/MercenaryRequests.h"

#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/requests/GameReply.h"
#include "proto/guild.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;

namespace {

Entity::MercenaryServant ForHire(const guildmod::Mercenary& message) {
  Entity::MercenaryServant servant(message.servantinfo(), message.weaponinfo());
  servant.ServantCardID = message.servantid();
  servant.CurrentFashion = message.curimage();
  servant.RID = message.roleid();
  servant.RoleName = proto::Text(message.rolename());
  servant.AddTime = message.garrisontime();
  servant.LastEmployTime = message.lastemploytime();
  servant.TimeProfit = message.timeprofit();
  servant.EmployCount = message.employcount();
  servant.EmployDailyCount = message.employdailycount();
  servant.EmployProfit = message.employprofit();
  servant.EmployDailyProfit = message.employdailyprofit();
  return servant;
}

}  // namespace

GetAllMercenariesList::GetAllMercenariesList(const std::string& guildid)
    : GameRequest(33021, NetMsgType::guild, {{Field::guildID, guildid}}) {}

void GetAllMercenariesList::Apply(const guildmod::MercenaryList& reply) {
  ResultGuildid = reply.guildid();
  if (ResultGuildid.empty()) return;
  std::vector<Entity::MercenaryServant> own, others;
  for (const auto& [id, mercenary] : proto::Entries(reply.mercenaries())) {
    const bool isOwn = std::to_string(mercenary.roleid()) == ProtocolConstant::Instance().RoleID;
    (isOwn ? own : others).push_back(ForHire(mercenary));
  }
  Entity::ObservablePlayerGuild& guild = Entity::UserInfo::GetInstance().GetGuild();
  guild.SetOwnGuildMercenaryList(std::move(own));
  guild.SetGuildMercenaryList(std::move(others));
  FireDealResult({});
}

SendMercenary::SendMercenary(const std::string& guildid, const std::string& svs, const std::string& svwps)
    : GuildRequest(33022, {{Field::guildID, guildid}, {Field::svid, svs}, {Field::wpids, svwps}}) {}

void SendMercenary::Apply(const guildmod::GuildInfo& reply) {
  if (!IsDone(reply)) GuildRequest::Apply(reply);
}

RecallMercenary::RecallMercenary(const std::string& guildid, const std::string& sv)
    : GuildRequest(33023, {{Field::guildID, guildid}, {Field::MercenaryServantid, sv}}) {}

GetModeEmployed::GetModeEmployed(const std::string& guildid, const std::string& mode)
    : GameRequest(33025, NetMsgType::guild, {{Field::guildID, guildid}, {Field::mode, mode}}) {}

void GetModeEmployed::Apply(const guildmod::Employed& reply) {
  Mercenaries.clear();
  for (const guildmod::Mercenary& mercenary : reply.mercenaries()) Mercenaries.push_back(ForHire(mercenary));
  FireDealResult({});
}

GetAllModeEmployed::GetAllModeEmployed() : GameRequestBase(33026, NetMsgType::guild) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterMercenaryRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetAllMercenariesList>();
  types.Add<SendMercenary>();
  types.Add<RecallMercenary>();
  types.Add<GetModeEmployed>();
  types.Add<GetAllModeEmployed>();
}

}  // namespace Tolvane
