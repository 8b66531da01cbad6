#include "net/requests/GuildRequests.h"

#include "config/Constants.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "net/requests/GameReply.h"
#include "proto/guild.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;

// Operations

GuildRequest::GuildRequest(int code, Arguments arguments) : GameRequest(code, NetMsgType::guild, arguments) {}

void GuildRequest::OnReply(const guildmod::GuildInfo& reply) {
  ApplySideData(reply);
  Apply(reply);
  if (IsDone(reply)) return OnSuccess();
  DealErrorCode(reply.result());
}

void GuildRequest::Apply(const guildmod::GuildInfo& reply) {
  Entity::UserInfo::GetInstance().GetGuild().UpdateContent(reply.has_commoninfo() ? &reply.commoninfo() : nullptr,
                                                           reply.has_userinfo() ? &reply.userinfo() : nullptr);
}

bool GuildRequest::IsDone(const guildmod::GuildInfo& reply) {
  return reply.result().empty() || IsOKValue(reply.result());
}

GetUserGuildInfo::GetUserGuildInfo() : GuildRequest(33001, {}) {}

void GetUserGuildInfo::Apply(const guildmod::GuildInfo& reply) {
  if (!reply.has_userinfo()) {
    if (IsDone(reply)) throw proto::ParseError("a guild without the player's membership");
    return;
  }
  const guildmod::Guild* guild = reply.has_commoninfo() ? &reply.commoninfo() : nullptr;
  Entity::UserInfo::GetInstance().SetPlayerGuild({guild, reply.userinfo()});
}

CreateGuild::CreateGuild(const std::string& name, const std::string& slogan, const std::string& emblem,
                         const std::string& emblemborder, const std::string& emblembackground,
                         const std::string& emblemColor, const std::string& emblemborderColor,
                         const std::string& emblembackgroundColor)
    : GuildRequest(33002, {{Field::guildName, name},
                           {Field::guildSlogan, slogan},
                           {Field::emblem, emblem},
                           {Field::emblemborder, emblemborder},
                           {Field::emblembackground, emblembackground},
                           {Field::emblemcolor, emblemColor},
                           {Field::emblembordercolor, emblemborderColor},
                           {Field::emblembackgroundcolor, emblembackgroundColor}}) {}
ApplyGuild::ApplyGuild(const std::string& guildid) : GuildRequest(33003, {{Field::guildID, guildid}}) {}
QuitGuild::QuitGuild(const std::string& guildid) : GuildRequest(33006, {{Field::guildID, guildid}}) {}
DissolveGuild::DissolveGuild(const std::string& guildid) : GuildRequest(33007, {{Field::guildID, guildid}}) {}

HandleGuildRequest::HandleGuildRequest(const std::string& guildid, const std::string& targetid,
                                       const std::string& allow)
    : GuildRequest(33004, {{Field::guildID, guildid}, {Field::targetid, targetid}, {Field::allow, allow}}) {}
EditPrivilege::EditPrivilege(const std::string& guildid, const std::string& target, const std::string& targetposition)
    : GuildRequest(33008,
                   {{Field::guildID, guildid}, {Field::targetid, target}, {Field::targetposition, targetposition}}) {}
KickMember::KickMember(const std::string& guildid, const std::string& target)
    : GuildRequest(33009, {{Field::guildID, guildid}, {Field::targetid, target}}) {}
ChangePresident::ChangePresident(const std::string& guildid, const std::string& target)
    : GuildRequest(33010, {{Field::guildID, guildid}, {Field::targetid, target}}) {}
RecallPresident::RecallPresident(const std::string& guildid) : GuildRequest(33012, {{Field::guildID, guildid}}) {}

EditNotice::EditNotice(const std::string& guildid, const std::string& content)
    : GuildRequest(33011, {{Field::guildID, guildid}, {Field::content, content}}) {}
EditSlogan::EditSlogan(const std::string& guildid, const std::string& content)
    : GuildRequest(33014, {{Field::guildID, guildid}, {Field::content, content}}) {}
DonateDiamond::DonateDiamond(const std::string& guildid) : GuildRequest(33027, {{Field::guildID, guildid}}) {}
DonateGold::DonateGold(const std::string& guildid) : GuildRequest(33028, {{Field::guildID, guildid}}) {}
GuildOpenBuff::GuildOpenBuff(const std::string& guildid, const std::string& buffserial)
    : GuildRequest(33029, {{Field::guildID, guildid}, {Field::buffserial, buffserial}}) {}

// Lists

GuildListRequest::GuildListRequest(int code, Arguments arguments) : GameRequest(code, NetMsgType::guild, arguments) {}

void GuildListRequest::Apply(const guildmod::AllGuildInfo& reply) {
  reply_ = std::make_shared<guildmod::AllGuildInfo>(reply);
  FireDealResult({});
}

const GuildListRequest::Guilds& GuildListRequest::Data() const {
  return (reply_ ? *reply_ : guildmod::AllGuildInfo::default_instance()).data();
}

GuildPageRequest::GuildPageRequest(int code, const std::string& page)
    : GuildListRequest(code, {{Field::page, page}}), page_(page) {}

void GuildPageRequest::Apply(const guildmod::AllGuildInfo& reply) {
  const int pageSize = Constants::Number("GUILD_SEARCH_LIST_NUM");
  PageNum = pageSize > 0 ? reply.guildnum() / pageSize + (reply.guildnum() % pageSize > 0) : reply.guildnum() > 0;
  GuildListRequest::Apply(reply);
}

SearchGuild::SearchGuild(const std::string& guildname) : GuildListRequest(33005, {{Field::content, guildname}}) {}
GetAllGuilds::GetAllGuilds(const std::string& page) : GuildPageRequest(33013, page) {}
GetAllGuildsByCe::GetAllGuildsByCe(const std::string& page) : GuildPageRequest(33030, page) {}
GetAllGuildsByMember::GetAllGuildsByMember(const std::string& page) : GuildPageRequest(33031, page) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterGuildRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<GetUserGuildInfo>();
  types.Add<CreateGuild>();
  types.Add<ApplyGuild>();
  types.Add<QuitGuild>();
  types.Add<DissolveGuild>();
  types.Add<HandleGuildRequest>();
  types.Add<EditPrivilege>();
  types.Add<KickMember>();
  types.Add<ChangePresident>();
  types.Add<RecallPresident>();
  types.Add<EditNotice>();
  types.Add<EditSlogan>();
  types.Add<DonateDiamond>();
  types.Add<DonateGold>();
  types.Add<GuildOpenBuff>();
  types.Add<SearchGuild>();
  types.Add<GetAllGuilds>();
  types.Add<GetAllGuildsByCe>();
  types.Add<GetAllGuildsByMember>();
}

}  // namespace Tolvane
