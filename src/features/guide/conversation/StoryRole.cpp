#include "features/guide/conversation/StoryRole.h"

#include "config/ManagerCsv.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Sprite.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane::Mirel::Guide::Content {

using enum StoryRole::AnimCmd;

namespace {

constexpr float kFade = 0.1f, kSlide = 0.33f;  // seconds

float DurationOf(StoryRole::AnimCmd command) {
  return command == Appear || command == Move || command == MoveAndDark ? kSlide : kFade;
}

Color Grey(float brightness, float alpha) { return {brightness, brightness, brightness, alpha}; }

}  // namespace

void StoryRole::BindRoleData(const DataModel::ConversationRole& roleData, Ref<ConversationManager> conversation) {
  sn_ = roleData.roleSN;
  roleName_ = roleData.name.empty() ? ManagerCsv::GetInstance().GetNameStatic("role" + sn_) : roleData.name;
  conversation_ = conversation;
  SetDepth(Stage::ConversationRoleBaseDepth + roleData.depth);
}

void StoryRole::SetDepth(int baseDepth) {
  bodyTex->SetDepth(baseDepth);
  faceSprite->SetDepth(baseDepth + 1);
  tmpFaceSprite->SetDepth(baseDepth + 2);
}

// What it is told

float StoryRole::Appear(float xPos, float delayTime) {
  isDark_ = isHide_ = false;
  Owner()->SetLocalPosition({xPos, Owner()->LocalPosition().y, 0});
  Queue({AnimCmd::Appear, xPos, delayTime});
  return delayTime + kSlide;
}

float StoryRole::Disappear() {
  Queue({AnimCmd::Disappear});
  return kFade;
}

void StoryRole::Show(bool isShowAsDark) { Queue({isShowAsDark ? ShowAsDark : AnimCmd::Show}); }
void StoryRole::Hide() { Queue({AnimCmd::Hide}); }

void StoryRole::Move(float xPos, float delayTime) {
  if (isRunningAnim_ && cmdQueue_.front().cmdName == AnimCmd::Move)
    cmdQueue_.front().x = xPos;
  else
    Queue({AnimCmd::Move, xPos, delayTime});
}

void StoryRole::MoveAndDark(float xPos, float delayTime) { Queue({AnimCmd::MoveAndDark, xPos}); }

void StoryRole::BeDark() {
  if (!isDark_) Queue({AnimCmd::BeDark});
}

void StoryRole::BeNormal() {
  if (isDark_) Queue({AnimCmd::BeNormal});
}

void StoryRole::SwapFace(const std::string& faceName) { Queue({AnimCmd::SwapFace, 0, 0, FaceOf(faceName)}); }
void StoryRole::SetAppearFace(const std::string& faceName) { faceSprite->SetSpriteName(FaceOf(faceName)); }

std::string StoryRole::FaceOf(const std::string& faceName) const {
  return faceName.size() == 2 ? sn_ + faceName : faceName;
}

void StoryRole::Speak(const std::string& origWord, int64_t speechId, const std::string& titleName) {
  Queue({AnimCmd::Speak, 0, 0, origWord, titleName, speechId});
}

void StoryRole::ForgetLines() {
  for (size_t i = cmdQueue_.size(); i-- > 1;) {
    if (cmdQueue_[i].cmdName == AnimCmd::Speak) cmdQueue_.erase(cmdQueue_.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

// What it plays

void StoryRole::Queue(RoleAnimCmd command) {
  cmdQueue_.push_back(std::move(command));
  if (!isRunningAnim_) StartRoutine(RunAnim());
}

engine::Routine StoryRole::RunAnim() {
  isRunningAnim_ = true;
  for (; !cmdQueue_.empty(); cmdQueue_.pop_front()) {
    Begin();
    for (float time = 0, ratio = 0; ratio < 1; time += GuideAnimUtil::kStep) {
      ratio = RatioAt(time);
      Step(ratio);
      if (ratio >= 1 && cmdQueue_.front().cmdName == AnimCmd::Disappear) {
        Leave();
        co_return;
      }
      if (!std::exchange(isInstantFinish_, false)) co_await engine::NextFrame();
    }
  }
  isRunningAnim_ = false;
}

void StoryRole::Begin() {
  const RoleAnimCmd& command = cmdQueue_.front();
  srcPos_ = Owner()->LocalPosition().x;
  switch (command.cmdName) {
    case AnimCmd::Appear:
    case AnimCmd::Disappear:
    case AnimCmd::Move:
      return;
    case ShowAsDark:
      isDark_ = true;
      [[fallthrough]];
    case AnimCmd::Show:
      isHide_ = false;
      return;
    case AnimCmd::Hide:
      isHide_ = true;
      return;
    case AnimCmd::MoveAndDark:
    case AnimCmd::BeDark:
      isDark_ = true;
      return;
    case AnimCmd::BeNormal:
      isDark_ = false;
      return;
    case AnimCmd::SwapFace:
      tmpFaceSprite->SetSpriteName(command.text);
      tmpFaceSprite->Owner()->SetActive(true);
      return;
    case AnimCmd::Speak:
      conversation_->textUI->ShowWord(command.text);
      conversation_->textUI->ShowName(command.title);
      if (command.speechId != -1) Stage::GetInstance()->PlaySpeech(command.speechId);
  }
}

float StoryRole::RatioAt(float time) const {
  const RoleAnimCmd& command = cmdQueue_.front();
  if (isInstantFinish_) return 1;
  if (command.cmdName == AnimCmd::Speak) return conversation_->textUI->GetIsRunningAnim() ? 0 : 1;
  const float share = (time - command.delay) / DurationOf(command.cmdName);
  return GuideAnimUtil::QuickFadeIn4LerpRatio(std::clamp(share, 0.0f, 1.0f));
}

void StoryRole::Step(float ratio) {
  const RoleAnimCmd& command = cmdQueue_.front();
  switch (command.cmdName) {
    case AnimCmd::Appear:
    case AnimCmd::Show:
      return ShowAlphaLerp(ratio, false);
    case ShowAsDark:
      return ShowAlphaLerp(ratio, true);
    case AnimCmd::Disappear:
      if (!isHide_) HideAlphaLerp(ratio);
      return;
    case AnimCmd::Hide:
      return HideAlphaLerp(ratio);
    case AnimCmd::SwapFace:
      tmpFaceSprite->SetTint(Grey(isDark_ ? darkColRatio : normalColRatio, 0.1f + 0.9f * ratio));
      if (ratio < 1) return;
      faceSprite->SetSpriteName(tmpFaceSprite->SpriteName());
      tmpFaceSprite->Owner()->SetActive(false);
      return;
    case AnimCmd::Move:
    case AnimCmd::MoveAndDark:
      Owner()->SetLocalPosition({glm::mix(srcPos_, command.x, ratio), Owner()->LocalPosition().y, 0});
      if (command.cmdName == AnimCmd::MoveAndDark) ColorAlphaLerp(ratio, true);
      return;
    case AnimCmd::BeDark:
    case AnimCmd::BeNormal:
      return ColorAlphaLerp(ratio, command.cmdName == AnimCmd::BeDark);
    case AnimCmd::Speak:
      return;
  }
}

void StoryRole::Leave() {
  cmdQueue_.clear();
  isRunningAnim_ = false;
  conversation_->RemoveStoryRole(sn_);
  engine::Destroy(Owner());
}

void StoryRole::OnDisable() {
  cmdQueue_.clear();
  isRunningAnim_ = isInstantFinish_ = false;
}

// Fades. The face, which lies over another one, comes last and goes first.

void StoryRole::ShowAlphaLerp(float ratio, bool isToDark) {
  const float faceRatio = std::max(0.0f, ratio - 0.75f) * 4;
  if (isToDark) {
    bodyTex->SetTint(Grey(darkColRatio * ratio, ratio));
    faceSprite->SetTint(Grey(darkColRatio * faceRatio, faceRatio));
  } else {
    bodyTex->SetAlpha(ratio);
    faceSprite->SetAlpha(faceRatio);
  }
}

void StoryRole::HideAlphaLerp(float ratio) {
  bodyTex->SetAlpha(1 - ratio);
  faceSprite->SetAlpha(std::max(0.0f, 1 - 2 * ratio));
}

void StoryRole::ColorAlphaLerp(float ratio, bool isToDark) {
  const float from = isToDark ? normalColRatio : darkColRatio, to = isToDark ? darkColRatio : normalColRatio;
  const Color tint = Grey(glm::mix(from, to, ratio), isHide_ ? 0 : 1);
  bodyTex->SetTint(tint);
  faceSprite->SetTint(tint);
}

void StoryRole::Describe(engine::TypeInfo<StoryRole>& type) { FIELDS(tmpFaceSprite, faceSprite, bodyTex); }

}  // namespace Tolvane::Mirel::Guide::Content
