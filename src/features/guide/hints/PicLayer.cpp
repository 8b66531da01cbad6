#include "features/guide/hints/PicLayer.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextureWidget.h"
#include "features/guide/GuidePictures.h"
#include "features/guide/Stage.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

int DepthOf(PicLayer::PicInsertLayer layer) {
  constexpr int kDepths[] = {Stage::ConversationPicDepth, Stage::BgIntroPicDepth, Stage::DialogPicDepth,
                             Stage::TeachingPicDepth};
  return kDepths[std::clamp(static_cast<int>(layer), 0, 3)];
}

}  // namespace

void PicLayer::ShowPic(std::string picName, PicInsertLayer layer, int xOffset, int yOffset, bool isLanguage,
                       float delay) {
  if (isLanguage) picName += LanguageSuffix();
  delay_ = delay;
  _slider->Owner()->SetActive(delay > 0);
  const bool isFirst = !std::exchange(isRunning_, true);
  ShowPicture(picName, layer, xOffset, yOffset, isFirst || delay > 0);
}

void PicLayer::InsertBegin(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset) {
  if (isRunning_) return UtilLog::LogError("调用顺序不符合约定");
  ShowPic(picName, layer, xOffset, yOffset, false, 0);
}

void PicLayer::Change(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset) {
  if (!isRunning_) return UtilLog::LogError("调用不符合预定规则");
  ShowPicture(picName, layer, xOffset, yOffset, false);
}

void PicLayer::ShowPicture(const std::string& picName, PicInsertLayer layer, int x, int y, bool isFirstTimeShowPic) {
  picTex->SetPicture(LoadGuidePicture(picName));
  picTex->SetDepth(DepthOf(layer));
  picTex->FitPicture();
  picTex->Owner()->SetLocalPosition({x, y, 0});
  picTex->Owner()->SetActive(true);
  constexpr int kBarInset = 24;
  _slider->Owner()->SetLocalPosition({x, y - picTex->Height() / 2 + kBarInset, 0});
  if (!isFirstTimeShowPic) return;
  animation_.Stop();
  animation_ = StartRoutine(RunLoadPicAnim());
}

engine::Routine PicLayer::RunLoadPicAnim() {
  constexpr float kPopIn = 0.5f;
  isRunningAnim_ = true;
  _slider->SetValue(0);
  for (float time = 0, ratio = 0; ratio < 1; time += GuideAnimUtil::kStep) {
    ratio = isInstantFinish_ ? 1 : GuideAnimUtil::QuickFadeIn4LerpRatio(std::min(time / kPopIn, 1.0f));
    picTex->Owner()->SetLocalScale(Vec3(0.75f + 0.25f * ratio));
    picTex->SetAlpha(0.3f + 0.7f * ratio);
    if (!std::exchange(isInstantFinish_, false)) co_await engine::NextFrame();
  }
  for (float time = 0; time < delay_;) {
    time += GuideAnimUtil::kStep;
    _slider->SetValue(time / delay_);
    co_await engine::NextFrame();
  }
  isRunningAnim_ = isInstantFinish_ = false;
}

void PicLayer::HidePic() {
  isRunning_ = false;
  Hide(false);
}

void PicLayer::Hide(bool isForce) {
  if (isRunning_ && !isForce) return;
  animation_.Stop();
  isRunningAnim_ = isInstantFinish_ = false;
  picTex->SetPicture(nullptr);
  picTex->Owner()->SetActive(false);
  _slider->Owner()->SetActive(false);
}

bool PicLayer::isShowingPicOfCertainLayer(PicInsertLayer layer) const {
  return isRunning_ && picTex->Depth() == DepthOf(layer);
}

void PicLayer::Describe(engine::TypeInfo<PicLayer>& type) { FIELDS(picTex, _slider); }

}  // namespace Tolvane::Mirel::Guide::Content
