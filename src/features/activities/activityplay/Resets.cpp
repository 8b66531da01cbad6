#include "features/activities/activityplay/Resets.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "core/GMath.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityPlayRequests.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

void SendReset(const ResetTarget& target, Function onFinished) {
  if (ScreenTools::IsBusy()) return;
  const ActivityPlayModeData::Ptr data = CurrentUser().getActivityPlay().ActivityData();
  const int mode = data ? static_cast<int>(data->GetModeType()) : 0;
  std::vector<ProtocolManager::Request> requests = {
      std::make_shared<ResetActivityPlay>(target.floor, mode, target.difficult, target.isspecial, target.giveup),
      std::make_shared<GetActivityPlayInfo>()};
  if (const ProtocolManager::Request fetch = ProtocolManager::RuleFetch()) requests.push_back(fetch);
  ProtocolManager::GetInstance().SendNormalMessageSeq(requests, std::move(onFinished));
}

ResetCost ResetCost::OfFloors() {
  const ActivityPlay& play = CurrentUser().getActivityPlay();
  if (play.ActivityData() && play.ActivityData()->Rule4Data)
    return {.stamina = Constants::Number("ACTIVITY_GAMES_RULE4_RESET_ACT_STAMINA")};
  const TypeCsvActivityGames* row = GameTables().GetActivityGames(play.Serial());
  const APInfoHelper::Resets resets = APInfoHelper::GetResets();
  if (!row || resets.free > 0) return {};
  return {.item = row->currency_id, .items = resets.cost};
}

ResetCost ResetCost::OfTower() { return {.stamina = Constants::Number("ACTIVITY_GAMES_RULE5_RESET_ACT_STAMINA")}; }

void ResetCost::Pay() const {
  ObservablePlayer& player = CurrentPlayer();
  if (items != 0) CurrentUser().GetPackage().ChangeItemCount(item, -items);
  if (stamina != 0) player.SetActivityStamina(std::max(GMath::Difference(player.ActivityStamina(), stamina), 0));
}

void ForgetTeam() {
  using namespace Mirel::Playmode;
  if (auto* hired = CurrentUser().GetGuild().GetHiredMercenaryListByMode(ObservablePlayerGuild::kActivityPlay))
    hired->clear();
  if (auto* mode = dynamic_cast<BasicActivityPlayMode*>(PlayModeMngr::CurrentMode())) mode->ClearCache();
}

}  // namespace Tolvane
