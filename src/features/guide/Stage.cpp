#include "features/guide/Stage.h"

#include <ranges>

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"
#include "features/guide/hints/TeachingLayer.h"
#include "features/guide/lesson/GuideLessonTreeController.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "features/guide/stage/ScreenMask.h"

namespace Tolvane::Mirel::Guide::Content {

// Where it stands

Ref<Stage> Stage::GetInstance() {
  if (!_instance) UtilLog::Log("stage不存在 or 调用时机不正确");
  return _instance;
}

Ref<Stage> Stage::GetExistedInstance() { return _instance; }

void Stage::Awake() {
  if (!_instance) _instance = this;
  Owner()->SetName("myStage0");
}

void Stage::Init() {
  screenMask->Init();
  ForceClear();
}

void Stage::MoveIntoMainUICamera() { MoveTo(engine::Find("/UI Root (3D)")); }
void Stage::MoveIntoBattleUICamera() { MoveTo(engine::Find("/UI Root (3D)")); }

void Stage::MoveIntoRoot() {
  Owner()->SetParent(nullptr);
  Owner()->KeepAcrossScenes();
}

void Stage::MoveTo(Ref<SceneObject> parent) {
  if (!parent) return UtilLog::LogError(" cant move into Battle uicamera");
  Owner()->SetParent(parent);
}

// Clearing

void Stage::ForceClear() {
  ClearTemp();
  screenMask->Hide();
  focusLayer->Reset();
  if (conversationMngr->GetIsRunning()) conversationMngr->End();
  if (dialogLayer->GetIsRunning()) dialogLayer->End();
  asideIntroLayer->End();
  logLayer->Clear();
}

void Stage::RoundReset() {
  screenMask->Reset();
  focusLayer->Reset();
  TryCancelAutoFocus();
}

void Stage::ClearTemp() {
  for (const Ref<SceneObject>& object : std::views::reverse(tempLayerTrans->Children())) engine::Destroy(object);
}

// Focus and masks

void Stage::FocusTrigger(Ref<SceneObject>, const std::string&, FocusStyle style, int, int) { currFocusStyle = style; }
void Stage::FollowTrigger(Ref<SceneObject>) {}
void Stage::TryCancelAutoFocus() {}
void Stage::LocateItemInScrollView(Ref<engine::ScrollView>, Vec3, Ref<SceneObject>) {}

void Stage::ShowScreenMask(bool useTransparentColor) { screenMask->Show(!useTransparentColor); }
void Stage::ShowExtraScreenMask() { screenMask->BeginScreenProtect(); }
void Stage::TryHideExtraScreenMask() { screenMask->EndScreenProtect(); }

// Sound

void Stage::PlaySpeech(int64_t) {}
void Stage::TryStopSpeech() {}
void Stage::PlaySndEff(int64_t) {}
void Stage::onWriterPlaying() {}

// What runs

bool Stage::IsAnythingOnStageStillRunning() const {
  return conversationMngr->GetIsRunning() || dialogLayer->GetIsRunning();
}

bool Stage::IsAnythingOnStageStillRunningAnim() const {
  return conversationMngr->GetIsRunningAnim() || dialogLayer->GetIsRunningAnim() || picLayer->IsRunningAnim() ||
         bgIntroManager->GetIsRunningAnim() || asideIntroLayer->GetIsRunningAnim();
}

bool Stage::IsAnywordOnStageStillUnfinished() const { return conversationMngr->HasRemainingWord(); }
void Stage::LetNextWordContinue() { conversationMngr->ShowRemainingWord(); }
bool Stage::IsTransitionStillRunning() const { return storyTransition->GetIsRunning(); }

void Stage::LetInstantFinish() {
  if (conversationMngr->GetIsRunningAnim()) conversationMngr->LetInstantFinish();
  if (dialogLayer->GetIsRunningAnim()) dialogLayer->LetInstantFinish();
  if (bgIntroManager->GetIsRunningAnim()) bgIntroManager->LetInstantFinish();
  if (asideIntroLayer->GetIsRunningAnim()) asideIntroLayer->LetInstantFinish();
}

void Stage::Describe(engine::TypeInfo<Stage>& type) {
  FIELDS(screenMask, focusLayer, conversationMngr, dialogLayer, teachingLayer, picLayer, picTextLayer, bgIntroManager,
         asideIntroLayer, storyTransition, logLayer, lessonTreeCtrl, tempLayerTrans);
}

}  // namespace Tolvane::Mirel::Guide::Content
