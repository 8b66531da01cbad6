#include "ui/widgets/UIMenu.h"

#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {
namespace {

using engine::TweenAlpha;
using engine::TweenHeight;

constexpr int kLineHeight = 60;
constexpr int kPadding = 20;
constexpr Vec2 kFirstLine{94, 40};  // from the anchor
constexpr int kBottomMargin = 50;
constexpr float kStagger = 0.064f;  // seconds from one entry to the next
constexpr float kFadeTime = 0.15f;

int HeightFor(int lines) { return lines * kLineHeight + kPadding; }
float Times(int count, float seconds) { return static_cast<float>(count) * seconds; }

}  // namespace

void UIMenu::AddButton(std::string sName, FunctionListenerEvent sEventHD, Value sArg) {
  listButton_.push_back({std::move(sName), std::move(sEventHD), std::move(sArg)});
}

void UIMenu::Start() {
  GUtilUISuper::Start();
  const Ref<SceneObject> first = Owner()->FindChild("btnMenu_0");
  viewBack_ = Owner()->FindChild("btnClose");
  if (listButton_.empty() || !first || !viewBack_) return destroy();

  for (const UIMenuButton& button : listButton_) {
    const Ref<SceneObject> entry = entries_.empty() ? first : cloneObject(first, fmt::format("btnMenu_{}", Count()));
    if (const auto label = entry->GetInChildren<engine::Label>()) label->SetText(button.name);
    entries_.push_back(entry);
  }
  Unfold();
}

void UIMenu::Unfold() {
  const float bottom = Owner()->LocalPosition().y - static_cast<float>(HeightFor(Count()));
  isScaleY_ = bottom <= -screenHeight() / 2 + kBottomMargin;
  const float direction = isScaleY_ ? 1 : -1;
  viewBack_->SetLocalScale({1, -direction, 1});
  TweenHeight::Begin(viewBack_, Times(Count(), kStagger), HeightFor(Count()));

  for (int i = 0; i < Count(); ++i) {
    const int distance = DistanceFromAnchor(i);
    entries_[i]->SetLocalPosition({kFirstLine.x, direction * (kFirstLine.y + Times(distance, kLineHeight)), 0});
    if (const auto rect = entries_[i]->Get<engine::UiRect>()) rect->SetAlpha(0);
    TweenAlpha::Begin(entries_[i], kFadeTime, 1)->delay = Times(distance, kStagger);
  }
}

void UIMenu::btnMenu(const std::vector<std::string>& sArgs) {
  const int index = sArgs.empty() ? -1 : engine::Text::ToInt(sArgs[0]).value_or(-1);
  if (index < 0 || index >= Count()) return;
  const UIMenuButton& button = listButton_[index];
  if (button.eventHD) GUtilListener::calledTime(button.eventHD, 0, {}, button.arg);
  animClose();
}

// The entries go in the reverse of the order in which they came.
void UIMenu::animClose() {
  if (!BeginClosing()) return;
  if (!viewBack_) return destroy();  // closed before it started

  const int others = Count() - 1;
  const float delay = Times(std::min(others, 1), kStagger);
  TweenHeight::Begin(viewBack_, Times(others, kStagger), HeightFor(1))->delay = delay;
  const Ref<TweenAlpha> fade = TweenAlpha::Begin(viewBack_, Times(std::max(others, 1), kFadeTime), 0);
  fade->delay = delay;
  fade->onFinished.Add({this, &UIMenu::destroy});
  for (int i = 0; i < Count(); ++i) {
    if (entries_[i])
      TweenAlpha::Begin(entries_[i], kFadeTime, 0)->delay = Times(others - DistanceFromAnchor(i), kStagger);
  }
  if (const auto collider = viewBack_->Get<engine::Collider>()) collider->SetEnabled(false);
}

void UIMenu::Describe(engine::TypeInfo<UIMenu>& type) { METHODS(btnMenu, btnClose); }

}  // namespace Tolvane
