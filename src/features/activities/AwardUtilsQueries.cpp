// What activity scripts ask about the player, the screens that they open and the motions that they run.
#include "assets/servers/Domain.h"
#include "assets/servers/NetMsgRouter.h"
#include "battle/fx/GMathBezier.h"
#include "battle/levels/PlayModeMngr.h"
#include "core/Edition.h"
#include "core/GUtilTime.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/tween/Tween.h"
#include "engine/ui/UiCamera.h"
#include "features/activities/AwardUtils.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/UIAnnouncement.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "platforms/OrvikHelper.h"
#include "proto/rate.pb.h"
#include "rules/ActiveInfoHelper.h"
#include "scripting/LuaManager.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/MngrUI.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UIEffectControl.h"
#include "ui/widgets/UtilWebViewHelp.h"

namespace Tolvane::Mirel::Common::Utils {
namespace {

using namespace Data::Entity;
using namespace View::Panel;

constexpr int64_t kTicksPerSecond = 10'000'000;

int StatusCode(int status) {
  if (status == 0) return AwardUtils::kRewardWaits;
  return status == AchievementJob::ALREADY_RECEIVE ? AwardUtils::kRewardTaken : AwardUtils::kUnderWay;
}

engine::DateTime LocalEpoch() { return engine::Time::ToLocal(GUtilTime::UTC_START); }

void CallScript(const std::string& func) {
  Ref<Lunvale::LuaManager> scripts = Lunvale::LuaManager::GetInstance();
  if (scripts && !func.empty()) scripts->CallFunction(func);
}

// Takes the lobby out of the player's hands and hides its interface, or gives both back.
void SetLobbyInteractive(bool interactive) {
  if (Ref<MainScenePanel> lobby = MainScenePanel::current; lobby && interactive)
    lobby->OpenDrag();
  else if (lobby)
    lobby->CloseDrag();

  Ref<engine::Camera> camera = MngrUI::cameraMainUI();
  if (!camera) return;
  camera->SetEnabled(interactive);
  if (Ref<engine::UiCamera> input = camera->Owner()->Get<engine::UiCamera>()) input->SetEnabled(interactive);
}

// The 3D object that the lobby's entry of the activities follows, or null.
Ref<SceneObject> ActivityLandmark() {
  Ref<MainScenePanel> lobby = MainScenePanel::current;
  Ref<PositionSync> marker = lobby && lobby->run ? lobby->run->Owner()->Get<PositionSync>() : nullptr;
  return marker ? marker->target : nullptr;
}

engine::Routine MoveAlong(Ref<SceneObject> object, GMathBezier::BezierData curve, float seconds,
                          Delegate<void(Ref<SceneObject>)> callback) {
  float t = 0;
  while (t < 1) {
    co_await engine::NextFrame();
    if (!object) co_return;
    t = seconds > 0 ? std::min(t + engine::Time::Delta() / seconds, 1.f) : 1;
    object->SetLocalPosition(GMathBezier::getBezier(curve, t).result);
  }
  callback(object);
}

}  // namespace

UserInfo& AwardUtils::GetUserInfo() { return CurrentUser(); }
int AwardUtils::GetUserInfoTestCode() { return CurrentUser().test_code; }
ObservablePlayer& AwardUtils::GetPlayer() { return CurrentPlayer(); }
int64_t AwardUtils::RoleID() { return CurrentPlayer().RoleID(); }
int AwardUtils::GetCurrentLevel() { return CurrentPlayer().GetCurrentLevel(); }

bool AwardUtils::GetLevelIsPassByID(int64_t levelId) {
  const ObservableSingleLevel* level = CurrentUser().GetProgress().GetLevelByID(levelId);
  return level && level->IsClear();
}

int AwardUtils::GetAchievementStatusByID(int64_t id) {
  const AchievementJob* job = CurrentUser().GetAchievement().GetAchieveJobByID(id);
  return job ? StatusCode(job->Status) : kNoJob;
}

int AwardUtils::GetTaskStatusByID(int64_t id) {
  const ObservableJob* job = CurrentUser().GetQuest().GetJobByID(id);
  return job ? StatusCode(job->Status()) : kNoJob;
}

int AwardUtils::GetTaskProgressByID(int64_t id) {
  const ObservableMetaInfo* progress = CurrentUser().GetQuest().GetMetaByID(id);
  return progress ? progress->Meta() : 0;
}

Value::List AwardUtils::GetDrawInfo() {
  Value::List pools;
  for (const View::Panel::DrawInfoPtr& pool : LotteryNewPanel::GetDrawInfo())
    pools.push_back(engine::ScriptArgument(pool));
  return pools;
}

int AwardUtils::GetTotalDrawNum(int64_t rateId) {
  const auto& rates = CurrentUser().RateInfos().ratemap();
  const auto rate = rates.find(rateId);
  return rate == rates.end() ? 0 : rate->second.totaldrawnum();
}

std::string AwardUtils::GetCurLanguageStr() {
  static constexpr const char* kNames[] = {"cn", "tw", "jp", "kr", "en"};
  const auto language = static_cast<size_t>(Edition::language());
  return kNames[language < std::size(kNames) ? language : 0];
}

bool AwardUtils::IsGuideRuning() {
  return MngrAntMethod::instance()->GetCurrPlayListContainsGuide() ||
         Guide::GuideLessonExecutor::GetInstance().isRunning();
}

bool AwardUtils::CheckStoryUnlock(int64_t groupId, int64_t storyId) {
  StoryGroup* group = CurrentUser().getStory().GetStoryGroupById(groupId);
  const StoryNode* story = group ? group->GetStoryById(storyId) : nullptr;
  return story && story->Unlock;
}

void AwardUtils::UnlockStory(int64_t groupId, int64_t storyId, int64_t activityId, Function callback) {
  CurrentUser().getStory().CheckAndUnlockActivityStory(groupId, storyId, activityId, std::move(callback));
}

void AwardUtils::OpenStory(int64_t storyId) { Guide::GuideLessonExecutor::GetInstance().StartStoryLesson(storyId, {}); }

int64_t AwardUtils::DateTime2Timestamp(engine::DateTime date) {
  return (date.ticks - LocalEpoch().ticks) / kTicksPerSecond;
}
engine::DateTime AwardUtils::Timestamp2DateTime(int64_t seconds) {
  return LocalEpoch().AddSeconds(static_cast<double>(seconds));
}

void AwardUtils::GoNoticeOnePage(int noticeId) {
  if (Ref<UIAnnouncement> board = GUtilUISuper::show<UIAnnouncement>("UIAnnouncement")) board->openTitle = noticeId;
}

void AwardUtils::OpenWebURLNotie(const std::string& url, bool sIsOpenIn, Function onClose) {
  const auto& domains = NetMsgRouter::Instance().domainConfObj;
  UtilWebViewHelp::ShowWeb(url.empty() && domains ? domains->Talking : url, sIsOpenIn, std::move(onClose));
}

void AwardUtils::ChangePlayMode(int64_t instanceId, int64_t baseId, int serial, int battleCount, int maxBattleCount) {
  Playmode::PlayModeMngr::GetInstance().GetNewActivityChallenge(instanceId, baseId, serial, battleCount,
                                                                maxBattleCount);
}

void AwardUtils::OpenCafe(const std::string& roleId) { OrvikHelper::GetInstance().OrvikOpenCafe(roleId); }

void AwardUtils::ActivityRemind(bool isShown) {
  if (MainScenePanel::current) MainScenePanel::current->ActivityRemind(isShown);
}

void AwardUtils::JPAdjustLoginReward() { ActiveInfoHelper::JPAdjustLoginReward(); }
void AwardUtils::SetTrainingSceneID(int64_t id) { GetInstance().trainingSceneID = id; }

void AwardUtils::DoMove2AD(float timeR, float timeM, float angle, const std::string& func) {
  Ref<engine::Camera> camera = engine::Camera::Main();
  if (!camera) return CallScript(func);
  Ref<SceneObject> eye = camera->Owner();
  SetLobbyInteractive(false);

  const Function finish = [eye, func, position = eye->Position(), rotation = eye->Rotation()] {
    SetLobbyInteractive(true);
    eye->SetPosition(position);
    eye->SetRotation(rotation);
    CallScript(func);
  };
  const Function approach = [eye, timeM, finish] {
    Ref<SceneObject> landmark = ActivityLandmark();
    if (!landmark) return finish();
    engine::Tween::Move(eye, (eye->Position() + landmark->Position()) / 2.f, timeM)
        .By(engine::Ease::OutSine)
        .OnComplete(finish);
  };
  if (!ActivityLandmark()) return finish();
  engine::Tween::Rotate(eye, {0, angle, 0}, timeR).By(engine::Ease::OutSine).OnComplete(approach);
}

void AwardUtils::BezierMovie(Ref<SceneObject> object, Vec3 start, Vec3 end, Vec3 offset, float seconds,
                             Delegate<void(Ref<SceneObject>)> callback) {
  duration = seconds * glm::distance(start, end) / static_cast<float>(std::max(engine::Screen::Width(), 1));
  GMathBezier::BezierData curve = GMathBezier::getBezier({start, (start + end) / 2.f + offset, end}, 0);
  UIEffectControl::GetInstance().StartCoroutineEx(MoveAlong(object, std::move(curve), duration, std::move(callback)));
}

void AwardUtils::DescribeQueries(engine::TypeInfo<AwardUtils>& type) {
  METHODS(GetUserInfo, GetUserInfoTestCode, GetPlayer, RoleID, GetCurrentLevel, ActivityRemind, BezierMovie);
  type.Static("GetLevelIsPassByID", &GetLevelIsPassByID);
  type.Static("GetAchievementFinishedByID", &GetAchievementFinishedByID)
      .Static("GetAchievementStatusByID", &GetAchievementStatusByID);
  type.Static("GetTaskStatusByID", &GetTaskStatusByID).Static("GetTaskProgressByID", &GetTaskProgressByID);
  type.Static("GetDrawInfo", &GetDrawInfo).Static("GetTotalDrawNum", &GetTotalDrawNum);
  type.Static("GetCurLanguageStr", &GetCurLanguageStr).Static("IsGuideRuning", &IsGuideRuning);
  type.Static("CheckStoryUnlock", &CheckStoryUnlock).Static("UnlockStory", &UnlockStory);
  type.Static("OpenStory", &OpenStory).Static("DateTime2Timestamp", &DateTime2Timestamp);
  type.Static("Timestamp2DateTime", &Timestamp2DateTime).Static("GoNoticeOnePage", &GoNoticeOnePage);
  type.Static("OpenWebURLNotie", &OpenWebURLNotie).Static("ChangePlayMode", &ChangePlayMode);
  type.Static("OpenCafe", &OpenCafe).Static("JPAdjustLoginReward", &JPAdjustLoginReward);
  type.Static("SetTrainingSceneID", &SetTrainingSceneID).Static("DoMove2AD", &DoMove2AD);
}

}  // namespace Tolvane::Mirel::Common::Utils
