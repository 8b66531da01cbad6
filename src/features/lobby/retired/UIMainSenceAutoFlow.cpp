#include "features/lobby/retired/UIMainSenceAutoFlow.h"

#include "engine/render/Camera.h"
#include "ui/framework/MngrUI.h"

namespace Tolvane {
namespace {

constexpr float kDesignAspect = 1.7786666f;
constexpr float kNarrowing = 0.3f;  // from here on the view grows no further
constexpr float kMostDegrees = 10;

}  // namespace

void UIMainSenceAutoFlow::Update() {
  const Ref<engine::Camera> camera = Owner()->Get<engine::Camera>();
  if (!camera) return;
  if (filedOfView_ == -1) filedOfView_ = camera->FieldOfView();
  const float missing = std::clamp(kDesignAspect - MngrUI::screenWidth() / MngrUI::screenHeight(), 0.f, kNarrowing);
  camera->SetFieldOfView(filedOfView_ + missing / kNarrowing * kMostDegrees);
  SetEnabled(false);
}

}  // namespace Tolvane
