#include "engine/ui/UiPointer.h"

#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/input/InputState.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiLayout.h"
#include "engine/ui/Widget.h"

namespace engine {
namespace {

constexpr float kDragPixels = 10;
constexpr double kDoubleClick = 0.25;  // seconds
constexpr double kUnseen = 0.4;        // seconds in which nobody has seen what a click has opened

// To every component that takes events, in order, enabled or not.
template <class F>
void Tell(const Ref<SceneObject>& object, F event) {
  if (!object) return;
  for (const Ref<UiHandler>& handler : object->GetAll<UiHandler>()) {
    if (handler) Guarded("a widget event of", *handler.As<Component>(), [&](Component&) { event(*handler); });
  }
}

// The depth of the widget there, else of the lowest one below.
void FindDepth(const UiTree& tree, const SceneObject& object, UiPointer::Rank& rank, bool isTop = true) {
  if (auto* widget = dynamic_cast<const Widget*>(tree.Find(object))) {
    std::pair own(widget->Depth(), widget->Id());
    if (rank.depth == INT32_MIN || own < std::pair(rank.depth, rank.id)) std::tie(rank.depth, rank.id) = own;
    if (isTop) return;
  }
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (Ref<SceneObject> child = object.Child(i)) FindDepth(tree, *child, rank, false);
  }
}

}  // namespace

UiPointer& UiPointer::Instance() { return Services::Get<UiPointer>(); }

UiPointer::Press* UiPointer::Find(int finger) {
  for (auto& press : presses) {
    if (press->touch.id == finger) return press.get();
  }
  return nullptr;
}

void UiPointer::Run() {
  std::erase_if(presses, [&](const auto& press) {
    if (press->over && touch == &press->touch) idle = *std::exchange(touch, nullptr);
    return press->over;
  });
  InputState& input = Services::Get<InputState>();
  const engine::Touch* first = FindPress(input.fingers, 0);
  if (std::exchange(mouse_, input.mouse) != input.mouse) hasMouse_ = true;
  if (first && first->phase == TouchPhase::Began) hasMouse_ = first->position == mouse_;  // else it is a finger
  Hover(input.pointer, first && first->phase != TouchPhase::Began);
  for (size_t i = 0; i < input.fingers.size(); ++i) Follow(input.fingers[i]);
  if (input.wheel != 0) Scroll(input.pointer, input.wheel);
  for (size_t i = 0; i < input.keys.size(); ++i) {
    if (input.keys[i].phase == TouchPhase::Began) PressKey(static_cast<KeyCode>(input.keys[i].finger));
  }
}

void UiPointer::Follow(Touch finger) {
  Press* press = Find(finger.finger);
  if (!press) {
    if (IsOver(finger)) return;
    presses.push_back(std::make_unique<Press>());
    press = presses.back().get();
    press->isMouse = finger.finger < 0 || (finger.finger == 0 && hasMouse_);
    press->touch.id = finger.finger;
    press->touch.position = finger.position;
    Begin(*press);
  }
  Vec2 way = finger.position - press->touch.position;
  press->touch.position = finger.position;
  if (way != Vec2(0)) Move(*press, way);
  if (IsOver(finger)) End(*press, finger.phase == TouchPhase::Canceled);
}

void UiPointer::Begin(Press& press) {
  touch = &press.touch;
  press.touch.pressed = press.touch.current = ObjectAt(press.touch.position, press.isMouse);
  press.isOverUi = static_cast<bool>(press.touch.pressed);
  if (IsMeantForAnother(press.touch)) press.touch.clickRule = ClickRule::Never;
  Tell(press.touch.pressed, [](UiHandler& handler) { handler.OnPress(true); });
  Select(press.touch.pressed);
}

void UiPointer::Move(Press& press, Vec2 way) {
  UiTouch& finger = press.touch;
  touch = &finger;
  finger.delta = way;
  finger.total += way;
  Ref<SceneObject> before = finger.current;
  finger.current = ObjectAt(finger.position, press.isMouse);
  if (!finger.pressed) return;

  bool begins = !press.dragging && glm::length(finger.total) > kDragPixels;
  if (begins) {
    press.dragging = true;
    finger.delta = finger.total;  // so that what is dragged does not lag behind
    Tell(finger.pressed, [](UiHandler& handler) { handler.OnDragStart(); });
  }
  if (!press.dragging) return;
  if (begins || before != finger.current) {
    if (before != finger.current) Tell(before, [&](UiHandler& handler) { handler.OnDragOut(finger.pressed); });
    Tell(finger.current, [&](UiHandler& handler) { handler.OnDragOver(finger.pressed); });
  }
  Tell(finger.pressed, [&](UiHandler& handler) { handler.OnDrag(finger.delta); });
}

void UiPointer::End(Press& press, bool canceled) {
  touch = &press.touch;
  press.over = true;
  press.touch.current = ObjectAt(press.touch.position, press.isMouse);
  if (press.dragging) {
    Tell(press.touch.current, [&](UiHandler& handler) { handler.OnDragOut(press.touch.pressed); });
    Tell(press.touch.pressed, [](UiHandler& handler) { handler.OnDragEnd(); });
  }
  Tell(press.touch.pressed, [](UiHandler& handler) { handler.OnPress(false); });
  bool allowed =
      press.touch.clickRule == ClickRule::Always || (press.touch.clickRule == ClickRule::IfStill && !press.dragging);
  if (!canceled && allowed && press.touch.pressed && press.touch.pressed == press.touch.current) Click(press);
}

// The second half of a double click must not answer the question that the first half has opened below the finger.
bool UiPointer::IsMeantForAnother(const UiTouch& finger) const {
  return finger.pressed != clicked_ && Time::UnscaledNow() - lastClick_ <= kUnseen &&
         glm::distance(finger.position, clickedAt_) <= kDragPixels;
}

void UiPointer::Click(Press& press) {
  Ref<SceneObject> object = press.touch.pressed;
  onAnyClick.CallGuarded(object);
  Tell(object, [](UiHandler& handler) { handler.OnClick(); });
  bool isDouble = lastClicked_ == object && Time::UnscaledNow() - lastClick_ <= kDoubleClick;
  if (isDouble) Tell(object, [](UiHandler& handler) { handler.OnDoubleClick(); });
  lastClicked_ = isDouble ? nullptr : object;  // a third click begins anew
  lastClick_ = Time::UnscaledNow();
  clicked_ = object;
  clickedAt_ = press.touch.position;
}

void UiPointer::Hover(Vec2 pointer, bool pressed) {
  if (!hasMouse_ && !hovered) return;
  Ref<SceneObject> now = hovered;
  if (!hasMouse_)
    now = {};
  else if (!pressed)
    now = ObjectAt(pointer, true);  // a press keeps what it began on
  if (now == hovered) return;
  Ref<SceneObject> before = std::exchange(hovered, now);
  Tell(before, [](UiHandler& handler) { handler.OnHover(false); });
  Tell(now, [](UiHandler& handler) { handler.OnHover(true); });
}

void UiPointer::Scroll(Vec2 pointer, float delta) {
  Tell(ObjectAt(pointer, true), [&](UiHandler& handler) { handler.OnScroll(delta); });
}

void UiPointer::PressKey(KeyCode key) {
  if (!std::ranges::any_of(UiCamera::All(), [](const Ref<UiCamera>& camera) { return camera->UseKeys(); })) return;
  Tell(selected, [&](UiHandler& handler) { handler.OnKey(key); });
}

void UiPointer::Select(Ref<SceneObject> object) {
  if (object == selected) return;
  Ref<SceneObject> before = std::exchange(selected, object);
  Tell(before, [](UiHandler& handler) { handler.OnSelect(false); });
  if (selected == object) Tell(object, [](UiHandler& handler) { handler.OnSelect(true); });
}

// What lies on top under a point. Of the cameras that see something there the highest decides.
UiPointer::Hit UiPointer::HitAt(Vec2 position, bool isMouse) {
  for (const Ref<UiCamera>& each : UiCamera::All()) {
    Ref<Camera> camera = each->Owner()->Get<Camera>();
    if (!camera || !camera->ActiveAndEnabled() || !(isMouse ? each->UseMouse() : each->UseTouch())) continue;
    Physics::RaycastAll(hits_, camera->ScreenToRay(position), camera->Far(), each->EventMask() & camera->CullingMask());
    const RayHit* best = nullptr;
    Rank bestRank;
    for (const RayHit& hit : hits_) {  // nearest first
      std::optional<Rank> rank = RankOf(hit);
      if (!rank || (best && *rank <= bestRank)) continue;
      best = &hit;
      bestRank = *rank;
    }
    if (best) return {best->object, best->point, camera};
  }
  return {};
}

Ref<SceneObject> UiPointer::ObjectAt(Vec2 position, bool isMouse) {
  const Hit hit = HitAt(position, isMouse);
  if (!hit.object) return {};
  lastHit = hit.point;
  view = hit.view;
  return hit.object;
}

// None for what is hidden, clipped away there, or not laid out yet.
std::optional<UiPointer::Rank> UiPointer::RankOf(const RayHit& hit) {
  const UiTree& tree = UiLayout::Instance().tree;
  const UiRect* rect = tree.Find(*hit.object);
  for (Ref<SceneObject> above = hit.object->Parent(); !rect && above; above = above->Parent()) rect = tree.Find(*above);
  if (!rect) return hit.object->GetInParents<Panel>() ? std::nullopt : std::optional(Rank{});
  const PanelContent* content = UiLayout::ContentOf(*rect);
  if (!content || rect->FinalAlpha() < kInvisible || UiLayout::IsClippedAway(*content->panel, hit.point))
    return std::nullopt;
  Rank rank{content->order, INT32_MIN, 0};
  FindDepth(tree, *hit.object, rank);
  return rank;
}

}  // namespace engine
