#include "features/guide/json/Lesson.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "config/TypeCsvLessonTrigger.h"
#include "core/EnumName.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/json/GuideCmdAPI.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/lesson/LessonNames.h"
#include "features/guide/stage/ScreenMask.h"
#include "model/guide/GuideCfg.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/progress/BattleResult.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityRequests.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::Guide::Content {

using Core::Manager::Audio::AudioManager;
using Data::NetIO::LessonTriggerStateUpdate, Data::NetIO::ProtocolManager;
using DataModel::LessonSettingData, DataModel::RoundInfo;
using Event::ResponsiveEvtType;
using enum DataModel::ActionEvent;

namespace {

constexpr const char* kCombat = "combat";
constexpr const char* kScreenMask = "screenmask";  // a tap anywhere

Stage& StageOfLesson() { return *Stage::GetInstance(); }

std::shared_ptr<DataModel::LessonTrigger> TriggerOf(int recID) {
  return GuideLessonProgressRecorder::GetInstance().GetLessonTriggerByRecID(recID);
}

DataModel::ActionEvent ActionOf(const std::string& name) {
  if (name.empty()) return onclick;
  for (int i = static_cast<int>(none); i <= static_cast<int>(oncombatfield); ++i) {
    const auto action = static_cast<DataModel::ActionEvent>(i);
    if (EnumName(action) == engine::Text::Lower(name)) return action;
  }
  return undef;
}

ResponsiveEvtType EventOf(DataModel::ActionEvent action) {
  switch (action) {
    case onwin:
      return ResponsiveEvtType::CombatWin;
    case onfinish:
      return ResponsiveEvtType::CombatFinish;
    case onunitcall:
      return ResponsiveEvtType::UnitCall;
    case onbegin:
      return ResponsiveEvtType::CombatBegin;
    case oncombatfield:
      return ResponsiveEvtType::CombatField;
    default:
      return ResponsiveEvtType::none;
  }
}

void Send(const RecPointPrepareInfo& records) {
  ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<LessonTriggerStateUpdate>(records.GetRecIDArr(), records.GetRecStateArr()));
}

}  // namespace

Lesson::Lesson(int progressRecID, const std::string& suffix) : recID_(progressRecID) {
  const std::string file = Config::GuideCfg::GetLessonJsonFileName(suffix);
  UtilLog::Log("[G] load lesson: " + file);
  const auto text = IsAssetName(suffix) ? AssetsManager::LoadText("Config/lesson/" + file) : std::nullopt;
  if (auto read = LessonSettingData::Read(text.value_or("")))
    data = std::move(*read);
  else
    UtilLog::LogError("[G]加载错误： lessonFileSuffixName ={}  lessonFileName={}", suffix, file);
}

// From round to round

void Lesson::BeginRound(int index, RunningMode mode) {
  Stage& stage = StageOfLesson();
  stage.screenMask->Hide();
  stage.screenMask->BeginScreenProtect();
  const auto trigger = TriggerOf(recID_);
  isStory_ = mode == RunningMode::debugStoryMode || (trigger && !trigger->rawData.storyID.empty());
  if (isStory_) stage.storyTransition->Open(data.claim.stage.allowQuickOpen);
  StartMusic();
  currRunningMode_ = mode;
  EnterRound(index);
}

void Lesson::StartMusic() {
  const std::string& music = data.claim.defaultBGM;
  if (music == DataModel::ClaimInfo::kMusicGoesOn) return;
  AudioManager& audio = AudioManager::GetInstance();
  previousBGM_ = audio.GetCurrPlayingBgmID();
  if (const int64_t id = engine::Text::ToInt64(music).value_or(0)) return audio.PlayGuideBGM(id, 0);
  audio.StopBGM();
  audio.StopGuideBGM();
}

void Lesson::TryRecoverPreviousBGM() {
  if (previousBGM_ == 0) return;
  AudioManager& audio = AudioManager::GetInstance();
  audio.StopGuideBGM();
  audio.PlayBGM(std::exchange(previousBGM_, 0), true, 0);
}

void Lesson::BeginRoundFromRecState(int state) {
  const auto reaches = [next = state + 1](const RoundInfo& round) { return round.recPoint == next; };
  const auto target = std::find_if(data.rounds.rbegin(), data.rounds.rend(), reaches);
  if (target == data.rounds.rend()) {
    UtilLog::LogError("[G]检索 NextRecState时，没有newRecState:{}", state + 1);
    return UtilLog::LogError("[G]恢复中断的 lesson失败");
  }
  const int count = static_cast<int>(data.rounds.size());
  continuePlayPlanList_.clear();
  for (int at = static_cast<int>(data.rounds.rend() - target) - 1; at != -1; at = data.rounds[at].parentIdx) {
    if (at < 0 || at >= count || std::ssize(continuePlayPlanList_) == count) {
      UtilLog::LogError("[G]parent index 越界:{}", at);
      break;
    }
    continuePlayPlanList_.insert(continuePlayPlanList_.begin(), at);
  }
  continuePlayPlanIndex_ = 0;
  currRunningMode_ = RunningMode::continueMode;
  EnterPlannedRound();
}

void Lesson::EnterPlannedRound() {
  if (continuePlayPlanIndex_ + 1 == continuePlayPlanList_.size()) {
    UtilLog::Log("[G]到达恢复的目标round,切换为正常模式");
    currRunningMode_ = RunningMode::normalMode;
  }
  EnterRound(continuePlayPlanList_[continuePlayPlanIndex_]);
}

void Lesson::NextRound() {
  if (delayNextRoundTask_) return;
  const ConversationManager& conversation = *StageOfLesson().conversationMngr;
  if (!conversation.GetIsRunning() || !conversation.GetIsRunningAnim()) return MoveOn();
  delayNextRoundTask_ = true;
  StageOfLesson().StartRoutine(MoveOnWhenStill(this));
}

engine::Routine Lesson::MoveOnWhenStill(Ref<Lesson> lesson) {
  while (StageOfLesson().conversationMngr->GetIsRunningAnim()) co_await engine::NextFrame();
  co_await engine::EndOfFrame();
  if (!lesson) co_return;
  lesson->delayNextRoundTask_ = false;
  lesson->MoveOn();
}

void Lesson::MoveOn() {
  UtilLog::Log("Try do next round Finish");
  StageOfLesson().TryStopSpeech();
  switch (currRunningMode_) {
    case RunningMode::normalMode:
    case RunningMode::storyMode:
    case RunningMode::debugStoryMode:
      if (currRoundNum_ + 1 < std::ssize(data.rounds)) EnterRound(currRoundNum_ + 1);
      return;
    case RunningMode::continueMode:
      ++continuePlayPlanIndex_;
      return EnterPlannedRound();
    default:
      return UtilLog::LogError("[G]运行模式错误, roundIdx={}", currRoundNum_);
  }
}

// A round

const RoundInfo* Lesson::CurrentRound() const {
  return currRoundNum_ >= 0 && currRoundNum_ < std::ssize(data.rounds) ? &data.rounds[currRoundNum_] : nullptr;
}

void Lesson::EnterRound(int index) {
  currRoundNum_ = index;
  UtilLog::Log("[G]<第{}回合开始>", index);
  const RoundInfo* round = CurrentRound();
  Stage& stage = StageOfLesson();
  if (!round) {
    stage.screenMask->EndScreenProtect();
    return UtilLog::LogError("[G]index越界错误:{}", index);
  }
  stage.screenMask->BeginScreenProtect();
  PrepareRecPoint();
  stage.RoundReset();
  playerActionDict_.clear();
  GuideRound::SetTriggerObjNull();
  if (round->triggerID.empty() || round->triggerID == kCombat) return RunB4Cmd();
  if (round->triggerID == kScreenMask) stage.screenMask->Show(false);
  currRoundState_ = RoundExecState::wait4Trigger;
  stage.StartRoutine(WaitForTrigger(this, index));
}

// The player can do nothing meanwhile, so it does not wait for ever.
engine::Routine Lesson::WaitForTrigger(Ref<Lesson> lesson, int round) {
  constexpr int kPatience = 900;  // steps
  const std::string button = lesson->data.rounds[round].triggerID;
  for (int idle = 0; idle < kPatience; ++idle) {
    co_await engine::NextFrame();
    const bool isCurrent =
        lesson && lesson->currRoundNum_ == round && lesson->currRoundState_ == RoundExecState::wait4Trigger;
    if (!isCurrent) co_return;
    if (ProtocolManager::GetInstance().IsAngNormalMsgNotHandled())
      idle = 0;
    else if (GuideRound::IsCatchStableTriggerObj(button))
      co_return lesson->RunB4Cmd();
  }
  UtilLog::LogError("[G]there is no button {}, currRound={}", button, round);
  lesson->EndLesson();
}

void Lesson::RunB4Cmd() {
  const int index = currRoundNum_;
  const RoundInfo round = *CurrentRound();
  currRoundState_ = RoundExecState::runB4CMD;
  RunCommands(round.b4cmdList);
  if (currRoundNum_ != index || currRoundState_ != RoundExecState::runB4CMD) return;  // they have led on
  StageOfLesson().screenMask->EndScreenProtect();
  if (!round.triggerID.empty()) WaitInteractiveAction();
  if (round.triggerID == kScreenMask && playerActionDict_.empty()) StageOfLesson().screenMask->Hide();
}

bool Lesson::RunCommands(const Commands& commands) {
  for (const auto& [name, arguments] : commands) {
    if (GuideCmdAPI::ParseAndRunCmd(*this, name, arguments)) continue;
    UtilLog::LogError("[G]cmd 无法执行,currRound={} name={}", currRoundNum_, name);
    return false;
  }
  return true;
}

void Lesson::RunA4Cmd(int round) {
  currRoundState_ = RoundExecState::runA4CMD;
  Stage& stage = StageOfLesson();
  stage.TryCancelAutoFocus();
  stage.screenMask->Hide();  // the commands may lead nowhere
  if (stage.GetCurrFocusStyle() == Stage::FocusStyle::Default) stage.screenMask->BeginScreenProtect();
  SendRecPoint();
  const Commands commands = data.rounds[round].a4cmdList;
  RunCommands(commands);
  if (currRoundNum_ == round && currRoundState_ == RoundExecState::runA4CMD) stage.screenMask->EndScreenProtect();
}

void Lesson::WaitForSecAndExeAfterTriggerCmd(int sec) { StageOfLesson().StartRoutine(RunA4CmdLater(this, sec)); }

engine::Routine Lesson::RunA4CmdLater(Ref<Lesson> lesson, int seconds) {
  const int round = lesson->currRoundNum_;
  co_await engine::Seconds(static_cast<float>(seconds));
  const bool isCurrent =
      lesson && lesson->currRoundNum_ == round && lesson->currRoundState_ != RoundExecState::unassign;
  if (isCurrent) lesson->RunA4Cmd(round);
}

// What it waits for

void Lesson::WaitInteractiveAction() {
  const RoundInfo& round = *CurrentRound();
  const ActionEvent action = ActionOf(round.evtType);
  if (action == none) return UtilLog::LogError("[G]参数无效 evtType=" + round.evtType);
  if (action == undef) return UtilLog::LogError("[G]参数拼写有误 evtType=" + round.evtType);
  if (action == onguidedrawfinish) return;
  currRoundState_ = RoundExecState::wait4Action;
  waitActionEvnt_ = action;
  if (const ResponsiveEvtType event = EventOf(action); event != ResponsiveEvtType::none)
    combatActionDict_[event] = currRoundNum_;
  else
    playerActionDict_[CurrTrigger().Id()] = currRoundNum_;
}

bool Lesson::GetIsWait4SpecifiedAction(ActionEvent action) {
  UtilLog::Log("wait ={}  actionEvt={}", EnumName(waitActionEvnt_), EnumName(action));
  if (waitActionEvnt_ != action) return false;
  currRoundState_ = RoundExecState::recvAction;
  return true;
}

bool Lesson::IsValidButtonExObj(Ref<ButtonEx> button) const {
  return button && playerActionDict_.contains(button->Owner().Id());
}

void Lesson::OnBtnUIEvt(const Event::BtnUIEvent& evt) {
  const auto awaited = playerActionDict_.extract(evt.btnObj.Id());
  if (!awaited) return;
  GuideRound::SetTriggerObjNull();
  UtilLog::Log("[G]------------------教学模块 接收到 UI触发的事件， 准备进入后续执行");
  RunA4Cmd(awaited.mapped());
}

void Lesson::OnCombatEvt(const Event::ResponsiveEvent& evt) {
  UtilLog::Log("key ={} dict len:{}", EnumName(evt.type), combatActionDict_.size());
  const auto awaited = combatActionDict_.extract(evt.type);
  if (!awaited) return;
  GuideRound::SetTriggerObjNull();
  RunA4Cmd(awaited.mapped());
}

Ref<SceneObject> Lesson::CurrTrigger() { return GuideRound::GetCurrTriggerObj(); }
std::string Lesson::CurrTriggerName() { return CurrTrigger() ? CurrTrigger()->Name() : "Null"; }

// Skipping and ending

int Lesson::FindConversationEndRound() const {
  const auto ends = [](const DataModel::GuideCMD& command) { return engine::Text::Lower(command.cmdName) == "c_end"; };
  for (int i = std::max(currRoundNum_, 0); i < std::ssize(data.rounds); ++i) {
    if (std::ranges::any_of(data.rounds[i].a4cmdList, ends)) return i;
  }
  return -1;
}

void Lesson::ExecSkipActions(int index) {
  if (currRoundState_ != RoundExecState::wait4Action || index < 0 || index >= std::ssize(data.rounds)) return;
  playerActionDict_.clear();
  currRoundNum_ = index;
  PrepareRecPoint();
  RunA4Cmd(index);
}

void Lesson::EndLesson() {
  playerActionDict_.clear();
  combatActionDict_.clear();
  waitActionEvnt_ = none;
  currRoundState_ = RoundExecState::unassign;
  StageOfLesson().screenMask->EndScreenProtect();
  TryRecoverPreviousBGM();
  UtilLog::Log("[G]==== lesson end ===");
}

void Lesson::MarkPassed() const { UtilLog::LogError("[G]尚未实现"); }
void Lesson::doInterrupt() { StageOfLesson().ForceClear(); }

// What the server has to learn

void Lesson::PrepareRecPoint() {
  const RoundInfo* round = CurrentRound();
  if (!round || !round->recPoint) return;
  UtilLog::Log("执行到一个 引导recPoint");
  const auto trigger = TriggerOf(recID_);
  const bool isForced = currRunningMode_ == RunningMode::normalMode || currRunningMode_ == RunningMode::continueMode;
  if (!isForced || !trigger) return UtilLog::Log("模式不符合要求 不执行引导recPoint");
  recPointPrepareInfo.emplace(recID_, *trigger, *round->recPoint);
  UtilLog::Log(" 引导 recPointPrepareInfo created");
}

void Lesson::SendRecPoint() {
  if (!recPointPrepareInfo) return;
  if (ProtocolManager::GetInstance().IsAngNormalMsgNotHandled())
    return UtilLog::LogError("[G]更新独立的引导rec时，还有什么消息没完成，这是不该出现的情况");
  UtilLog::Log("[G]独立更新 引导 recstate");
  const RecPointPrepareInfo records = *std::exchange(recPointPrepareInfo, std::nullopt);
  Send(records);
}

void Lesson::PushRecPointIfWin(int state) const {
  const auto mode = Playmode::PlayModeMngr::CurrentMode();
  const auto trigger = TriggerOf(recID_);
  if (!mode || !mode->GetBattleResult().Pass || !trigger) return;
  UtilLog::Log("[G]胜利时 独立更新 引导  ");
  Send(RecPointPrepareInfo(recID_, *trigger, state));
}

}  // namespace Tolvane::Mirel::Guide::Content
