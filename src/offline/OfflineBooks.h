// Keeps the player's records while there is no server.
#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "model/bag/LootList.h"
#include "proto/Reading.h"

namespace actionmod {
class ExtraInfo;
}

namespace Tolvane {
struct ItemContent;
}

namespace Tolvane::Mirel::Data::NetIO {

class NetMsgBase;

// A canned reply knows neither the time nor what the player has just done. Before it is read, this books what the
// client leaves to the server, and fills in what the reply should tell:
//
//   void Refresh(const ShopRefresh& request, shopmod::SetInfo& reply);  // listed with On(&Refresh)
class OfflineBooks {
 public:
  OfflineBooks();
  static void Enter(const NetMsgBase& request, std::string& reply);

 private:
  template <class Request>
  void On(void (*book)(const Request&)) {
    bookings_[typeid(Request)].push_back(
        [book](const NetMsgBase& request, std::string&) { book(static_cast<const Request&>(request)); });
  }
  template <class Request, class Reply>
  void On(void (*book)(const Request&, Reply&)) {
    bookings_[typeid(Request)].push_back([book](const NetMsgBase& request, std::string& bytes) {
      auto reply = proto::Parse<Reply>(bytes);
      book(static_cast<const Request&>(request), reply);
      bytes = reply.SerializeAsString();
    });
  }

  void KeepTime();
  void KeepShops();
  void KeepDraws();
  void KeepRankings();
  void KeepQuests();
  void KeepRewards();
  void KeepPasses();
  void KeepExpedition();
  void KeepStrength();
  void KeepGuild();
  void KeepLetters();
  void KeepFestival();

  using Booking = std::function<void(const NetMsgBase&, std::string&)>;
  std::unordered_map<std::type_index, std::vector<Booking>> bookings_;
};

// An argument of a request; without it "" and 0.
std::string Argument(const NetMsgBase& request, const char* name);
int64_t Number(const NetMsgBase& request, const char* name);
// Two arguments can be lists that run side by side, such as servants and their weapons.
void ForEach(const NetMsgBase& request, const char* names, const char* values,
             const std::function<void(int64_t, int64_t)>& use);

// The games of the activity play by their rule, which requests call their mode.
enum FestivalGame { kMaze = 1, kShrine = 3, kTower = 4, kKeyTowers = 5 };
actionmod::ExtraInfo& OfflineGames();                        // how far the player is in each of them
void AddLootOf(int64_t level, Entity::LootObjects& reward);  // what the level's page lists
void Add(Entity::LootObjects& reward, const ItemContent& thing);

// On a new day
void BeginDailyQuests();
void BeginDayOfPasses();

// A blessing of the guild, while it is awake, brings a tenth more.
enum class Blessing { Gold = 1, GuildCoins, ExpeditionCoins, Life, Attack, Defence };
int64_t Blessed(Blessing blessing, int64_t amount);
void Bless(Entity::LootObjects& reward);  // the coins among it

}  // namespace Tolvane::Mirel::Data::NetIO
