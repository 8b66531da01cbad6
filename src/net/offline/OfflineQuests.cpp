// How far the player gets with the quests.
#include "battle/levels/BattleResult.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvServant.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetMsgField.h"
#include "net/offline/OfflineBooks.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/DrawRequests.h"
#include "net/requests/ExpeditionRequests.h"
#include "net/requests/MailRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/SettlementRequests.h"
#include "net/requests/WeaponRequests.h"
#include "proto/achievemod.pb.h"
#include "proto/loot_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Field = NetMsgField;

Entity::Quest& Quests() { return CurrentUser().GetQuest(); }

// The list stays, but what tells of waiting rewards follows what has been claimed.
void CountRewards(const GetAllQuest&) { Quests().ChangeQuest({}); }

// What a quest counts: the achievement_type of its row.
enum Deed {
  kWin = 2,
  kWinLevel = 4,
  kWinInStory = 19,
  kSummon,
  kStrengthen,
  kWinTrial,
  kReadMail,
  kSignIn,
  kWinInFestival = 26
};

void Tell(const Entity::ObservableJob& record, const TypeCsvAchievement& quest, int count,
          achievemod::Result& changes) {
  achievemod::MetaInfo& meta = *changes.add_metas();
  meta.set_jobid(quest.ID);
  meta.set_typeid_(std::to_string(quest.achievement_type));
  meta.set_meta(std::min(count, quest.achievement_argu1));
  achievemod::Job& job = *changes.add_jobs();
  job.set_id(quest.ID);
  job.set_valid(record.Valid());
  job.set_guide(record.Guide());
  job.set_status(count < quest.achievement_argu1 ? GlobalConstant::QUEST_STATUS_NOT_FINISH
                                                 : GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE);
}

// A servant's own quest waits until she has joined.
bool HasBegun(int64_t quest) {
  return std::ranges::none_of(GameTables().GetAllServant(), [quest](const TypeCsvServant* row) {
    if (row->favorability_quest != quest) return false;
    const auto* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(row->ID);
    return !servant || !servant->IsExist();
  });
}

void Count(Deed deed, int times = 1, int64_t level = 0) {
  achievemod::Result changes;
  for (const auto& job : Quests().QuestJob) {
    const TypeCsvAchievement* quest = GameTables().GetAchievement(job->ID());
    const bool isUnderWay = job->Status() == GlobalConstant::QUEST_STATUS_NOT_FINISH;
    if (!quest || !isUnderWay || quest->achievement_type != deed || !HasBegun(quest->ID)) continue;
    if (deed == kWinLevel && quest->jump_arg1 != level) continue;
    const auto* meta = Quests().GetMetaByID(job->ID());
    Tell(*job, *quest, GMath::Sum(meta ? meta->Meta() : 0, times), changes);
  }
  Quests().ChangeQuest(changes);
}

template <Deed deed, class Request>
void CountOne(const Request&) {
  Count(deed);
}

// Claims bring what the quest's page lists.

void Reward(const std::string& quests, lootmod::LootResult& reply) {
  for (const std::string& quest : engine::Text::Split(quests, "|")) {
    const auto id = engine::Text::ToInt64(quest);
    if (!id) continue;
    for (const DrawResultData& each : Entity::GameDataHelper::getAchievementOrQuestRewardList(*id)) {
      lootmod::LootObject& loot = *reply.add_lootobjects();
      loot.set_type(each.LootType);
      loot.set_id(each.LootID);
      loot.set_value(each.Value);
      loot.set_num(each.Num);
    }
  }
}

template <class Claim>
void RewardOne(const Claim& request, lootmod::LootResult& reply) {
  Reward(Argument(request, Field::jobid), reply);
}
void RewardAll(const BatchUpdateQuest& request, lootmod::LootResult& reply) {
  Reward(Argument(request, Field::jobids), reply);
}

// Battles

void CountWins(int64_t id, int times) {
  const TypeCsvInstance* level = GameTables().GetInstance(id);
  if (!level) return;
  Count(kWin, times);
  Count(kWinLevel, times, id);
  using Type = GlobalConstant;
  const int type = level->instance_type;
  if (type == Type::INSTANCE_TYPE_MAIN || type == Type::INSTANCE_TYPE_ELITE) Count(kWinInStory, times);
  if (type == Type::INSTANCE_TYPE_DAILY_1 || type == Type::INSTANCE_TYPE_DAILY_2) Count(kWinTrial, times);
  if (type >= Type::INSTANCE_TYPE_ACTIVITY_PLAY_3_HARD && type != Type::INSTANCE_TYPE_WEAPON)
    Count(kWinInFestival, times);
}

template <class Report>
void CountBattle(const Report&) {
  auto* battle = Playmode::PlayModeMngr::CurrentMode();
  if (battle && battle->GetBattleResult().Pass) CountWins(battle->GetInstanceID(), 1);
}

void CountSweep(const LevelSweep& request) {
  CountWins(Number(request, Field::instid), static_cast<int>(Number(request, Field::count)));
}
void CountSweepWithTickets(const ApAccelerateLevelSweep& request) { CountWins(Number(request, Field::levelid), 1); }

}  // namespace

void BeginDailyQuests() {
  achievemod::Result changes;
  for (const auto& job : Quests().QuestJob) {
    const bool isDaily =
        job->Type() == GlobalConstant::QUEST_TYPE_DAILY || job->Type() == GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY;
    const TypeCsvAchievement* quest = GameTables().GetAchievement(job->ID());
    if (isDaily && quest) Tell(*job, *quest, 0, changes);
  }
  Quests().ChangeQuest(changes);
  Count(kSignIn);
}

void OfflineBooks::KeepQuests() {
  On(&CountRewards);
  On(&RewardOne<AchieveUpdate>);
  On(&RewardOne<UpdateQuest>);
  On(&RewardAll);
  On(&CountBattle<PushStoryLineProgress>);
  On(&CountBattle<PushDailyProgress>);
  On(&CountBattle<PushActivityProgressLine>);
  On(&CountBattle<PushWeaponDailyProgress>);
  On(&CountBattle<PushGuideStoryProgress>);
  On(&CountBattle<PushChallengeProgress>);
  On(&CountBattle<ActivityPlayWin>);
  On(&CountBattle<ActivityPlayAccelerateLevelWin>);
  On(&CountBattle<ActivityStoryWin>);
  On(&CountBattle<CSCNormalCommit>);
  On(&CountSweep);
  On(&CountSweepWithTickets);
  On(&CountOne<kSummon, GoldDrawSingle>);
  On(&CountOne<kSummon, GoldDrawTen>);
  On(&CountOne<kSummon, RmbDrawSingle>);
  On(&CountOne<kSummon, RmbDrawTen>);
  On(&CountOne<kSummon, ActivityPlayDraw>);
  On(&CountOne<kSummon, ActivityDrawSpecial>);
  On(&CountOne<kStrengthen, ServantWeaponAddExp>);
  On(&CountOne<kReadMail, MailUpdateCommonState>);
  On(&CountOne<kReadMail, MailUpdateSpecialState>);
}

}  // namespace Tolvane::Mirel::Data::NetIO
