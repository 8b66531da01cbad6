#include "features/quests/QuestSystemManager.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/Stage.h"
#include "features/quests/RewardClaim.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "net/ProtocolManager.h"
#include "net/requests/AchievementRequests.h"
#include "rules/ReminderInfoHelper.h"
#include "rules/RewardEntries.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::GlobalConstant;

// The lists

std::array<QuestSystemManagerViewModel::Quests*, 7> QuestSystemManagerViewModel::Lists() {
  return {&DailyQuests, &RandomQuests, &SideQuests, &GuideQuest, &StoryQuest, &ActivityQuest, &ActivityDailyQuest};
}

QuestSystemManagerViewModel::Quests* QuestSystemManagerViewModel::ListOf(int kind) {
  switch (kind) {
    case GlobalConstant::QUEST_TYPE_DAILY:
      return &DailyQuests;
    case GlobalConstant::QUEST_TYPE_SIDE:
      return &SideQuests;
    case GlobalConstant::QUEST_TYPE_RANDOM:
      return &RandomQuests;
    case GlobalConstant::QUEST_TYPE_GUIDE:
      return &GuideQuest;
    case GlobalConstant::QUEST_TYPE_MAIN_STORY:
      return &StoryQuest;
    case GlobalConstant::QUEST_TYPE_ACTIVITY:
      return &ActivityQuest;
    case GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY:
      return &ActivityDailyQuest;
  }
  return nullptr;  // favour quests are shown with their servants, others nowhere
}

QuestInfoViewModel* QuestSystemManagerViewModel::Find(int64_t id) {
  for (const Quests* list : Lists()) {
    for (const auto& quest : *list) {
      if (quest->ID == id) return quest.get();
    }
  }
  return nullptr;
}

namespace {

Quest& Record() { return CurrentUser().GetQuest(); }

template <class T>
std::string Text(const std::vector<T>& list) {
  return NetMsgBase::ArgumentText(list);
}

void Follow(QuestInfoViewModel& entry, ObservableMetaInfo& meta) {
  const auto copy = [&entry, &meta] { SetIfChanged(entry.Meta, meta.Meta()); };
  entry.AddBinding(meta.Subscribe({&entry, [copy](PropertyChangeedObservable&) { copy(); }}));
  copy();
}

}  // namespace

void QuestSystemManagerController::Wire(ViewModel& vm) {
  On(vm.FinishiQuest, &QuestSystemManagerController::FinishiQuest);
  On(vm.OpenGuide, &QuestSystemManagerController::OpenGuide);
  On(vm.ReceiveAllQuest, &QuestSystemManagerController::ReceiveAllQuest);
}

// A quest and its counter come in either order: the later one of the two brings them together.
void QuestSystemManagerController::Initialize(ViewModel& vm) {
  using Self = QuestSystemManagerController;
  engine::BindCollection<MetaPtr>(Record().QuestMeta, vm, {this, &Self::AddQuestMeta}, {});
  engine::BindCollection<JobPtr>(Record().QuestJob, vm, {this, &Self::AddQuestJob}, {this, &Self::RemoveQuestJob});
  FollowFlags(vm);
  KeepWithPlayer(vm);
}

void QuestSystemManagerController::AddQuestJob(const JobPtr& job) {
  const TypeCsvAchievement* row = GameTables().GetAchievement(job->ID());
  if (!row) return UtilLog::LogError("add QuestJob fail, id={}", job->ID());
  ViewModel::Quests* list = QuestSystemManager->ListOf(row->quest_type);
  if (!list) return;
  const auto entry = questController_->CreateQuestInfo();
  const auto copy = [&job = *job, &shown = *entry] {
    SetIfChanged(shown.Status, job.Status());
    SetIfChanged(shown.Valid, job.Valid());
    SetIfChanged(shown.Guide, job.Guide());
  };
  entry->ID = job->ID();
  entry->Info = std::make_shared<QuestData>(job->ID());
  copy();
  entry->AddBinding(job->Subscribe({entry.get(), [copy](PropertyChangeedObservable&) { copy(); }}));
  if (ObservableMetaInfo* meta = Record().GetMetaByID(job->ID())) Follow(*entry, *meta);
  list->Add(entry);
}

void QuestSystemManagerController::RemoveQuestJob(const JobPtr& job) {
  for (ViewModel::Quests* list : QuestSystemManager->Lists()) {
    const auto entry = std::ranges::find(*list, job->ID(), [](const auto& each) { return each->ID.Get(); });
    if (entry != list->end()) return list->RemoveAt(static_cast<int>(entry - list->begin()));
  }
}

void QuestSystemManagerController::AddQuestMeta(const MetaPtr& meta) {
  if (QuestInfoViewModel* entry = QuestSystemManager->Find(meta->JobID())) Follow(*entry, *meta);
}

void QuestSystemManagerController::FollowFlags(ViewModel& vm) {
  const std::pair<engine::Property<bool>&, engine::Property<bool>&> flags[] = {
      {vm.NewNormalQuest, Record().HaveNewDailyQuestReceive},
      {vm.NewStoryQuest, Record().HaveNewMainStoryQuestReceive},
      {vm.NewGuideQuest, Record().HaveNewGuideQuestReceive},
      {vm.NewAPQuest, Record().HaveNewAPQuestReceive},
      {vm.NewAPDailyQuest, Record().HaveNewApDailyQuestReceive},
      {vm.InProgressGuideQuest, Record().HaveGuideQuestInProgressReceive}};
  for (const auto& [shown, flag] : flags) {
    shown = flag.Get();
    vm.AddBinding(flag.Subscribe({&vm, [&shown = shown](bool value) { shown = value; }}));
  }
  const auto countAchievements = [&vm] { SetIfChanged(vm.NewAchieve, ReminderInfoHelper::CanReceiveAchivement()); };
  countAchievements();
  vm.AddBinding(CurrentUser().GetAchievement().Subscribe(
      {&vm, [countAchievements](PropertyChangeedObservable&) { countAchievements(); }}));
}

// Claims

namespace {

// Rewards that wait, in the order of the record.
struct Waiting {
  template <class Predicate>
  explicit Waiting(Predicate fits) {
    for (const auto& job : Record().QuestJob) {
      const TypeCsvAchievement* row = GameTables().GetAchievement(job->ID());
      if (!row || job->Status() != GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE || !fits(*row)) continue;
      jobs.push_back(job);
      ids.push_back(job->ID());
      types.push_back(row->achievement_type);
    }
  }

  std::vector<std::shared_ptr<ObservableJob>> jobs;
  std::vector<int64_t> ids;
  std::vector<int> types;
};

}  // namespace

void QuestSystemManagerController::FinishiQuest(ViewModel& vm, int64_t id) {
  const Waiting quest([id](const TypeCsvAchievement& row) { return row.ID == id; });
  if (quest.jobs.empty()) return;
  Claim(vm, quest.jobs, std::make_shared<UpdateQuest>(Text(quest.ids), Text(quest.types)), vm.AfterFinishQuest);
}

void QuestSystemManagerController::ReceiveAllQuest(ViewModel& vm, int kind) {
  const Waiting quests([kind](const TypeCsvAchievement& row) { return row.quest_type == kind; });
  if (quests.jobs.empty()) return;
  Claim(vm, quests.jobs, std::make_shared<BatchUpdateQuest>(Text(quests.ids), Text(quests.types)),
        vm.FinishReceiveAllQuest);
}

void QuestSystemManagerController::Claim(ViewModel& vm, const Jobs& jobs, const std::shared_ptr<LootRequest>& request,
                                         engine::Command<>& ended) {
  for (const JobPtr& job : jobs) job->SetStatus(GlobalConstant::QUEST_STATUS_RECEIVE);
  vm.QuestLoots.Clear();
  vm.QuestResult = -1;

  RewardClaim claim{request, std::make_shared<GetAllQuest>()};
  claim.taken = {this, [this, &vm](const LootObjects& reward) { dealNormalQuestResult(vm, reward); }};
  claim.refused = [jobs] {
    for (const JobPtr& job : jobs) job->SetStatus(GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE);
  };
  claim.ended = {&vm, [&ended] { ended(); }};
  claim.Send();
}

void QuestSystemManagerController::dealNormalQuestResult(ViewModel& vm, const LootObjects& reward) {
  const ObservablePlayer& player = CurrentPlayer();
  vm.BeforeLv = player.Level();
  vm.BeforeStamina = player.Stamina();
  for (const DrawResultData& loot : RewardEntries::Take(reward).loots) {
    if (loot.LootType != static_cast<int>(GlobalEnum::ResType::GuildVitality)) vm.QuestLoots.Add(loot);
  }
  vm.AfterLv = player.Level();
  vm.AfterStamina = player.Stamina();
  vm.QuestResult = 0;
}

// Guide quests

void QuestSystemManagerController::OpenGuide(ViewModel&, int64_t id) {
  const ObservableJob* job = Record().GetJobByID(id);
  if (!job) return;
  if (job->Guide()) return UtilLog::LogError("Guide is ture:{}", id);
  targetJobId_ = id;
  const auto request = std::make_shared<OpenGuild>(std::to_string(id));
  request->DearResult += [](int, const LootObjects& reward) { RewardEntries::Take(reward); };
  const auto fetch = std::make_shared<GetAllQuest>();
  const Function begin{this, &QuestSystemManagerController::SuccessfulOpenGuide};
  fetch->OnFailedDelegate += [begin](const std::string&) { begin(); };
  ProtocolManager::GetInstance().SendNormalMessageSeq({request, fetch}, begin);
}

// Touches are blocked until the lesson begins, or cannot.
void QuestSystemManagerController::SuccessfulOpenGuide() {
  ObservableJob* job = Record().GetJobByID(targetJobId_);
  const TypeCsvAchievement* row = GameTables().GetAchievement(targetJobId_);
  if (!job || !row) return;
  job->SetGuide(true);
  if (const auto stage = Mirel::Guide::Content::Stage::GetInstance()) stage->ShowExtraScreenMask();
  Mirel::View::UIFrame::UISceneManager::getInstance().GoToInQuestPanel(targetJobId_);
  Mirel::Guide::GuideLessonExecutor::GetInstance().StartGuideTaskLesson(row->trigger_guide);
}

}  // namespace Tolvane
