#include "features/guide/GuideLessonTree.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "config/TextLanguage.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/lesson/LessonNames.h"
#include "features/guide/lesson/LessonNodes.h"
#include "features/guide/stage/ScreenMask.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::Guide {

using Content::Stage;
using Core::Manager::Audio::AudioManager;
using engine::Status;
using engine::Text::Split, engine::Text::ToInt, engine::Text::Trim;

bool GuideLessonTree::IsRunningStoryMode() const {
  return runningMode_ == RunningMode::storyPlayMode || runningMode_ == RunningMode::debugStoryMode;
}

// Before the start

void GuideLessonTree::Init(int recID, const std::string& storyID, RunningMode mode) {
  recID_ = recID;
  runningMode_ = mode;
  storyID_ = storyID;
  isAllowReadSelectedSvCache_ = true;
  isAllowIngoreEmptySlotWarning_ = false;
  DropUnknownTasks();

  const Ref<Stage> stage = Stage::GetInstance();
  stage->screenMask->Reset();
  LoadSentences();
  hasStory_ = mode == RunningMode::debugStoryMode || !storyID.empty();
  if (hasStory_) stage->storyTransition->Open(claimInfo.stage.allowQuickOpen);
  StartMusic();
  stage->screenMask->EndScreenProtect();
}

namespace {

// A round among them would wait for ever.
void DropUnknown(GuideTaskList& list) {
  std::erase_if(list.actions, [](const auto& task) { return !task || dynamic_cast<GuideRound*>(task.get()); });
  for (const auto& task : list.actions) {
    if (auto* inner = dynamic_cast<GuideTaskList*>(task.get())) DropUnknown(*inner);
  }
}

}  // namespace

// An update may bring tasks that this program does not know. The loader has told of them, and left their places empty.
void GuideLessonTree::DropUnknownTasks() {
  for (GuideRound* round : Rounds()) {
    DropUnknown(round->b4cmdList);
    DropUnknown(round->a4cmdList);
  }
}

void GuideLessonTree::LoadSentences() {
  sentenceList_.clear();
  sentenceAllList_.clear();
  if (sentenceFileName.empty()) return UtilLog::LogError("sentenceFileName is null!");
  const auto file = IsAssetName(sentenceFileName) ? AssetsManager::LoadText("Config/lesson/" + sentenceFileName) : "";
  for (const std::string& line : Split(engine::Text::Replace(file.value_or(""), "\r", ""), "\n")) {
    if (line.empty()) continue;
    sentenceList_.push_back(CurrentLanguageOrigLine(line));
    sentenceAllList_.emplace(sentenceList_.back(), line);
  }
}

std::string GuideLessonTree::CurrentLanguageOrigLine(const std::string& line) {
  constexpr size_t kChinese = 2;  // the other languages follow in their order
  const std::vector<std::string> columns = Split(line, "\t");
  const size_t own = kChinese + static_cast<size_t>(TextLanguage(Edition::language()));
  if (own < columns.size() && !columns[own].empty()) return columns[own];
  return kChinese < columns.size() ? columns[kChinese] : "";
}

const std::string& GuideLessonTree::Sentence(int index) const {
  static const std::string kNone;
  return index >= 0 && index < std::ssize(sentenceList_) ? sentenceList_[index] : kNone;
}

const std::string& GuideLessonTree::WholeLine(const std::string& sentence) const {
  const auto line = sentenceAllList_.find(sentence);
  return line == sentenceAllList_.end() ? sentence : line->second;
}

void GuideLessonTree::StartMusic() const {
  const std::string& music = claimInfo.defaultBGM;
  if (music.empty() || music == DataModel::ClaimInfo::kMusicGoesOn) return;
  AudioManager& audio = AudioManager::GetInstance();
  if (const int64_t id = engine::Text::ToInt64(music).value_or(0)) return audio.PlayGuideBGM(id, 0);
  audio.StopBGM();
  audio.StopGuideBGM();
}

void GuideLessonTree::TryRecoverPreviousBGM() {
  if (claimInfo.defaultBGM == DataModel::ClaimInfo::kMusicGoesOn) return;
  AudioManager& audio = AudioManager::GetInstance();
  const int64_t previousBGM = audio.GetCurrPlayingBgmID();
  if (previousBGM == 0) return;
  audio.StopGuideBGM();
  audio.PlayBGM(previousBGM, true, 0);
}

int GuideLessonTree::TryInitContinuePlan(int state) {
  const auto* plans = dynamic_cast<ContinuePlanNode*>(Find(static_cast<int>(nodes.size())));
  if (!plans || state < 1 || state > 2) return UtilLog::LogError("TryContinue时，发现未正确配置 "), -1;
  if (state > std::ssize(plans->playPlanList)) return -1;
  const std::string& plan = plans->playPlanList[state - 1];
  UtilLog::Log("planStr=" + plan);
  continuePlayPlan_.clear();
  for (const std::string& piece : Split(plan, ",")) {
    if (const auto id = ToInt(Trim(piece))) continuePlayPlan_.push_back(*id);
  }
  if (continuePlayPlan_.empty()) return -1;
  const int first = continuePlayPlan_.front();
  continuePlayPlan_.erase(continuePlayPlan_.begin());
  return Find(first) ? first : -1;
}

// The way along the rounds

void GuideLessonTree::OnStarted() {
  UtilLog::Log("lesson started: " + Name());
  if (auto* node = dynamic_cast<GLTNode*>(first)) return EnterNode(*node);
  Fail("its first node is of another kind");
}

void GuideLessonTree::OnUpdate() {
  if (enteredInFrame_ != engine::Time::Frame()) Run();
}

void GuideLessonTree::EnterNode(GLTNode& node) {
  Enter(node);
  Run();
}

void GuideLessonTree::EnterNode2(GuideRoundNode& node) {
  Enter(node);
  if (node.round) node.round->SetExecModeAsOnlyRunA4Cmd();
  Run();
}

void GuideLessonTree::Enter(GLTNode& node) {
  currentNode_ = &node;
  enteredInFrame_ = engine::Time::Frame();
  node.Reset(false);
}

// Rounds that end in their first step follow each other within a frame.
void GuideLessonTree::Run() {
  while (currentNode_) {
    GLTNode& node = *currentNode_;
    const Status status = node.Execute(Agent(), Board());
    if (!IsRunning() || currentNode_ != &node || status == Status::Running) return;
    if (status != Status::Success) return Stop(false);
    GLTNode* next = Next(0);
    if (!IsRunning()) return;
    if (!next) return Stop(true);
    Enter(*next);
  }
}

void GuideLessonTree::Continue(int index) {
  if (!IsRunning() || !currentNode_) return;
  GLTNode* next = Next(index);
  if (!IsRunning()) return;
  if (!next) return Stop(true);
  EnterNode(*next);
}

// A plan names another way than the links, but never one beyond the last round.
GLTNode* GuideLessonTree::Next(int index) {
  GLTNode* linked = index == 0 ? currentNode_->Next() : nullptr;
  if (linked && linked->id <= currentNode_->id) return Fail("its rounds lead back"), nullptr;
  while (linked && !continuePlayPlan_.empty()) {
    const int target = continuePlayPlan_.front();
    continuePlayPlan_.erase(continuePlayPlan_.begin());
    if (target == currentNode_->id) continue;
    GLTNode* node = PassTo(target);
    if (!node) Fail(fmt::format("its plan leads to node {}, which does not follow", target));
    return node;
  }
  return linked;
}

void GuideLessonTree::Jump2Node(int targetNodeID, bool isOnlyRunA4Cmd) {
  if (!IsRunning() || !currentNode_) return;
  if (targetNodeID == currentNode_->id) return UtilLog::Log(" 不需要jump了，当前节点已经在运行 ");
  GLTNode* node = PassTo(targetNodeID);
  if (!node) return Fail(fmt::format("it cannot jump to node {}", targetNodeID));
  auto* round = isOnlyRunA4Cmd ? dynamic_cast<GuideRoundNode*>(node) : nullptr;
  round ? EnterNode2(*round) : EnterNode(*node);
}

// Returns the present node for a target that lies behind it, and null when the chain does not reach the target.
GLTNode* GuideLessonTree::PassTo(int targetNodeID) {
  GLTNode* node = currentNode_;
  for (size_t passed = 0; node && node->id < targetNodeID; ++passed) {
    auto* round = dynamic_cast<GuideRoundNode*>(node);
    if (!round || passed > nodes.size()) return nullptr;
    node = round->Jump2Next();
  }
  return node;
}

void GuideLessonTree::Fail(std::string_view why) {
  engine::Log::Error("lesson \"{}\", node {}: {}", Name(), currentNode_ ? currentNode_->id : 0, why);
  Stop(false);
}

void GuideLessonTree::OnStopped(bool success) {
  currentNode_ = nullptr;
  ResetAction();
  UtilLog::Log("lesson stopped: {} {}", Name(), success);
}

void GuideLessonTree::OnPaused() { UtilLog::Log("lesson paused: " + Name()); }

void GuideLessonTree::OnResumed() {
  auto* node = currentNode_ ? currentNode_ : dynamic_cast<GLTNode*>(prime);
  if (node) EnterNode(*node);
}

// Skipping a story

int GuideLessonTree::FindConversationEndNodeID() const {
  const auto endsConversation = [](const auto& task) { return task->EndsConversation(); };
  for (int id = currentNode_ ? currentNode_->id : 1; id <= std::ssize(nodes); ++id) {
    const auto* node = dynamic_cast<GuideRoundNode*>(Find(id));
    if (node && node->round && std::ranges::any_of(node->round->a4cmdList.actions, endsConversation)) return id;
  }
  return -1;
}

void GuideLessonTree::TryExecSkipActionOnEndRound() {
  GuideRound* round = CurrentRound();
  if (!round || round->GetExecState() == RoundExecState::runA4CMD) return;
  playerActionDict_.clear();
  GuideRound::SetTriggerObjNull();
  round->SetExecModeAsOnlyRunA4Cmd();
}

// What the present round waits for

std::vector<GuideRound*> GuideLessonTree::Rounds() const {
  std::vector<GuideRound*> rounds;
  for (const auto& node : nodes) {
    const auto* holder = dynamic_cast<GuideRoundNode*>(node.get());
    if (holder && holder->round) rounds.push_back(holder->round.get());
  }
  return rounds;
}

GuideRound* GuideLessonTree::CurrentRound() const {
  const auto* node = dynamic_cast<GuideRoundNode*>(currentNode_);
  return node ? node->round.get() : nullptr;
}

void GuideLessonTree::BindPlayerAction(int triggerKey, GuideRound& round) { playerActionDict_[triggerKey] = &round; }
void GuideLessonTree::BindRespEventAction(int respEvtKey, GuideRound& round) {
  responsiveActionDict_[respEvtKey] = &round;
}

void GuideLessonTree::ResetAction() {
  playerActionDict_.clear();
  responsiveActionDict_.clear();
}

// A control may have several handlers: the button that was just accepted is valid for the rest of them.
bool GuideLessonTree::IsValidButtonExObj(Ref<ButtonEx> button) const {
  const int key = button ? button->Owner().Id() : 0;
  return playerActionDict_.contains(key) || (key == acceptedKey_ && acceptedInFrame_ == engine::Time::Frame());
}

bool GuideLessonTree::LeadsInto(const SceneObject& window) const {
  const auto isMentioned = [this](const Ref<ButtonEx>& button) {
    return button->btnType != UIBtnType::Empty &&
           std::ranges::count(Rounds(), button->btnType, &GuideRound::triggerType) > 0;
  };
  return std::ranges::any_of(window.GetAllInChildren<ButtonEx>(), isMentioned);
}

bool GuideLessonTree::GetIsWait4SpecifiedAction(ActionEvent action) const {
  const GuideRound* round = CurrentRound();
  return round && round->waitActionEvnt() == action;
}

void GuideLessonTree::OnBtnUIEvt(const Guide::Event::BtnUIEvent& evt) {
  acceptedKey_ = evt.btnObj.Id();
  acceptedInFrame_ = engine::Time::Frame();
  Accept(playerActionDict_, acceptedKey_);
}

void GuideLessonTree::OnResponsiveEvt(const Guide::Event::ResponsiveEvent& evt) {
  UtilLog::Log(" OnResponsiveEvt key ={}", static_cast<int>(evt.type));
  const auto* field = dynamic_cast<const Guide::Event::CombatFieldEvent*>(&evt);
  Accept(responsiveActionDict_, field ? field->fieldCode : static_cast<int>(evt.type));
}

void GuideLessonTree::Accept(std::map<int, GuideRound*>& rounds, int key) {
  const auto bound = rounds.extract(key);
  if (!bound) return;
  GuideRound::SetTriggerObjNull();
  bound.mapped()->EndWaitAction();
}

// The end

void GuideLessonTree::CloseLesson() {
  if (GuideRound* round = CurrentRound()) round->CloseRecvPlayerAction();
}

void GuideLessonTree::ClearRounds() {
  for (GuideRound* round : Rounds()) round->RoundClear();
}

void GuideLessonTree::Describe(engine::TypeInfo<GuideLessonTree>& type) {
  FIELDS(claimInfo);
  type.Field("sentenceFName", &GuideLessonTree::sentenceFileName);
}

}  // namespace Tolvane::Mirel::Guide
