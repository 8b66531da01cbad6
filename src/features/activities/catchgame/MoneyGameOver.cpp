#include "features/activities/catchgame/MoneyGameOver.h"

#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "net/requests/GameReply.h"
#include "proto/loot_info.pb.h"
#include "rules/RewardEntries.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::Data::NetIO {

MoneyGameOver::MoneyGameOver(const std::string& sGrade, int sBonusNum, int64_t sPropID, int sCount)
    : GameRequest(21004, NetMsgType::resource, {{NetMsgField::grade, sGrade}, {NetMsgField::bonusNum, sBonusNum}}),
      propID(sPropID),
      count(sCount) {}

void MoneyGameOver::OnReply(const lootmod::LootResult& reply) {
  Entity::RewardEntries reward = Entity::RewardEntries::Take(reply.lootobjects());
  View::Panel::GetAwardsPanel::ShowAwards(View::Panel::UITool::GetLootDataList(std::move(reward.loots)));
  Entity::UserInfo::GetInstance().GetPackage().ChangeItemCount(propID, -count);
  OnSuccess();
}

}  // namespace Tolvane::Mirel::Data::NetIO
