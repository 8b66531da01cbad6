#include "features/quests/achievements/AchievementSystemManager.h"

#include <unordered_set>

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "features/quests/RewardClaim.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Achievement.h"
#include "model/progress/ProgressingAchieveDetail.h"
#include "net/requests/AchievementRequests.h"
#include "rules/RewardEntries.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::GlobalConstant;

void AchievementSystemManagerController::Wire(ViewModel& vm) {
  On(vm.GetReward, &AchievementSystemManagerController::GetReward);
}

void AchievementSystemManagerController::Initialize(ViewModel& vm) {
  Achievement& record = CurrentUser().GetAchievement();
  const auto follow = [this, &vm, &record](PropertyChangeedObservable&) { Generate(vm, record); };
  vm.AddBinding(record.Subscribe({this, follow}));
  Generate(vm, record);
  KeepWithPlayer(vm);
}

// The list

namespace {

using Counters = std::unordered_map<int64_t, const AchievementMeta*>;

Counters CountersOf(const Achievement& record) {
  Counters counters;
  for (int i = 0; i < record.GetProgressingAchieveLength(); ++i) {
    const AchievementMeta* counter = record.GetProgressingAchieveByIndex(i);
    counters.emplace(counter->HeadID, counter);
  }
  return counters;
}

// A claimed achievement needs no counter: it has reached what it asks for. Null if there is nothing to show.
std::shared_ptr<ProgressingAchieveDetail> DetailOf(const AchievementJob& job, const Counters& counters) {
  if (job.Status == GlobalConstant::ACHIEVEMENT_FINISH_REWARD_HAVE_RECEIVE)
    return GameTables().GetAchievement(job.ID) ? std::make_shared<ProgressingAchieveDetail>(job.ID) : nullptr;
  const bool isOpen = job.Status == GlobalConstant::ACHIEVEMENT_OPEN_NOT_FINISH;
  if (!isOpen && job.Status != GlobalConstant::ACHIEVEMENT_FINISH_REWARD_NOT_RECEIVE) return nullptr;
  const auto counter = counters.find(job.ID);
  if (counter != counters.end()) return std::make_shared<ProgressingAchieveDetail>(*counter->second);
  UtilLog::LogError("GetProgressingAchieveByID error@{} job.ID={}",
                    isOpen ? "OPEN_NOT_FINISH" : "FINISH_REWARD_NOT_RECEIVE", job.ID);
  return nullptr;
}

}  // namespace

// Rows live as long as their achievement is listed. Only those that have changed read the tables again.
void AchievementSystemManagerController::Generate(ViewModel& vm, const Achievement& record) {
  std::unordered_map<int64_t, std::shared_ptr<AchievementInProgressViewModel>> unlisted;
  for (const auto& row : vm.Achievements) unlisted.emplace(row->CurrentID, row);
  const Counters counters = CountersOf(record);
  std::unordered_set<int64_t> listed;
  for (const AchievementJob& job : record.AchieveJob()) {
    if (!listed.insert(job.ID).second) continue;
    const auto detail = DetailOf(job, counters);
    if (!detail) continue;
    const auto found = unlisted.extract(job.ID);
    const auto row = found ? found.mapped() : rowController_->CreateAchievementInProgress();
    const std::string progress = detail->ArgsToStr();
    if (row->pro && row->Status == job.Status && row->Argus == progress) continue;
    detail->SetCurrentID(job.ID);
    detail->Status = job.Status;
    row->pro = detail;
    SetIfChanged(row->HeadID, detail->HeadID);
    SetIfChanged(row->Status, job.Status);
    SetIfChanged(row->CurrentID, job.ID);
    SetIfChanged(row->Argus, progress);
    if (!found) vm.Achievements.Add(row);
  }
  for (const auto& [id, row] : unlisted) vm.Achievements.Remove(row);
}

// Claims

void AchievementSystemManagerController::GetReward(ViewModel& vm, int64_t id) {
  Achievement& record = CurrentUser().GetAchievement();
  const TypeCsvAchievement* row = GameTables().GetAchievement(id);
  if (!row || !record.IsAchievementFinished(id)) return;
  const std::string job = std::to_string(id);
  record.FinishAchievement(job);
  vm.Loots.Clear();
  vm.ReceiveResult = -1;

  using namespace Mirel::Data::NetIO;
  RewardClaim claim{std::make_shared<AchieveUpdate>(job, std::to_string(row->achievement_type)),
                    std::make_shared<GetAllAchieve>()};
  claim.taken = {this, [this, &vm](const LootObjects& reward) { dealResult(vm, reward); }};
  claim.refused = [id] {
    CurrentUser().GetAchievement().ChangeAchievement({{id, GlobalConstant::ACHIEVEMENT_FINISH_REWARD_NOT_RECEIVE}}, {});
  };
  claim.ended = {&vm, [&vm] { vm.FinishGetReward(); }};
  claim.Send();
}

void AchievementSystemManagerController::dealResult(ViewModel& vm, const LootObjects& reward) {
  for (const DrawResultData& loot : RewardEntries::Take(reward).loots) vm.Loots.Add(loot);
  vm.ReceiveResult = 0;
}

}  // namespace Tolvane
