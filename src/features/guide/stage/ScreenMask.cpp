#include "features/guide/stage/ScreenMask.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Guide::Content {

void ScreenMask::Init() {
  Hide();
  EndScreenProtect();
}

void ScreenMask::Reset() {
  Hide();
  BeginScreenProtect();
}

void ScreenMask::Show(bool hasShadow) {
  screenMaskCollider->SetActive(true);
  shadowMask->SetActive(hasShadow);
}

void ScreenMask::Hide() {
  screenMaskCollider->SetActive(false);
  shadowMask->SetActive(false);
}

void ScreenMask::Describe(engine::TypeInfo<ScreenMask>& type) {
  FIELDS(shadowMask, clickMaskCollider, screenMaskCollider);
}

}  // namespace Tolvane::Mirel::Guide::Content
