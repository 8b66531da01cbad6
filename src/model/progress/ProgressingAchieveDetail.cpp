#include "model/progress/ProgressingAchieveDetail.h"

#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "model/GameDataHelper.h"
#include "model/progress/Achievement.h"

namespace Tolvane::Mirel::Data::Entity {

ProgressingAchieveDetail::ProgressingAchieveDetail(const AchievementMeta& clone)
    : HeadID(clone.HeadID), AchieveType(clone.AchieveType), Args(clone.Args) {}

ProgressingAchieveDetail::ProgressingAchieveDetail(int64_t ID) : HeadID(ID) {
  const TypeCsvAchievement* row = NeededRow(&ManagerCsv::GetAchievement, ID);
  if (!row) return;
  AchieveType = row->achievement_type;
  Args = {std::to_string(row->achievement_argu1)};
}

void ProgressingAchieveDetail::SetCurrentID(int64_t currentID) {
  CurrentID = currentID;
  const TypeCsvAchievement* row = NeededRow(&ManagerCsv::GetAchievement, currentID);
  if (!row) return;
  ManagerCsv& tables = ManagerCsv::GetInstance();
  Name = tables.GetName(row->achievement_name);
  AchievementDescription = tables.GetName(row->achievement_desc);
  Tips = tables.GetName(row->achievement_tips);
  Icon = row->achievement_icon;
  DescriptionIcon = row->achievement_desc_icon;
  Limit1 = row->achievement_argu1;
  Rewards = GameDataHelper::getAchievementOrQuestRewardList(currentID);
}

std::string ProgressingAchieveDetail::ArgsToStr() const {
  std::string text;
  for (const std::string& arg : Args) text += arg + "|";
  return text;
}

Value ProgressingAchieveDetail::SetNulltoZero(const Value& o) { return o.Text().empty() ? Value(0) : o; }

}  // namespace Tolvane::Mirel::Data::Entity
