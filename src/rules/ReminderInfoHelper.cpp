#include "rules/ReminderInfoHelper.h"

#include <unordered_set>

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvServant.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using Kind = GlobalConstant;

}  // namespace

// Quests, mails, guild

bool ReminderInfoHelper::CanReceiveQuest() {
  constexpr int kShown[] = {Kind::QUEST_TYPE_DAILY, Kind::QUEST_TYPE_SIDE, Kind::QUEST_TYPE_RANDOM,
                            Kind::QUEST_TYPE_MAIN_STORY};
  return std::ranges::any_of(CurrentUser().GetQuest().QuestJob, [&](const auto& job) {
    if (job->Status() != Kind::QUEST_STATUS_FINISH_NOT_RECEIVE) return false;
    const TypeCsvAchievement* row = GameTables().GetAchievement(job->ID());
    return row && std::ranges::count(kShown, row->quest_type) > 0;
  });
}

bool ReminderInfoHelper::CanReceiveAchivement() {
  return std::ranges::count(CurrentUser().GetAchievement().AchieveJob(), Kind::ACHIEVEMENT_FINISH_REWARD_NOT_RECEIVE,
                            &AchievementJob::Status) > 0;
}

bool ReminderInfoHelper::HaveNewMail() { return CurrentUser().GetMails().HaveNewMail(); }

bool ReminderInfoHelper::HaveNewGuildRequest() {
  const ObservablePlayerGuild& guild = CurrentUser().GetGuild();
  return guild.IsOpen() && guild.GuildState() == 1 && !guild.GuildInfo()->Requests.empty();
}

// Servants

namespace {

using Servant = ObservableSingleServant;

template <class Waits>
bool AnyServant(bool isOwned, Waits waits) {
  return std::ranges::any_of(CurrentUser().GetServantInfo().ObservableServants(),
                             [&](const auto& servant) { return servant->IsExist() == isOwned && waits(*servant); });
}

}  // namespace

bool ReminderInfoHelper::IsNeedToShowSvRedStarOnMainUIOrPhone() {
  return CanComposeSv() || HaveSvCanAddStar() || HaveSvCanAddRank() || CanReceiveSvFavQuest() ||
         HaveSvCanPromoteWpSpell() || HaveSvImageNew() || HaveSvImageReward();
}

bool ReminderInfoHelper::CanComposeSv() {
  return AnyServant(false, [](const Servant& servant) {
    return ServantInfoHelper::CanComposeSvByWeapon(servant.ServantCardID()) == GlobalErrorCode::kAllowed;
  });
}

bool ReminderInfoHelper::HaveSvCanAddStar() {
  return AnyServant(true, [](const Servant& servant) {
    return ServantInfoHelper::CanAddServantStar(servant.ServantCardID()) == GlobalErrorCode::kAllowed;
  });
}

bool ReminderInfoHelper::HaveSvCanAddRank() {
  return AnyServant(true, [](const Servant& servant) {
    return ServantInfoHelper::CanRankUp(servant.ServantCardID()) == GlobalErrorCode::kAllowed;
  });
}

// Goes through the quests once, not once for each servant.
bool ReminderInfoHelper::CanReceiveSvFavQuest() {
  std::unordered_set<int64_t> rewards;
  for (const auto& job : CurrentUser().GetQuest().QuestJob) {
    if (job->Status() == Kind::QUEST_STATUS_FINISH_NOT_RECEIVE) rewards.insert(job->ID());
  }
  return !rewards.empty() && AnyServant(true, [&](const Servant& servant) {
    return servant.GetSvTD() && rewards.contains(servant.GetSvTD()->favorability_quest);
  });
}

bool ReminderInfoHelper::HaveSvCanPromoteWpSpell() {
  return AnyServant(true, [](Servant& servant) {
    return std::ranges::any_of(servant.ServantWeapons(), [](const auto& weapon) {
      return weapon->IsUnLock() &&
             ServantInfoHelper::CanPromoteWeaponSpell(weapon->WeaponCardID()) == GlobalErrorCode::kAllowed;
    });
  });
}

bool ReminderInfoHelper::HaveSvImageNew() {
  return AnyServant(
      true, [](const Servant& servant) { return ServantInfoHelper::HaveServantImage(servant.ServantCardID()); });
}

bool ReminderInfoHelper::HaveSvImageReward() {
  return AnyServant(true, [](const Servant& servant) {
    return ServantInfoHelper::HaveServantImageFavReward(servant.ServantCardID());
  });
}

// The collection

namespace {

template <class List, class IsDone>
int Count(const List& list, IsDone isDone) {
  return static_cast<int>(std::ranges::count_if(list, isDone));
}

}  // namespace

Completeness ReminderInfoHelper::GetServantCompleteness() {
  const auto& servants = CurrentUser().GetServantInfo().ObservableServants();
  return {Count(servants, [](const auto& servant) { return servant->IsExist(); }), servants.Count()};
}

Completeness ReminderInfoHelper::GetWeaponCompleteness() {
  Completeness weapons{};
  for (const auto& servant : CurrentUser().GetServantInfo().ObservableServants()) {
    weapons.total += servant->ServantWeapons().Count();
    if (servant->IsExist())
      weapons.done += Count(servant->ServantWeapons(), [](const auto& weapon) { return weapon->IsUnLock(); });
  }
  return weapons;
}

Completeness ReminderInfoHelper::GetStoryCompleteness() {
  int open = 0;
  for (const auto& [id, group] : CurrentUser().getStory().StoryGroups) {
    if (!group.Unlock) continue;
    open += Count(group.SequenceStory, [](const StoryNode& story) { return story.Unlock; });
    open += Count(group.SeparatedStory, [](const auto& story) { return story.second.Unlock; });
  }
  return {open, GetStoryTotal()};
}

Completeness ReminderInfoHelper::GetAchieveCompleteness() {
  return {Count(CurrentUser().GetAchievement().AchieveJob(),
                [](const AchievementJob& job) { return job.isAlreadyReceive(); }),
          GetAchieveTotal()};
}

Completeness ReminderInfoHelper::GetDailyQuestCompleteness() {
  Completeness quests{};
  for (const auto& job : CurrentUser().GetQuest().QuestJob) {
    if (job->Type() != Kind::QUEST_TYPE_DAILY) continue;
    ++quests.total;
    quests.done += job->Status() == Kind::QUEST_STATUS_RECEIVE;
  }
  return quests;
}

int ReminderInfoHelper::GetAchieveTotal() {
  return Count(GameTables().GetAchievementDictionary(),
               [](const TypeCsvAchievement* row) { return row->quest_type == Kind::QUEST_TYPE_ACHIEVEMENT; });
}

int ReminderInfoHelper::GetStoryTotal() { return static_cast<int>(GameTables().GetAllStory().size()); }

void ReminderInfoHelper::Describe(engine::TypeInfo<ReminderInfoHelper>& type) {
  STATICS(CanReceiveQuest, CanReceiveAchivement, HaveNewMail, HaveNewGuildRequest, IsNeedToShowSvRedStarOnMainUIOrPhone,
          CanComposeSv, HaveSvCanAddStar, HaveSvCanAddRank, CanReceiveSvFavQuest, HaveSvCanPromoteWpSpell,
          HaveSvImageNew, HaveSvImageReward, GetServantCompleteness, GetWeaponCompleteness, GetStoryCompleteness,
          GetAchieveCompleteness, GetDailyQuestCompleteness, GetAchieveTotal, GetStoryTotal);
}

void Completeness::Describe(engine::TypeInfo<Completeness>& type) { FIELDS(done, total); }

}  // namespace Tolvane::Mirel::Data::Entity
