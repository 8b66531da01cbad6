#include "features/chapters/LevelDetailLeaderboard.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "features/chapters/leaderboard/LDL_Item.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProgressRequests.h"
#include "proto/rank.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

// Each weapon with the servant that carries it.
LDL_ItemData::Team TeamOf(const rankmod::RoleBattleInfo& player) {
  LDL_ItemData::Team team;
  for (const auto& weapon : player.weaponsinfo()) {
    const int64_t id = weapon.weaponcardid();
    const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, id);
    if (!row) continue;
    const auto& servants = player.servantsinfo();
    const auto carrier = std::ranges::find_if(
        servants, [row](const auto& servant) { return servant.servantcardid() == row->servant_id; });
    if (carrier == servants.end()) continue;
    team.push_back(std::make_shared<LDL_WeaponAndSVIconData>(
        0, std::make_shared<WeaponButtonItemData>(id, true, false, false, 1, false),
        std::make_shared<WDP_SvIconData>(row->servant_id, carrier->level(), carrier->rank(), carrier->star()), false));
  }
  return team;
}

}  // namespace

void LevelDetailLeaderboard::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, &LevelDetailLeaderboard::Close});
}

void LevelDetailLeaderboard::OpenPanel(UIDataPtr data) {
  levelRankData = nullptr;
  itemContainer->Create(std::vector<UIDataPtr>());
  Hide(nobody);
  UIPanelSingle::OpenPanel(std::move(data));
  request_ = std::make_shared<Data::NetIO::LevelRank>(std::to_string(levelID),
                                                      FunctionListenerEvent{this, &LevelDetailLeaderboard::initDataHD});
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(request_);
}

void LevelDetailLeaderboard::initDataHD(const GUtilListenerEvent& sEventData) {
  if (sEventData.GetEventTarget<Ref<Data::NetIO::LevelRank>>().Get() != request_.get()) return;  // of another level
  levelRankData = std::make_shared<rankmod::LevelRank>(sEventData.GetEventArgs<rankmod::LevelRank>());
  UpdatePanel();
}

void LevelDetailLeaderboard::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (!levelRankData) return;
  Show(nobody, levelRankData->data().empty());
  if (levelRankData->data().empty()) return UtilLog::LogWarning("levelRankData数据为null.");
  std::vector<std::shared_ptr<LDL_ItemData>> players;
  for (const rankmod::RoleBattleInfo& player : levelRankData->data()) {
    const int index = static_cast<int>(players.size());
    players.push_back(std::make_shared<LDL_ItemData>(index, player.ce(), TeamOf(player), player.roleinfo().level(),
                                                     player.roleinfo().name(), player.hp(), player.battletime(),
                                                     index));
  }
  itemContainer->Create(players);
}

void LevelDetailLeaderboard::Describe(engine::TypeInfo<LevelDetailLeaderboard>& type) {
  FIELDS(itemContainer, closeButton, nobody);
}

}  // namespace Tolvane::Mirel::View::Panel
