#include "features/guide/hints/PhoneDialogLayer.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Widget.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/hints/PicLayer.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane::Mirel::Guide::Content {

void PhoneDialogLayer::Begin(int x, int y) {
  if (GetIsRunning()) return UtilLog::LogError(" dialog已经begin，不应重复初始化");
  Owner()->SetActive(true);
  Clear();
  Move(x, y);
}

void PhoneDialogLayer::Move(int x, int y) {
  if (GetIsRunning()) Owner()->SetLocalPosition({x, y, 0});
}

void PhoneDialogLayer::End() {
  Clear();
  Owner()->SetActive(false);
}

void PhoneDialogLayer::Clear() {
  const Ref<Stage> stage = Stage::GetExistedInstance();
  if (stage && stage->picLayer->isShowingPicOfCertainLayer(PicLayer::PicInsertLayer::Dialog))
    stage->picLayer->HidePic();
  textUI->Reset();
  wordBox->Owner()->SetActive(false);
}

void PhoneDialogLayer::Speak(const std::string& word) {
  if (!GetIsRunning()) return;
  word_ = word;
  if (isRunningBgAnim_) return;
  if (wordBox->Owner()->ActiveSelf()) return textUI->ShowWord(word);
  wordBox->Owner()->SetActive(true);
  StartRoutine(SpeakAfterLoadingBg());
}

engine::Routine PhoneDialogLayer::SpeakAfterLoadingBg() {
  constexpr float kPopIn = 0.4f;
  isRunningBgAnim_ = true;
  for (float time = 0, ratio = 0; ratio < 1; time += GuideAnimUtil::kStep) {
    ratio = isInstantFinish_ ? 1 : GuideAnimUtil::QuickFadeIn4LerpRatio(std::min(time / kPopIn, 1.0f));
    wordBox->Owner()->SetLocalScale(Vec3(0.75f + 0.25f * ratio));
    wordBox->SetAlpha(0.3f + 0.7f * ratio);
    co_await engine::NextFrame();
  }
  isRunningBgAnim_ = isInstantFinish_ = false;
  textUI->ShowWord(word_);
}

bool PhoneDialogLayer::GetIsRunningAnim() const {
  return GetIsRunning() && (isRunningBgAnim_ || textUI->GetIsRunningAnim());
}

void PhoneDialogLayer::LetInstantFinish() {
  isInstantFinish_ = isRunningBgAnim_;
  textUI->LetInstantFinish();
}

void PhoneDialogLayer::Describe(engine::TypeInfo<PhoneDialogLayer>& type) { FIELDS(wordBox, textUI); }

}  // namespace Tolvane::Mirel::Guide::Content
