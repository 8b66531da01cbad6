#include "features/guide/conversation/StorySkipBtn.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/json/Lesson.h"
#include "features/guide/lesson/LessonNodes.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

std::shared_ptr<GuideLessonTree> CurrentTree() { return GuideLessonExecutor::GetInstance().CurrentLessonTree; }

constexpr float kPause = 0.1f;  // seconds

// What moves on the stage comes to its end first. The lesson may end meanwhile.
engine::Routine SkipAnim(std::weak_ptr<GuideLessonTree> skipped, int cEndNodeID) {
  Stage::GetInstance()->LetInstantFinish();
  co_await engine::Seconds(kPause);
  const auto tree = skipped.lock();
  if (!tree || tree != CurrentTree()) co_return;
  UtilLog::Log("实际触发 skip, cEndNodeID={}", cEndNodeID);
  tree->ExecSkipNodesStory(cEndNodeID);
}

// The same in a JSON lesson.
engine::Routine SkipAnim2(std::weak_ptr<Lesson> skipped, int cEndRoundIdx) {
  Stage::GetInstance()->LetInstantFinish();
  co_await engine::Seconds(kPause);
  const auto lesson = skipped.lock();
  if (!lesson || lesson != GuideLessonExecutor::GetInstance().CurrentLesson) co_return;
  UtilLog::Log("实际触发 skip, endRoundIdx={}", cEndRoundIdx);
  lesson->ExecSkipActions(cEndRoundIdx);
}

}  // namespace

// The back key belongs to the curtain, so that pressed once more it does not ask whether to leave the game.
void StorySkipBtn::EnableSkip() {
  Allow(true);
  const auto tree = CurrentTree();
  if (tree && tree->IsRunningStoryMode())
    UIWindowsManager::GetInstance().Open(Stage::GetInstance()->storyTransition, {this, &StorySkipBtn::OnClick});
}

void StorySkipBtn::Allow(bool isAllowed) {
  isAllow2Click_ = isAllowed;
  Owner()->SetActive(isAllowed);
}

void StorySkipBtn::OnClick() {
  if (!isAllow2Click_) return UtilLog::Log("不允许点击");
  const auto tree = CurrentTree();
  const auto lesson = tree ? nullptr : GuideLessonExecutor::GetInstance().CurrentLesson;
  const int end = tree ? tree->FindConversationEndNodeID() : lesson ? lesson->FindConversationEndRound() : -1;
  if (end < 0) return UtilLog::LogError(" 寻找 C_end失败");
  if (lesson) {
    Stage::GetInstance()->StartRoutine(SkipAnim2(lesson, end));
    return DisableSkip();
  }
  if (tree->CurrentNode() && tree->CurrentNode()->id == end) {
    UtilLog::Log("c_end回合触发skip");
    return tree->TryExecSkipActionOnEndRound();
  }
  Stage::GetInstance()->StartRoutine(SkipAnim(tree, end));
  DisableSkip();
}

void StorySkipBtn::Describe(engine::TypeInfo<StorySkipBtn>& type) { METHODS(OnClick); }

}  // namespace Tolvane::Mirel::Guide::Content
