// A player in the lobby, with the ways into the levels of the other modes.
#pragma once

#include <gmock/gmock.h>

#include "TeamSteps.h"
#include "config/ManagerCsv.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"

namespace Tolvane::TeamSteps {

constexpr int64_t kDailyLevel = 50301, kWeaponLevel = 50401, kTicketLevel = 50601, kTicket = 3053;

// Changes a table row until the end of the scope.
template <class Row>
class Edited {
 public:
  explicit Edited(const Row* row) : row_(const_cast<Row&>(*row)), before_(*row) {}
  ~Edited() { row_ = before_; }
  Row* operator->() const { return &row_; }

 private:
  Row& row_;
  Row before_;
};

class TeamTest : public testing::Test {
 protected:
  TeamTest() { player.EnterLobby(); }

  // Then lets a tip run out, since its timer would also close the next one.
  bool SeesText(const std::string& key) {
    const bool isSeen = player.Sees(GameTables().GetNameStatic(key));
    player.Wait(3);
    return isSeen;
  }

  void OpenActivity() { TeamSteps::OpenActivity(player); }

  static void OwnTickets(int count) {
    auto& play = CurrentUser().getActivityPlay();
    play.SetAccelerateInstanceList({{kTicketLevel, true}});
    play.SetBattleMax(5);
    auto& bag = CurrentUser().GetPackage();
    bag.ChangeItemCount(kTicket, count - bag.GetItemNum(kTicket));
  }

  Player player;
};

}  // namespace Tolvane::TeamSteps
