#include "model/progress/Quest.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/progress/ObservableJob.h"
#include "proto/achievemod.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Jobs and counters go the same ways: each entry of a reply and each record belongs to one quest.
int64_t QuestOf(const achievemod::Job& entry) { return entry.id(); }
int64_t QuestOf(const achievemod::MetaInfo& entry) { return entry.jobid(); }
int64_t QuestOf(const ObservableJob& record) { return record.ID(); }
int64_t QuestOf(const ObservableMetaInfo& record) { return record.JobID(); }

template <class Record>
using Records = engine::Collection<std::shared_ptr<Record>>;
template <class Entry>
using Entries = google::protobuf::RepeatedPtrField<Entry>;

const TypeCsvAchievement* Row(int64_t quest) { return ManagerCsv::GetInstance().GetAchievement(quest); }

std::shared_ptr<ObservableJob> Make(const achievemod::Job& job) {
  const TypeCsvAchievement* row = Row(job.id());
  return std::make_shared<ObservableJob>(job.id(), job.status(), job.valid(), row ? row->quest_type : 0, job.guide());
}

std::shared_ptr<ObservableMetaInfo> Make(const achievemod::MetaInfo& meta) {
  const int type = engine::Text::ToInt(meta.typeid_()).value_or(0);
  return std::make_shared<ObservableMetaInfo>(meta.jobid(), meta.tord(), type, meta.meta());
}

template <class Record>
Record* Find(const Records<Record>& records, int64_t quest) {
  auto found = std::ranges::find(records, quest, [](const auto& record) { return QuestOf(*record); });
  return found == records.end() ? nullptr : found->get();
}

}  // namespace

Quest::Quest() = default;
Quest::~Quest() = default;

ObservableJob* Quest::GetJobByID(int64_t ID) const { return Find(QuestJob, ID); }
ObservableMetaInfo* Quest::GetMetaByID(int64_t ID) const { return Find(QuestMeta, ID); }

// All quests

namespace {

bool IsAchievement(const TypeCsvAchievement* row) {
  return row && row->quest_type == GlobalConstant::QUEST_TYPE_ACHIEVEMENT;
}

// Quests of an activity count while it runs, and while its rewards can be taken.
bool IsOfThisTime(const TypeCsvAchievement& row) {
  if (row.action_quest_type == 0) return true;
  const ActivityPlay& activity = UserInfo::GetInstance().getActivityPlay();
  return (activity.ActOpen() || activity.IsDelayOpen()) && activity.Serial() == row.action_quest_type;
}

// What the reply leaves out goes. What is new comes first, in the reply's order; of two entries for one quest the last
// one counts.
template <class Record, class Entry>
void Replace(Records<Record>& records, const Entries<Entry>& entries, bool (*takes)(const Entry&)) {
  std::unordered_set<int64_t> sent, done;
  for (const Entry& entry : entries) {
    if (!IsAchievement(Row(QuestOf(entry)))) sent.insert(QuestOf(entry));
  }
  for (const auto& record : std::vector(records.begin(), records.end())) {
    if (!sent.contains(QuestOf(*record))) records.Remove(record);
  }
  for (int i = entries.size() - 1; i >= 0; --i) {
    const Entry& entry = entries[i];
    if (!takes(entry) || !done.insert(QuestOf(entry)).second) continue;
    if (Record* held = Find(records, QuestOf(entry)))
      held->Update(entry);
    else
      records.Insert(0, Make(entry));
  }
}

bool TakesJob(const achievemod::Job& job) {
  const TypeCsvAchievement* row = Row(job.id());
  if (!row) {
    UtilLog::LogError("csv == null{}", job.id());
    return false;
  }
  return !IsAchievement(row) && IsOfThisTime(*row);
}

bool TakesMeta(const achievemod::MetaInfo& meta) {
  const TypeCsvAchievement* row = Row(meta.jobid());
  if (!row) {
    UtilLog::Log("GetAchievement is null : {}", meta.jobid());
    return true;
  }
  return !IsAchievement(row) && IsOfThisTime(*row);
}

}  // namespace

void Quest::UpdateQuest(const achievemod::Result& quests) {
  UpdateFinishQuest(quests);
  UpdateQuestInProgress(quests);
  UpdateFlags();
}

void Quest::UpdateFinishQuest(const achievemod::Result& quests) { Replace(QuestJob, quests.jobs(), &TakesJob); }
void Quest::UpdateQuestInProgress(const achievemod::Result& quests) { Replace(QuestMeta, quests.metas(), &TakesMeta); }

// What an action has changed

namespace {

// None for an achievement, and for what this program does not know.
std::optional<int> KindOf(int64_t quest) {
  const TypeCsvAchievement* row = Row(quest);
  if (!row || IsAchievement(row)) return {};
  if (row->quest_type < GlobalConstant::QUEST_TYPE_HIDE) return {};
  if (row->quest_type > GlobalConstant::QUEST_TYPE_ACTIVITY_DAILY) return {};
  return row->quest_type;
}

template <class Record, class Entry>
void Change(Records<Record>& records, const Entry& entry) {
  if (Record* held = Find(records, QuestOf(entry)))
    held->Update(entry);
  else
    records.Add(Make(entry));
}

}  // namespace

void Quest::ChangeQuest(const achievemod::Result& quests) {
  for (const achievemod::Job& job : quests.jobs()) {
    UtilLog::Log("== ChangeQuest  Achievemod 更新， 编号:{}", job.id());
    const std::optional<int> kind = KindOf(job.id());
    if (!kind) continue;
    Change(QuestJob, job);
    if (*kind == GlobalConstant::QUEST_TYPE_HIDE)  // the tutorial waits for these
      Guide::GuideLessonProgressRecorder::GetInstance().CheckAndUpdateRecState(job.id());
  }
  for (const achievemod::MetaInfo& meta : quests.metas()) {
    if (KindOf(meta.jobid()).value_or(GlobalConstant::QUEST_TYPE_HIDE) != GlobalConstant::QUEST_TYPE_HIDE)
      Change(QuestMeta, meta);
  }
  UpdateFlags();
}

// Rewards that wait

void Quest::UpdateFlags() {
  UpdateNewDailyQuest();
  UpdateNewMainStoryQuest();
  UpdateNewGuideQuest();
  UpdateNewFavQuest();
  UpdateNewAPDailyQuest();
  UpdateNewAPQuest();
}

bool Quest::HasReward(int type) const {
  return std::ranges::any_of(QuestJob, [&](const auto& job) {
    return job->Type() == type && job->Status() == GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE;
  });
}

#define FLAG(Update, Flag, type) \
  void Quest::Update() { Flag = HasReward(GlobalConstant::type); }
FLAG(UpdateNewDailyQuest, HaveNewDailyQuestReceive, QUEST_TYPE_DAILY)
FLAG(UpdateNewMainStoryQuest, HaveNewMainStoryQuestReceive, QUEST_TYPE_MAIN_STORY)
FLAG(UpdateNewFavQuest, HaveNewFavQuestReceive, QUEST_TYPE_FAVOR)
FLAG(UpdateNewAPDailyQuest, HaveNewApDailyQuestReceive, QUEST_TYPE_ACTIVITY_DAILY)
FLAG(UpdateNewAPQuest, HaveNewAPQuestReceive, QUEST_TYPE_ACTIVITY)
#undef FLAG

// Unfinished guide quests count only up to the first that has a reward.
void Quest::UpdateNewGuideQuest() {
  bool reward = false, inProgress = false;
  for (const auto& job : QuestJob) {
    if (job->Type() != GlobalConstant::QUEST_TYPE_GUIDE) continue;
    reward = job->Status() == GlobalConstant::QUEST_STATUS_FINISH_NOT_RECEIVE;
    if (reward) break;
    inProgress = inProgress || job->Status() == GlobalConstant::QUEST_STATUS_NOT_FINISH;
  }
  HaveNewGuideQuestReceive = reward;
  HaveGuideQuestInProgressReceive = inProgress;
}

void Quest::Describe(engine::TypeInfo<Quest>& type) { METHODS(GetJobByID, GetMetaByID); }

}  // namespace Tolvane::Mirel::Data::Entity
