#include "features/guide/conversation/BgTexCtrl.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextureWidget.h"
#include "features/guide/GuidePictures.h"
#include "model/guide/GuideCfg.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane::Mirel::Guide::Content {

void BgTexCtrl::Reset() {
  for (const Ref<engine::TextureWidget>& widget : {tmpTex, tex}) {
    widget->SetPicture(nullptr);
    widget->SetAlpha(1);
  }
  tmpTex->SetDepth(tex->Depth() + 1);
  tmpTex->Owner()->SetActive(false);
  isShowingBg_ = false;
}

bool BgTexCtrl::MayRun() const {
  if (isRunningAnim_) UtilLog::LogError("BG 已经在播动画了重复调用");
  return !isRunningAnim_;
}

void BgTexCtrl::SwapBg(const std::string& picName, float delay) {
  if (!MayRun()) return;
  isShowingBg_ = true;
  tmpTex->SetPicture(LoadGuidePicture(picName));
  tmpTex->Owner()->SetActive(true);
  StartRoutine(RunAnim(AnimCmd::SwapBG, delay));
}

void BgTexCtrl::HideBg(float delay) {
  if (!MayRun()) return;
  isShowingBg_ = false;
  StartRoutine(RunAnim(AnimCmd::HideBG, delay));
}

engine::Routine BgTexCtrl::RunAnim(AnimCmd command, float delay) {
  isRunningAnim_ = true;
  for (float time = 0, ratio = 0; ratio < 1; time += GuideAnimUtil::kStep) {
    const float share = std::clamp((time - delay) / Config::GuideCfg::AnimBgTimeMax, 0.0f, 1.0f);
    ratio = isInstanceFinish_ ? 1 : GuideAnimUtil::QuickFadeIn4LerpRatio(share);
    Step(command, ratio);
    if (!isInstanceFinish_) co_await engine::NextFrame();
  }
  isRunningAnim_ = isInstanceFinish_ = false;
}

void BgTexCtrl::Step(AnimCmd command, float ratio) {
  constexpr float kNearlyThere = 0.95f;
  if (command == AnimCmd::HideBG) {
    tex->SetAlpha(1 - ratio);
    if (ratio < 1) return;
    tex->SetPicture(nullptr);
    tex->SetAlpha(1);
    return;
  }
  tmpTex->SetAlpha(ratio);
  if (ratio >= kNearlyThere) tex->SetPicture(tmpTex->Picture());
  if (ratio < 1) return;
  tmpTex->SetPicture(nullptr);
  tmpTex->Owner()->SetActive(false);
}

void BgTexCtrl::Describe(engine::TypeInfo<BgTexCtrl>& type) { FIELDS(tmpTex, tex); }

}  // namespace Tolvane::Mirel::Guide::Content
