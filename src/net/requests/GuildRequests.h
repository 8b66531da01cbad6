// Requests of the guild. Guilds and players are given by their ids.
#pragma once

#include "net/requests/GameRequest.h"

namespace guildmod {
class AllGuildInfo;
class AllGuildInfo_Info;
class GuildInfo;
}  // namespace guildmod

namespace Tolvane::Mirel::Data::NetIO {

// An operation whose reply has the player's guild as it stands now. It brings the player's record up to date, also when
// the operation is refused.
class GuildRequest : public GameRequest<guildmod::GuildInfo> {
 protected:
  GuildRequest(int code, Arguments arguments);
  void OnReply(const guildmod::GuildInfo& reply) final;
  void Apply(const guildmod::GuildInfo& reply) override;
  static bool IsDone(const guildmod::GuildInfo& reply);  // not refused
};

class GetUserGuildInfo : public GuildRequest {
 public:
  GetUserGuildInfo();

 private:
  void Apply(const guildmod::GuildInfo& reply) override;
};

// Coming and going

// Its emblem has three layers: rows of the emblem table, each in a colour of its own.
class CreateGuild : public GuildRequest {
 public:
  CreateGuild(const std::string& name, const std::string& slogan, const std::string& emblem,
              const std::string& emblemborder, const std::string& emblembackground, const std::string& emblemColor,
              const std::string& emblemborderColor, const std::string& emblembackgroundColor);
};
class ApplyGuild : public GuildRequest {
 public:
  explicit ApplyGuild(const std::string& guildid);
};
class QuitGuild : public GuildRequest {
 public:
  explicit QuitGuild(const std::string& guildid);
};
class DissolveGuild : public GuildRequest {
 public:
  explicit DissolveGuild(const std::string& guildid);
};

// Members

// Lets one in who has applied, or not: `allow` is NetMsgField::approve or notapprove.
class HandleGuildRequest : public GuildRequest {
 public:
  HandleGuildRequest(const std::string& guildid, const std::string& targetid, const std::string& allow);
};
// Gives a member another office: `targetposition` is the number of a GuildPrivilege.
class EditPrivilege : public GuildRequest {
 public:
  EditPrivilege(const std::string& guildid, const std::string& target, const std::string& targetposition);
};
class KickMember : public GuildRequest {
 public:
  KickMember(const std::string& guildid, const std::string& target);
};
class ChangePresident : public GuildRequest {
 public:
  ChangePresident(const std::string& guildid, const std::string& target);
};
class RecallPresident : public GuildRequest {
 public:
  explicit RecallPresident(const std::string& guildid);
};

// What it shows and has

class EditNotice : public GuildRequest {
 public:
  EditNotice(const std::string& guildid, const std::string& content);
};
class EditSlogan : public GuildRequest {
 public:
  EditSlogan(const std::string& guildid, const std::string& content);
};
// The player's currencies are to be fetched after a donation.
class DonateDiamond : public GuildRequest {
 public:
  explicit DonateDiamond(const std::string& guildid);
};
class DonateGold : public GuildRequest {
 public:
  explicit DonateGold(const std::string& guildid);
};
class GuildOpenBuff : public GuildRequest {  // one of the kinds 1 to 6
 public:
  GuildOpenBuff(const std::string& guildid, const std::string& buffserial);
};

// Other guilds. Their list is for the sender, who gets it through defaultDealResult.

class GuildListRequest : public GameRequest<guildmod::AllGuildInfo> {
 public:
  using Guilds = google::protobuf::RepeatedPtrField<guildmod::AllGuildInfo_Info>;
  const Guilds& Data() const;  // while the request lives

 protected:
  GuildListRequest(int code, Arguments arguments);
  void Apply(const guildmod::AllGuildInfo& reply) override;

 private:
  std::shared_ptr<const guildmod::AllGuildInfo> reply_;
};

class SearchGuild : public GuildListRequest {
 public:
  explicit SearchGuild(const std::string& guildname);
};

class GuildPageRequest : public GuildListRequest {
 public:
  int PageNum = 0;  // how many there are
  std::string offlineValue() const override { return page_; }

 protected:
  GuildPageRequest(int code, const std::string& page);  // counted from 0
  void Apply(const guildmod::AllGuildInfo& reply) override;

 private:
  const std::string page_;
};

class GetAllGuilds : public GuildPageRequest {
 public:
  explicit GetAllGuilds(const std::string& page);
};
class GetAllGuildsByCe : public GuildPageRequest {  // the strongest first
 public:
  explicit GetAllGuildsByCe(const std::string& page);
};
class GetAllGuildsByMember : public GuildPageRequest {  // the largest first
 public:
  explicit GetAllGuildsByMember(const std::string& page);
};

}  // namespace Tolvane::Mirel::Data::NetIO
