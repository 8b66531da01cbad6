#include "features/guide/hints/TeachingLayer.h"

#include "engine/render/LineRenderer.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextureWidget.h"
#include "features/guide/GuidePictures.h"
#include "features/guide/Stage.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/hints/PicTextLayer.h"

namespace Tolvane::Mirel::Guide::Content {

void TeachingLine::Draw(Vec3 srcPos, Vec2 start, Vec2 end) {
  Owner()->SetLocalPosition(srcPos);
  const Vec2 bend = (start + end) / 2.0f + 0.15f * Vec2(end.x - start.x, start.y - end.y);
  const Vec3 points[] = {Vec3(start, 0), Vec3((start + bend) / 2.0f, 0), Vec3(bend, 0), Vec3((bend + end) / 2.0f, 0),
                         Vec3(end, 0)};
  for (const Ref<engine::LineRenderer>& line : {frontLine, backLine}) line->SetPoints(points);
}

void TeachingLine::Describe(engine::TypeInfo<TeachingLine>& type) { FIELDS(frontLine, backLine); }

void TeachingLayer::Begin() {
  Owner()->SetActive(true);
  Clear();
}

void TeachingLayer::End() {
  Clear();
  Owner()->SetActive(false);
}

void TeachingLayer::Clear() {
  HideMarks();
  maskStatus_ = Mask::None;
  maskTex->SetPicture(nullptr);
  engine::Log::Info("TL do clear");
}

void TeachingLayer::HideMarks() {
  teachingLabel->Owner()->SetActive(false);
  maskTex->Owner()->SetActive(false);
  HideLine();
}

void TeachingLayer::ShowWord(const std::string& word, Vec3 triggerPos, Vec3 offset2triggerObj,
                             engine::Alignment align) {
  teachingLabel->SetAlign(align);
  teachingLabel->SetText(word);
  teachingLabel->Owner()->SetActive(true);
  teachingLabel->Owner()->SetLocalPosition(triggerPos + offset2triggerObj);
}

void TeachingLayer::ShowLine(Vec3 triggerPos, Vec2 startPointOffset, Vec2 endPointOffset) {
  teachingLine->Owner()->SetActive(true);
  teachingLine->Draw(triggerPos, startPointOffset, endPointOffset);
}

void TeachingLayer::HideLine() { teachingLine->Owner()->SetActive(false); }

void TeachingLayer::ShowMask(Vec2 scaleFactor, Vec3 finalPos, bool isSqrMask) {
  const Mask mask = isSqrMask ? Mask::SquareHole : Mask::Plain;
  if (std::exchange(maskStatus_, mask) != mask)
    maskTex->SetPicture(LoadGuidePicture(isSqrMask ? "1800_1200sq" : "1800_1200"));
  maskTex->Owner()->SetActive(true);
  maskTex->Owner()->SetLocalPosition(finalPos);
  maskTex->Owner()->SetLocalScale({2 * scaleFactor.x, 2 * scaleFactor.y, 2});
}

void TeachingLayer::Hide() {
  HideMarks();
  if (const Ref<Stage> stage = Stage::GetExistedInstance()) {
    stage->picLayer->HidePic();
    stage->picTextLayer->Hide();
  }
}

void TeachingLayer::Describe(engine::TypeInfo<TeachingLayer>& type) { FIELDS(teachingLabel, teachingLine, maskTex); }

}  // namespace Tolvane::Mirel::Guide::Content
