#include "support/Player.h"

#include <gtest/gtest.h>

#include "app/Game.h"
#include "config/ManagerOfflineIO.h"
#include "engine/base/Text.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "engine/files/Options.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "features/guide/GuideLessonProgressMoniter.h"
#include "model/player/UserAccCacheMngr.h"
#include "support/LayoutCheck.h"
#include "support/OnScreen.h"
#include "ui/framework/screens/TransitionMaskAnimCtrl.h"

namespace Tolvane {
namespace {

using engine::Input;
using engine::InputEvent;
using engine::Scenes;

constexpr float kFrame = 1 / 30.0f;
constexpr float kPatience = 3;       // seconds that a step waits for its control, and the layout check for animations
constexpr float kOpening = 0.4f;     // seconds in which a window opens or closes
constexpr float kStandstill = 0.3f;  // seconds after which a released list does not run on
constexpr float kDragStart = 11;     // pixels that make a drag of a touch
constexpr int kDragFrames = 6;

bool Matches(std::string_view text, std::string_view pattern) {
  for (const std::string& part : engine::Text::Split(pattern, "*")) {
    const size_t at = text.find(part);
    if (at == text.npos) return false;
    text.remove_prefix(at + part.size());
  }
  return true;
}

// How far a list must move for a part of it to lie within its edges.
Vec2 WayInto(const engine::Box2& edges, const engine::Box2& part) {
  return glm::max(edges.min - part.min, Vec2()) + glm::min(edges.max - part.max, Vec2());
}

// A place where a finger can take hold of a list.
std::optional<Vec2> GripOf(const Ref<engine::ScrollView>& list, const engine::Box2& edges) {
  for (Vec2 share : {Vec2(0.5f, 0.5f), Vec2(0.3f, 0.4f), Vec2(0.7f, 0.6f), Vec2(0.5f, 0.1f), Vec2(0.1f, 0.5f)}) {
    const Ref<SceneObject> hit = OnScreen::HitAt(edges.At(share));
    const Ref<engine::DragScrollView> dragged = hit ? hit->Get<engine::DragScrollView>() : nullptr;
    if (dragged && dragged->View() == list) return edges.At(share);
  }
  return {};
}

std::string WhyNot(const Ref<SceneObject>& control) {
  if (!control) return "no enabled control of that name is shown";
  Ref<SceneObject> hit = OnScreen::HitAt(OnScreen::TapPointOf(control));
  return hit ? OnScreen::PathOf(*hit) + " is in the way" : "a touch at " + OnScreen::PathOf(*control) + " hits nothing";
}

bool IsBehindTheWipe() {
  const auto wipe =
      TransitionMaskAnimCtrl::_current ? TransitionMaskAnimCtrl::_current->Get<TransitionMaskAnimCtrl>() : nullptr;
  return wipe && wipe->boxCollider->Owner()->ActiveSelf();
}

}  // namespace

Player::Player(const PlayerSetup& setup)
    : world({.seed = setup.seed,
             .persistent = setup.persistent,
             .offscreen = setup.draws,
             .developer = setup.developer}) {
#define EXPECTED(text) Expect(text);
#include "support/ExpectedTexts.inc"
#undef EXPECTED
  engine::Log::Lines() += {this, &Player::OnLog};
  engine::Options::Set("opensPages", "false");  // a walk would fill the developer's browser
  if (setup.servers) {
    engine::Http::Answer(setup.servers);
    engine::Options::Set("offline.mode", "");
    engine::Options::Set("online", "true");
  }
  for (const auto& [key, value] : setup.options) engine::Options::Set(key, value);
  engine::Screen::Set(setup.width, setup.height);
  Begin(world);
  for (const auto& [request, reply] : setup.replies)
    ManagerOfflineIO::Answer("Tolvane.Mirel.Data.NetIO." + request, reply);
  Mirel::Guide::GuideLessonProgressMoniter::isSkipAllGuide() = !setup.hasLessons;
  if (!setup.scene.empty()) {
    engine::Bundle::OpenOnDemand();
    Scenes::Load(setup.scene);
  }
  Wait(3 * kFrame);
}

void Player::SignIn() {
  const bool hasAccount = Mirel::Data::Local::UserAccCacheMngr::GetInstance().GetCurrUser() != nullptr;
  if (!WaitFor("gameNotice") || !Tap("Continue")) return;
  if (!hasAccount && !Tap("Play as guest")) return;
  WaitFor("role/enter");
}

void Player::EnterLobby() {
  SignIn();
  if (Tap("Enter the isles")) ArriveInLobby();
}

void Player::ArriveInLobby() {
  WaitUntil([] { return Scenes::Active() == "MainRework"; }, "the lobby");
  WaitFor("corner/adventure");
}

bool Player::Tap(std::string_view control) {
  Ref<SceneObject> object = Reach(control);
  return object && Tap(object);
}

bool Player::Tap(Ref<SceneObject> control) {
  if (!Reach([&] { return control; }, control ? OnScreen::PathOf(*control) : "a destroyed control")) return false;
  const Vec2 point = OnScreen::TapPointOf(control);
  FingerDown(point);
  FingerUp(point);
  Settle();
  return true;
}

bool Player::Touch(std::string_view control) {
  const Ref<SceneObject> object = OnScreen::FindControl(control);
  if (!object || !OnScreen::IsReachable(object)) return false;
  const Vec2 point = OnScreen::TapPointOf(object);
  FingerDown(point);
  FingerUp(point);
  return true;
}

bool Player::Hold(std::string_view control, float seconds, const std::function<void()>& whileHeld) {
  Ref<SceneObject> object = Reach(control);
  if (!object) return false;
  const Vec2 point = OnScreen::TapPointOf(object);
  FingerDown(point);
  Wait(seconds);
  if (whileHeld) whileHeld();
  FingerUp(point);
  Settle();
  return true;
}

bool Player::Drag(std::string_view control, Vec2 pixels) {
  Ref<SceneObject> object = Reach(control);
  if (!object) return false;
  const Vec2 from = OnScreen::TapPointOf(object);
  FingerDown(from);
  FingerUp(MoveFinger(from, pixels));
  Settle();
  return true;
}

bool Player::Type(std::string_view control, const std::string& text) {
  if (!Tap(control)) return false;
  Input::Feed({.kind = InputEvent::Typed, .text = text});
  Settle();
  return true;
}

void Player::ScrollTo(const SceneObject& control) {
  const Ref<engine::ScrollView> list = control.GetInParents<engine::ScrollView>();
  const std::optional<engine::Box2> edges =
      list ? OnScreen::AreaOf(*list->Owner()->Get<engine::Panel>()) : std::nullopt;
  const std::optional<engine::Box2> area = OnScreen::TouchAreaOf(control);
  const std::optional<Vec2> grip = edges && area ? GripOf(list, *edges) : std::nullopt;
  const Vec2 way = grip ? WayInto(*edges, *area) : Vec2();
  if (way == Vec2()) return;
  const Vec2 start = *grip + glm::sign(way) * kDragStart, most = edges->Size() / 2.0f;
  FingerDown(*grip);
  FingerMove(start);
  const Vec2 end = MoveFinger(start, glm::clamp(way, -most, most));
  Wait(kStandstill);
  FingerUp(end);
}

Vec2 Player::MoveFinger(Vec2 from, Vec2 way) {
  for (int frame = 1; frame <= kDragFrames; ++frame) FingerMove(from + way * (float(frame) / kDragFrames));
  return from + way;
}

void Player::Back() {
  for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp}) {
    Input::Feed({.kind = kind, .key = engine::KeyCode::Escape});
    Wait(kFrame);
  }
  Settle();
}

bool Player::Sees(std::string_view name) const { return !OnScreen::Find(name).empty(); }

bool Player::WaitFor(std::string_view name, float seconds) {
  if (!WaitUntil([&] { return Sees(name); }, name, seconds)) return false;
  Settle();
  return true;
}

bool Player::WaitUntil(const std::function<bool()>& condition, std::string_view what, float seconds) {
  if (Passes(condition, seconds)) return true;
  ADD_FAILURE() << "waited " << seconds << " s in vain for " << what;
  return false;
}

void Player::Wait(float seconds) {
  for (long frames = std::lround(seconds / kFrame); frames > 0; --frames) {
    world.WaitForWork();
    world.Steps(1);
  }
}

void Player::FingerDown(Vec2 pixel, int finger) {
  Input::Feed({.kind = InputEvent::Down, .finger = finger, .position = pixel});
  Wait(kFrame);
}

void Player::FingerMove(Vec2 pixel, int finger) {
  Input::Feed({.kind = InputEvent::Move, .finger = finger, .position = pixel});
  Wait(kFrame);
}

void Player::FingerUp(Vec2 pixel, int finger) {
  Input::Feed({.kind = InputEvent::Up, .finger = finger, .position = pixel});
  Wait(kFrame);
}

void Player::Resize(int width, int height) {
  engine::Screen::Set(width, height);
  Settle();
}

// Only what stays wrong counts: a window that slides in is outside the screen for a moment.
void Player::Settle() {
  Wait(kOpening);
  Passes([] { return !IsBehindTheWipe(); }, kPatience);
  std::vector<std::string> faults = CheckLayout();
  std::erase_if(faults, [&](const std::string& fault) { return IsExpected(fault) || reported_.contains(fault); });
  for (float waited = 0; !faults.empty() && waited < kPatience; waited += kOpening) {
    Wait(kOpening);
    const std::vector<std::string> now = CheckLayout();
    std::erase_if(faults, [&](const std::string& fault) { return std::ranges::find(now, fault) == now.end(); });
  }
  for (const std::string& fault : faults) {
    if (!reported_.insert(fault).second) continue;
    ADD_FAILURE() << "at " << engine::Screen::Width() << "x" << engine::Screen::Height() << ", " << fault;
  }
}

void Player::SavePicture(const std::string& file) {
  EXPECT_TRUE(engine::Files::Write(file, engine::Graphics::Instance().Capture().Png())) << file;
}

Ref<SceneObject> Player::Reach(std::string_view control) {
  return Reach([&] { return OnScreen::FindControl(control); }, control);
}

Ref<SceneObject> Player::Reach(const std::function<Ref<SceneObject>()>& find, std::string_view name) {
  Ref<SceneObject> control;
  auto isInReach = [&] {
    control = find();
    if (!control) return false;
    if (OnScreen::IsReachable(control)) return true;
    ScrollTo(*control);
    return false;
  };
  if (Passes(isInReach, kPatience)) return control;
  ADD_FAILURE() << "cannot touch \"" << name << "\": " << WhyNot(control);
  return nullptr;
}

bool Player::Passes(const std::function<bool()>& condition, float seconds) {
  for (long frames = std::lround(seconds / kFrame); !condition(); --frames) {
    if (frames <= 0) return false;
    Wait(kFrame);
  }
  return true;
}

bool Player::IsExpected(std::string_view text) const {
  return std::ranges::any_of(expected_, [&](const std::string& pattern) { return Matches(text, pattern); });
}

void Player::OnLog(const engine::LogLine& line) {
  if (line.level == engine::LogLevel::Info || IsExpected(line.text)) return;
  ADD_FAILURE() << "logged: " << line.text << "\n" << line.stack;
}

}  // namespace Tolvane
