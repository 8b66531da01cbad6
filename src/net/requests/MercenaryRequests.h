// Requests of the servants that guild members lend each other.
#pragma once

#include "model/guild/MercenaryServant.h"
#include "net/requests/GuildRequests.h"

namespace guildmod {
class Employed;
class MercenaryList;
}  // namespace guildmod

namespace Tolvane::Mirel::Data::NetIO {

// Fetches all that a guild has for hire; the player's own stand apart from the others.
class GetAllMercenariesList : public GameRequest<guildmod::MercenaryList> {
 public:
  explicit GetAllMercenariesList(const std::string& guildid);
  std::string ResultGuildid;  // "": the player has no guild any more, and the lists stay

 private:
  void Apply(const guildmod::MercenaryList& reply) override;
};

// The lists are to be fetched after it.
class SendMercenary : public GuildRequest {
 public:  // ids of servants and their weapons, joined by "|"
  SendMercenary(const std::string& guildid, const std::string& svs, const std::string& svwps);

 private:
  void Apply(const guildmod::GuildInfo& reply) override;
};

// Pays out what the servant has earned: the player's currencies are to be fetched after it.
class RecallMercenary : public GuildRequest {
 public:
  RecallMercenary(const std::string& guildid, const std::string& sv);
};

// Whom the player has hired for a play mode
class GetModeEmployed : public GameRequest<guildmod::Employed> {
 public:
  GetModeEmployed(const std::string& guildid, const std::string& mode);
  std::vector<Entity::MercenaryServant> Mercenaries;

 private:
  void Apply(const guildmod::Employed& reply) override;
};
class GetAllModeEmployed : public GameRequestBase {
 public:
  GetAllModeEmployed();
};

}  // namespace Tolvane::Mirel::Data::NetIO
