#include "rules/ActiveInfoHelper.h"

#include "core/Edition.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "platforms/AdjustJP.h"

namespace Tolvane::Mirel::Data::Entity {

int ActiveInfoHelper::CheckActivityInstanceClear(int64_t id) {
  const ObservableSingleLevel* level = UserInfo::GetInstance().GetProgress().GetLevelByID(id);
  return level ? level->BattleCount() : 0;
}

std::vector<int64_t> ActiveInfoHelper::GetActivityProgressInstanceSet() {
  std::vector<int64_t> ids;
  for (const auto& chapter : UserInfo::GetInstance().GetProgress().GetObservableActivityProgressChapters())
    ids.push_back(chapter->ID());
  return ids;
}

void ActiveInfoHelper::JPAdjustLoginReward() {
  if (Edition::languageDefault() != Edition::Language::jp) return;
  GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(AdjustJP::JP_ADJUST_EVENT_LOGIN_REWARD());
}

}  // namespace Tolvane::Mirel::Data::Entity
