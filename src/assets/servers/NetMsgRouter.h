// Tells the address and the kind of server of each request code.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "assets/servers/Domain.h"

namespace Tolvane {

class NetMsgRouter {
 public:
  static constexpr int TYPE_NOTICE = 1, TYPE_ACCOUNT = 2, TYPE_GAME = 3;  // kinds of servers
  static constexpr int TYPE_VERSION = 4, TYPE_CDN = 5;                    // only for GetDomain
  static constexpr const char* INTERFACE_ZONE = "ZONE_INTERFACE";

  // Once in a run, when the addresses are known. A routing file that cannot be read throws std::runtime_error.
  static void Create(std::shared_ptr<Domain> domainObj);
  static bool IsCreated();
  static NetMsgRouter& Instance();  // behind Create. After an update of the content it reads the new routes first
  static void ReCreate(std::shared_ptr<Domain> domainObj);  // null: with the present addresses

  std::string GetURL(int code) const;  // "" without one, for the game also before a zone is chosen
  int GetType(int code) const;         // notice, account or game; -1: unknown
  std::string GetDomain(int type) const;

  void ReInit();                                    // reads the routes again; the old ones stay when that fails
  void FillDomain(std::shared_ptr<Domain> domain);  // keeps the routes as they are

  std::shared_ptr<Domain> domainConfObj;  // the login writes the chosen zone into it

  using Routes = std::unordered_map<int, std::string>;  // by request code

 private:
  struct Maps {
    Routes dic_notice, dic_acc, dic_game;  // addresses; of the game only their paths
  };

  NetMsgRouter() = default;
  Maps ReadMaps() const;
  std::string ZoneAddress() const;

  Maps maps_;
};

}  // namespace Tolvane
