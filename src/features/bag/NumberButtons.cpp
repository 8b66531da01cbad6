#include "features/bag/NumberButtons.h"

#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/math/Shapes.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Label.h"
#include "engine/ui/WrapList.h"
#include "features/bag/ChangePanel.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

// Logs the limit that refuses.
bool MayStep(int number, int direction, int most) {
  const bool isAtLimit = direction > 0 ? number >= most : number <= 1;
  if (isAtLimit) UtilLog::Log(direction > 0 ? "已达最大数量" : "已达最最小数量");
  return !isAtLimit;
}

}  // namespace

// AddClick

void AddClick::OnPress(bool down) {
  press_ = down;
  if (down) lastInvokeTime_ = engine::Time::Now();
}

// Each frame of a held press schedules one step; those that are pending at the release still come.
void AddClick::Update() {
  if (!press_) v1_ = 1;
  if (!press_ || engine::Time::Now() - lastInvokeTime_ <= interval) return;
  const float speed = currentState == state::add ? v1_ : static_cast<float>(itemNum_) - v1_;
  CallLater("Step", 1 / (speed * speed + 4));
}

void AddClick::Step() {
  constexpr float kLastSlowStep = 10;
  constexpr float kFullSpeed = 200;
  const auto dialog = Owner()->GetInParents<Mirel::View::Panel::ChangePanel>();
  if (!dialog) return;
  const int direction = currentState == state::add ? 1 : -1;
  itemNum_ = dialog->ItemNumber;
  if (!MayStep(dialog->NowNumber, direction, itemNum_)) return;
  v1_ = v1_ + 1 > kLastSlowStep ? kFullSpeed : v1_ + 1;
  dialog->NowNumber += direction;
  dialog->slider_switch = false;
  dialog->ChangeLabel();
}

void AddClick::Describe(engine::TypeInfo<AddClick>& type) {
  FIELDS(currentState, interval);
  METHODS(Step);
}

// ChangeItemNumber

void ChangeItemNumber::Step(int direction) {
  const std::optional<int> number = engine::Text::ToInt(Num->Text());
  if (number && MayStep(*number, direction, ItemNum)) Num->SetText(std::to_string(*number + direction));
}

void ChangeItemNumber::Describe(engine::TypeInfo<ChangeItemNumber>& type) {
  FIELDS(Num, ItemNum);
  METHODS(AddNum, MinishNum, AddNumLong, MinishNumLong);
}

// SelectNumItem

namespace Mirel::View::Panel {

void SelectNumItem::Awake() {
  UIPanelSingle::Awake();
  if (prevButton) prevButton->onClick.Add({this, &SelectNumItem::Prev});
  if (nextButton) nextButton->onClick.Add({this, &SelectNumItem::Next});
}

Ref<SceneObject> SelectNumItem::List() const {
  const auto list = Owner()->GetInChildren<engine::WrapList>(true);
  return list ? list->Owner() : nullptr;
}

void SelectNumItem::RebuildItem(int start, int end) {
  const Ref<SceneObject> list = List();
  if (!list || list->ChildCount() == 0) return;
  for (int i = list->ChildCount(); i-- > 1;) engine::DestroyNow(list->Child(i));
  for (int number = start; number < end; ++number) engine::AddChild(list, list->Child(0));
  for (int number = start; const Ref<SceneObject>& item : list->Children()) {
    item->SetName(std::to_string(number++));
    if (const auto label = item->GetInChildren<engine::Label>()) label->SetText(item->Name());
  }
  list->Get<engine::WrapList>()->SortByName();
  Select(0);
}

int SelectNumItem::GetCenter() const {
  const Ref<SceneObject> list = List();
  if (!list || !centerArea) return -1;
  const Ref<SceneObject> space = centerArea->Owner()->Parent();
  const engine::Bounds slot = engine::Widget::Around(centerArea->Owner(), space);
  for (int i = 0; i < list->ChildCount(); ++i) {
    const Vec2 middle = engine::Widget::Around(list->Child(i), space).Center();
    if (slot.Contains({middle, slot.Center().z})) return i;
  }
  return -1;
}

void SelectNumItem::Select(int index) {
  constexpr float kSpringStrength = 30;
  const Ref<SceneObject> list = List();
  if (!list || !list->Child(index)) return;
  const auto centring = list->GetOrAdd<engine::CenterOnChild>();
  centring->springStrength = kSpringStrength;
  centring->CenterOn(list->Child(index));
}

void SelectNumItem::Turn(int direction) {
  const int centre = GetCenter();
  if (centre < 0) return;
  const int count = List()->ChildCount();
  Select((centre + direction + count) % count);
}

void SelectNumItem::Update() {
  if (const int centre = GetCenter(); centre >= 0 && centre != currentIndex_) {
    currentIndex_ = centre;
    selectItem_ = List()->Child(centre);
    OnSelectChangeEvent(selectItem_);
  }
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) RebuildItem(3, 6);  // to try it out
}

void SelectNumItem::Describe(engine::TypeInfo<SelectNumItem>& type) { FIELDS(prevButton, nextButton, centerArea); }

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
