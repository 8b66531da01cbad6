#include "features/guide/stage/LogLayer.h"

#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/guide/Stage.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane::Mirel::Guide::Content {

void LogLayer::AddLog(const std::string& log) { allStr_ += log + "\n\n"; }

void LogLayer::ShowOrHide(bool tag) {
  Owner()->SetActive(tag);
  UIWindowsManager& windows = UIWindowsManager::GetInstance();
  if (!tag) return windows.Close(*this);
  windows.Open(this, {this, &LogLayer::Close});
  label->SetText(engine::Text::Trim(allStr_));
  const bool isLong = static_cast<float>(label->Height()) >= panel->Height();
  if (isLong) sliderWidge->SetAlpha(1);
  scrollView->contentPivot = isLong ? engine::Side::BottomLeft : engine::Side::TopLeft;
  scrollView->ResetPosition();
}

void LogLayer::SetWidget(int depth) {
  constexpr int kAboveButton = 10;
  if (std::exchange(setDepth_, true)) return;
  for (const Ref<engine::Widget>& widget : Owner()->GetAllInChildren<engine::Widget>(true))
    widget->SetDepth(widget->Depth() + depth + kAboveButton);
}

void LogLayer::Clear() {
  ClearLog();
  ShowOrHide(false);
  setDepth_ = false;
  sliderWidge->SetAlpha(0);
}

void LogLayer::ClearLog() {
  allStr_.clear();
  label->SetText("");
}

void LogLayer::Describe(engine::TypeInfo<LogLayer>& type) {
  FIELDS(label, scrollView, panel, sliderWidge);
  METHODS(Close);
}

// The button

void LogButton::ShowOrHide(bool tag) {
  widget->SetAlpha(tag ? 1 : 0);
  if (tag) CaclWidget(curLayer_);
}

void LogButton::Clear() { widget->SetAlpha(0); }

void LogButton::CaclWidget(ColorLayerType layer) {
  constexpr int kInBand = 100;
  curLayer_ = layer;
  curWidget_ = static_cast<int>(layer) + kInBand;
  sprite->SetDepth(curWidget_);
  label->SetDepth(curWidget_ + 1);
}

void LogButton::ShowLogLayer() {
  const Ref<Stage> stage = Stage::GetInstance();
  if (!stage) return;
  stage->logLayer->SetWidget(curWidget_);
  stage->logLayer->ShowOrHide(true);
}

void LogButton::Describe(engine::TypeInfo<LogButton>& type) {
  FIELDS(sprite, label, widget);
  METHODS(ShowLogLayer);
}

}  // namespace Tolvane::Mirel::Guide::Content
