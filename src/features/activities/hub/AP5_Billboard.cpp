#include "features/activities/hub/AP5_Billboard.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvRank.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/activities/ActivityPictures.h"
#include "features/chapters/leaderboard/LDL_Item.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/RankData.h"
#include "proto/servant_info.pb.h"
#include "proto/timer.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void AP5_BillboardItem::UpdatePanel() {
  AGBP_Item::UpdatePanel();
  billboardItemData = DataAs<AP5_BillboardItemData>();
}

void AP5_BillboardAward::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AP5_BillboardAwardData>();
  if (!data) return;
  Show(defaultBg, !data->isNow);
  Show(nowBg, data->isNow);
  SetText(nowLabel, StaticText("RankingList5Reward"));
  const TypeCsvRank* part = NeededRow(&ManagerCsv::GetRank, data->id);
  SetText(rankingInfoLabel, part ? GameTables().GetName(part->rank_reward_section) : "");

  loots->Create(UITool::GetReward(data->id));
}

void AP5_BillboardAward::Describe(engine::TypeInfo<AP5_BillboardAward>& type) {
  FIELDS(defaultBg, nowBg, nowLabel, rankingInfoLabel, loots);
}

void AP5_BillboardAwardItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto reward = DataAs<LotteryLootData>();
  if (!reward) return;
  UITool::DestroyChildren(icon);
  const Ref<UIResSpriteEx> cell = UIPanelBase::Create(reward, 1, icon, AssetsType::UIPrefab).As<UIResSpriteEx>();
  SetText(countLabel, "×" + Grouped(reward->rawNum));
  Show(countLabel, cell && IsShown(cell->numLabel));
  if (cell) Hide(cell->numLabel);
}

void AP5_BillboardAwardItem::Describe(engine::TypeInfo<AP5_BillboardAwardItem>& type) { FIELDS(icon, countLabel); }

namespace {

// Each weapon with the servant that carries it.
AGBP_ItemData::Team TeamOf(const Data::Entity::RankInfo& player) {
  AGBP_ItemData::Team team;
  for (size_t i = 0; i < player.WeaponInstance.size(); ++i) {
    const int64_t id = player.WeaponInstance[i]->weaponcardid();
    const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(id);
    if (!row) {
      UtilLog::LogError("武器id错误!:{}", id);
      continue;
    }
    const auto& servants = player.ServantInstanceProto;
    const auto carrier =
        std::ranges::find(servants, row->servant_id, [](const auto& servant) { return servant->servantcardid(); });
    if (carrier == servants.end()) continue;
    const auto weapon = std::make_shared<WeaponButtonItemData>(id, true, false, false, 1, false);
    const auto servant =
        std::make_shared<WDP_SvIconData>(row->servant_id, (*carrier)->level(), (*carrier)->rank(), (*carrier)->star());
    const bool isHired = i < player.IsMercenary.size() && player.IsMercenary[i];
    team.push_back(std::make_shared<LDL_WeaponAndSVIconData>(0, weapon, servant, isHired));
  }
  return team;
}

}  // namespace

std::vector<std::shared_ptr<AP5_BillboardItemData>> Billboard::RowsOf(const Data::Entity::RankData& ranking) {
  std::vector<std::shared_ptr<AP5_BillboardItemData>> rows;
  for (const Data::Entity::RankInfo& player : ranking.Top) {
    rows.push_back(std::make_shared<AP5_BillboardItemData>(player.RoldID, player.Name, player.Level, player.Data,
                                                           player.Title, player.Ranking, player.HeadId, player.HeadBgId,
                                                           player.CE, TeamOf(player), player.HP, player.BattleTime));
  }
  return rows;
}

void Billboard::MarkOwnRow(Ref<SceneObject> mark, UIPanelSingleContainer& rows) {
  Hide(mark);
  const int64_t role = engine::Text::ToInt64(Data::NetIO::ProtocolConstant::Instance().RoleID).value_or(0);
  const auto own = std::ranges::find(rows.Children(), role, [](const auto& row) { return row->id; });
  if (!mark || role == 0 || own == rows.Children().end()) return;
  mark->SetParent((*own)->Owner(), false);
  Place(mark, {});
  Show(mark);
}

std::string Billboard::TimeUntilRewards() {
  const TypeCsvActivityGames* activity = ActivityPictures::RunningActivity();
  const timermod::TimeData* time = activity ? Data::Entity::TimeInfoHelper::GetTimeDatas(activity->time_id) : nullptr;
  const int64_t left = time ? std::max<int64_t>(time->endtime() - GUtilTime::toUtcTimestamp(), 0) : 0;
  return UITool::GetTimeSpanStr(left) + StaticText("RankingList5RewardGet");
}

}  // namespace Tolvane::Mirel::View::Panel
