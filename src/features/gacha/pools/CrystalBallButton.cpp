#include "features/gacha/pools/CrystalBallButton.h"

#include "engine/ui/Panel.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

Vec2 CrystalBallButton::GetEllipsePoint(float angle, float a, float b) {
  return {std::cos(angle) * a, std::sin(angle) * b};
}

void CrystalBallButton::Awake() {
  UIPanelSingle::Awake();
  angle = targetAngle;
  for (const Ref<engine::Widget>& widget : Owner()->GetAllInChildren<engine::Widget>(true))
    childrenDepthDict_.emplace_back(widget, widget->Depth());
  ScreenTools::OnClick(probButton, [] {
    if (LotteryNewPanel::current) LotteryNewPanel::current->OpenProbPanel();
  });
}

// A ball higher on the screen stands further back, and is drawn below the others.
void CrystalBallButton::Refresh() {
  constexpr float kDepthsOfAMetre = 1000;
  const int height = static_cast<int>(Owner()->Position().y * kDepthsOfAMetre);
  for (const auto& [widget, depth] : childrenDepthDict_) {
    if (widget) widget->SetDepth(depth - height);
  }
  if (isDebug) angle = targetAngle;
}

void CrystalBallButton::SetAngle(float target, float duration) {
  tweener_.Complete();
  UITool::DisabledInput(duration);
  targetAngle = target;
  const auto arrive = [this] { OnMoveComplete(Ref<CrystalBallButton>(this)); };
  if (duration <= 0) {
    angle = target;
    return arrive();
  }
  tweener_ = engine::Tween::Of(angle, target, duration, {this, [this](float value) { angle = value; }});
  tweener_.By(engine::Ease::InOutQuad).OnComplete({this, arrive});
}

void CrystalBallButton::SyncData(engine::DateTime next, int total, int current) {
  nextFreeTime = next;
  freeCountTotal = total;
  freeCountCurrent = current;
}

void CrystalBallButton::SetAdState(bool isNormal) { ScreenTools::Scale(adTex, isNormal ? 1 : 0.5f); }

float CrystalBallButton::PlayClickEffect() {
  constexpr float kOneSeconds = 1.5f, kTenSeconds = 2.1f;
  constexpr int kAboveTheBall = 1000;
  const DrawInfoPtr& pool = LotteryNewPanel::currentDrawInfo();
  const bool isTen = pool && pool->drawCountType == DrawCountTypes::Ten;
  clickEffectDuration_ = isTen ? kTenSeconds : kOneSeconds;
  clickEffect_ = engine::AddChild(clickEffectContainer, isTen ? clickEffectSource10 : clickEffectSource);
  clickEffect_->SetActive(true);
  if (const auto panel = clickEffectContainer->Get<engine::Panel>()) panel->SetDepth(kAboveTheBall);
  UIPanelLayer::SetDirty();
  engine::Destroy(clickEffect_, clickEffectDuration_);
  return clickEffectDuration_;
}

void CrystalBallButton::Describe(engine::TypeInfo<CrystalBallButton>& type) {
  FIELDS(drawType, clickEffectContainer, clickEffectSource, clickEffectSource10, targetAngle, isDebug);
  OPTIONALS(probButton, adTex);
  METHODS(SetAngle, SetAdState, PlayClickEffect);
}

void CrystalBallPos::SetAngle(int degrees, int place) {
  angle = degrees;
  index = place;
  const Vec2 point = CrystalBallButton::GetEllipsePoint(glm::radians(static_cast<float>(degrees)), CrystalBallButton::a,
                                                        CrystalBallButton::b);
  Owner()->SetLocalPosition({point.x, 0, point.y});
}

void CrystalBallPos::Describe(engine::TypeInfo<CrystalBallPos>& type) { FIELDS(angle, index); }

}  // namespace Tolvane::Mirel::View::Panel
