// How far the player gets with quests and honours.
#include "battle/levels/PlayModeMngr.h"
#include "battle/requests/ActivityBattleRequests.h"
#include "battle/requests/ExpeditionRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/units/records/BattleData.h"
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
#include "model/progress/Achievement.h"
#include "model/progress/BattleResult.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetMsgField.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/DrawRequests.h"
#include "net/requests/MailRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/WeaponRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/achievemod.pb.h"
#include "proto/extra_info.pb.h"
#include "proto/loot_info.pb.h"
#include "rules/ItemContents.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::AchievementJob, Entity::AchievementMeta;
using Entity::ObservableMetaInfo;
using Entity::ObservableSingleServant;
using Field = NetMsgField;

// What a quest or honour counts: the achievement_type of its row.
enum Deed {
  kFight = 2,
  kWinLevel = 4,  // the one in achievement_argu2, or any
  kReachFavour,   // of the servant in achievement_argu2
  kWinInStory = 19,
  kSummon,
  kStrengthen,
  kWinTrial,
  kReadMail,
  kSignIn,
  kWinInFestival = 26,
  kDefeatFoes = 30,
  kOwnServants
};

struct Goal {
  const TypeCsvAchievement* row;
  int count;  // how far he is
};

// A servant's own quest waits until she has joined.
bool HasBegun(int64_t quest) {
  return std::ranges::none_of(GameTables().GetAllServant(), [quest](const TypeCsvServant* row) {
    if (row->favorability_quest != quest) return false;
    const ObservableSingleServant* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(row->ID);
    return !servant || !servant->IsExist();
  });
}

// Those that are under way.
std::vector<Goal> GoalsOf(Deed deed) {
  std::vector<Goal> goals;
  const auto add = [&](int64_t id, int status, int count) {
    const TypeCsvAchievement* row = GameTables().GetAchievement(id);
    const bool isUnderWay = status == GlobalConstant::QUEST_STATUS_NOT_FINISH && HasBegun(id);
    if (row && row->achievement_type == deed && isUnderWay) goals.push_back({row, count});
  };
  const Entity::Quest& quests = CurrentUser().GetQuest();
  for (const auto& quest : quests.QuestJob) {
    const ObservableMetaInfo* counter = quests.GetMetaByID(quest->ID());
    add(quest->ID(), quest->Status(), counter ? counter->Meta() : 0);
  }
  const Entity::Achievement& honours = CurrentUser().GetAchievement();
  for (const AchievementJob& honour : honours.AchieveJob()) {
    const AchievementMeta* counter = honours.GetProgressingAchieveByID(honour.ID);
    const bool isCounted = counter && !counter->Args.empty();
    add(honour.ID, honour.Status, isCounted ? engine::Text::ToInt(counter->Args[0]).value_or(0) : 0);
  }
  return goals;
}

void Tell(const std::vector<Goal>& goals) {
  if (goals.empty()) return;
  actionmod::ExtraInfo told;
  achievemod::Result& changes = *told.mutable_achieveresult();
  for (const auto& [row, count] : goals) {
    achievemod::Job& job = *changes.add_jobs();
    job.set_id(row->ID);
    job.set_valid(1);
    job.set_status(count < row->achievement_argu1 ? GlobalConstant::QUEST_STATUS_NOT_FINISH
                                                  : GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE);
    achievemod::MetaInfo& counter = *changes.add_metas();
    counter.set_jobid(row->ID);
    counter.set_typeid_(std::to_string(row->achievement_type));
    counter.set_meta(std::min(count, row->achievement_argu1));
  }
  ProtocolManager::GetInstance().ParseExtraInfo(told);
}

void Count(Deed deed, int times = 1, int64_t level = 0) {
  std::vector<Goal> goals = GoalsOf(deed);
  std::erase_if(goals, [level](const Goal& goal) { return goal.row->achievement_argu2 != level; });
  for (Goal& goal : goals) goal.count = GMath::Sum(goal.count, times);
  Tell(goals);
}

template <Deed deed, class Request>
void CountOne(const Request&) {
  Count(deed);
}

// Battles

void CountWins(int64_t id, int times) {
  using Type = GlobalConstant;
  constexpr std::pair<int, Deed> kDeeds[] = {{Type::INSTANCE_TYPE_MAIN, kWinInStory},
                                             {Type::INSTANCE_TYPE_ELITE, kWinInStory},
                                             {Type::INSTANCE_TYPE_DAILY_1, kWinTrial},
                                             {Type::INSTANCE_TYPE_DAILY_2, kWinTrial},
                                             {Type::INSTANCE_TYPE_WEAPON, kWinTrial},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_1, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_2, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_3_EASY, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_3_HARD, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_4, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_5_COMMON, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PLAY_5_SPECIAL, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_ACCELERATE, kWinInFestival},
                                             {Type::INSTANCE_TYPE_ACTIVITY_PROGRESS_LINE, kWinInFestival}};
  const TypeCsvInstance* level = GameTables().GetInstance(id);
  if (!level) return;
  Count(kWinLevel, times, id);
  Count(kWinLevel, times);
  const auto deed = std::ranges::find(kDeeds, level->instance_type, &std::pair<int, Deed>::first);
  if (deed != std::end(kDeeds)) Count(deed->second, times);
}

template <class Report>
void CountBattle(const Report&) {
  auto* battle = Playmode::PlayModeMngr::CurrentMode();
  if (!battle) return;
  int foes = 0;
  for (const auto& [kind, count] : BattleData::Instance().entityIDs) foes += count;
  Count(kFight);
  Count(kDefeatFoes, foes);
  if (battle->GetBattleResult().Pass) CountWins(battle->GetInstanceID(), 1);
}

void CountSweeps(int64_t level, int times) {
  Count(kFight, times);
  CountWins(level, times);
}
void CountSweep(const LevelSweep& request) {
  CountSweeps(Number(request, Field::instid), static_cast<int>(Number(request, Field::count)));
}
void CountSweepWithTickets(const ApAccelerateLevelSweep& request) { CountSweeps(Number(request, Field::levelid), 1); }

// Servants

void CountServants(Entity::PropertyChangeedObservable&) {
  const Entity::ServantCore& servants = CurrentUser().GetServantInfo();
  std::vector<Goal> goals;
  const auto reach = [&goals](const Goal& goal, int now) {
    if (goal.count != now) goals.push_back({goal.row, now});
  };
  for (const Goal& goal : GoalsOf(kOwnServants)) reach(goal, static_cast<int>(servants.GetAllUnlockSv().size()));
  for (const Goal& goal : GoalsOf(kReachFavour)) {
    const ObservableSingleServant* servant = servants.GetObservableServantsByID(goal.row->achievement_argu2);
    if (servant) reach(goal, servant->FavorabilityLevel());
  }
  Tell(goals);
}

// They come in many ways: by draws, shards and weapons.
void FollowServants(const RoleLoginLogic&) {
  using Servant = std::shared_ptr<ObservableSingleServant>;
  const auto follow = [](const Servant& servant) { CurrentUser().AddBinding(servant->Subscribe(&CountServants)); };
  engine::BindCollection<Servant>(CurrentUser().GetServantInfo().ObservableServants(), CurrentUser(), follow, {});
}

// Claims bring what the page lists.

void Reward(const std::string& ids, lootmod::LootResult& reply) {
  for (const std::string& id : engine::Text::Split(ids, "|")) {
    const auto quest = engine::Text::ToInt64(id);
    if (!quest) continue;
    for (const DrawResultData& each : Entity::GameDataHelper::getAchievementOrQuestRewardList(*quest))
      Add(*reply.mutable_lootobjects(), {each.LootType, each.LootID, static_cast<int>(each.Value), each.Num});
  }
}

template <class Claim>
void RewardOne(const Claim& request, lootmod::LootResult& reply) {
  Reward(Argument(request, Field::jobid), reply);
}
void RewardAll(const BatchUpdateQuest& request, lootmod::LootResult& reply) {
  Reward(Argument(request, Field::jobids), reply);
}

// The list stays, but what tells of waiting rewards follows what has been claimed.
void CountRewards(const GetAllQuest&) { CurrentUser().GetQuest().ChangeQuest({}); }

}  // namespace

void BeginDailyQuests() {
  std::vector<Goal> goals;
  for (const auto& quest : CurrentUser().GetQuest().QuestJob) {
    const int kind = quest->Type();
    const TypeCsvAchievement* row = GameTables().GetAchievement(quest->ID());
    const bool isDaily = kind == GlobalConstant::QUEST_TYPE_DAILY || kind == GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY;
    if (row && isDaily) goals.push_back({row, 0});
  }
  Tell(goals);
  Count(kSignIn);
}

void OfflineBooks::KeepQuests() {
  On(&FollowServants);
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
  On(&CountBattle<ActivityStoryLose>);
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
