#include "features/quests/QuestInfo.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"

namespace Tolvane {

QuestData::QuestData(int64_t id) {
  const TypeCsvAchievement* row = GameTables().GetAchievement(id);
  if (!row) return;
  Name_ = GameTables().GetName(row->achievement_name);
  Desc_ = GameTables().GetName(row->achievement_desc);
  DescIcon_ = row->achievement_desc_icon;
  Tips_ = GameTables().GetName(row->achievement_tips);
  Icon_ = row->achievement_icon;
  Argu1_ = row->achievement_argu1;
  Argu2_ = row->achievement_argu2;
  Argu3_ = row->achievement_argu3;
  Type_ = row->achievement_type;
  Rewards = Mirel::Data::Entity::GameDataHelper::getAchievementOrQuestRewardList(id);
}

}  // namespace Tolvane
