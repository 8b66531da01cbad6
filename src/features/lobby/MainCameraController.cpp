#include "features/lobby/MainCameraController.h"

#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "features/growth/outfits/HeroDevPanel.h"
#include "features/guide/GuideLessonExecutor.h"

namespace Tolvane {
namespace {

using engine::Ease;
using engine::Input;
using engine::Tween;

const Vec3 kCameraPosition{-20, 369, -2367};
const Vec3 kHomePosition{381, -540, 1447};
const Vec3 kHomeTilt{0, 0, -8};
const Vec3 kExplorePosition{560, -580, 1777};
const Vec3 kExplorePivot{0, 50, 325};
const Vec3 kCloseUpPivot{-200, -14, 361};
const Vec3 kAsidePivot{244, -8, 167};
const Vec3 kBoardPosition{625, -548, 1614};
const Vec3 kZero{0, 0, 0};

constexpr float kExploreSeconds = 0.4f;
constexpr float kExploreReturnSeconds = 0.3f;
constexpr float kCloseUpSeconds = 0.15f;
constexpr float kAsideSeconds = 0.2f;
constexpr float kBoardSeconds = 0.2f;
constexpr float kTurnSeconds = 0.3f;
constexpr float kSpringSeconds = 0.2f;

constexpr float kLeastTravel = 0.2f;  // pixels
constexpr float kDragSpeed = 0.5f;    // degrees for each pixel and second
constexpr float kRestMinYaw = -5;
constexpr float kRestMaxYaw = 20;

float Signed(float yaw) { return yaw > 180 ? yaw - 360 : yaw; }

void PlayIfAny(const Ref<engine::Animator>& animator, std::string_view state) {
  if (animator && animator->ActiveAndEnabled()) animator->Play(state);
}

}  // namespace

void MainCameraController::Init() {
  if (const Ref<engine::Camera> camera = engine::Camera::Main()) camera->Owner()->SetLocalPosition(kCameraPosition);
  Owner()->SetLocalPosition(kHomePosition);
  Owner()->SetLocalEulerAngles(kZero);
  Pivot()->SetLocalEulerAngles(kHomeTilt);
  rotatinY = 0;
  isRotating_ = false;
  IsFaghting = false;
  PlayIfAny(zuozhan, "standby");
  PlayIfAny(feixingqi, "standby");
}

void MainCameraController::MainSceneStart() { PlayIfAny(Pivot()->Get<engine::Animator>(), "in"); }

void MainCameraController::OpenExploreAnim() {
  PlayIfAny(zuozhan, "open");
  Tween::LocalMove(Pivot(), kExplorePivot, kExploreSeconds);
  Tween::LocalMove(Owner(), kExplorePosition, kExploreSeconds);
  Tween::LocalRotate(Owner(), kZero, kExploreSeconds);  // a turned view would cut entrances off
}

void MainCameraController::CloseExploreAnim() {
  PlayIfAny(zuozhan, "close");
  Tween::LocalMove(Pivot(), kZero, kExploreReturnSeconds);
  Tween::LocalMove(Owner(), kHomePosition, kExploreSeconds);
}

Tween MainCameraController::HeroRotateAnim() {
  IsFaghting = true;
  return Tween::LocalRotate(Owner(), kZero, kSpringSeconds * std::abs(Owner()->LocalRotation().y));
}

// The view stays level: the rig's tilt at home is part of how its camera is mounted.
Tween MainCameraController::HeroPositionAnim() { return Tween::LocalMove(Pivot(), kCloseUpPivot, kCloseUpSeconds); }

void MainCameraController::HeroStepAside(bool isAside) {
  heroStep_.Kill();
  heroStep_ = Tween::LocalMove(Pivot(), isAside ? kAsidePivot : kCloseUpPivot, kAsideSeconds);
}

void MainCameraController::HeroComeBackMain() {
  IsFaghting = false;
  heroStep_.Kill();
  Tween::LocalMove(Pivot(), kZero, kCloseUpSeconds).By(Ease::Linear);
}

void MainCameraController::OpenKanban() {
  IsFaghting = true;
  Tween::LocalMove(Owner(), kBoardPosition, kBoardSeconds).By(Ease::Linear);
}

void MainCameraController::CloseKanban() {
  IsFaghting = false;
  Tween::LocalMove(Owner(), kHomePosition, kBoardSeconds).By(Ease::Linear);
}

void MainCameraController::ToRotation(float sEulerX, float sEulerY, float sEulerZ) {
  rotatinY = sEulerY;
  Tween::Rotate(Owner(), {sEulerX, sEulerY, sEulerZ}, kTurnSeconds);
}

float MainCameraController::SetRotationLimit(float _value) const { return std::clamp(Signed(_value), minY, maxY); }

void MainCameraController::Update() {
  if (IsLocked()) {
    isRotating_ = false;  // the release may come while nobody looks
    return;
  }
  if (Input::ButtonDown(0)) {
    lastTouch_ = Input::Pointer().x;
    isRotating_ = true;
    timer_ = 0;
  }
  if (Input::ButtonUp(0)) SpringBack();
  if (isRotating_) Drag();
}

bool MainCameraController::IsLocked() const {
  const auto& heroPanel = Mirel::View::Panel::HeroDevPanel::current;
  return IsFaghting || Mirel::Guide::GuideLessonExecutor::GetInstance().isRunning() ||
         (heroPanel && heroPanel->Owner()->ActiveInHierarchy());
}

void MainCameraController::Drag() {
  timer_ += engine::Time::Delta();
  const float touch = Input::Pointer().x;
  const float travel = touch - lastTouch_;
  if (timer_ <= offsetTime || std::abs(travel) <= kLeastTravel) return;
  const float yaw = Signed(Owner()->LocalEulerAngles().y) + travel * engine::Time::Delta() * kDragSpeed;
  rotatinY = std::clamp(yaw, minY, maxY);
  Owner()->SetLocalEulerAngles({0, rotatinY, 0});
  timer_ = 0;
  lastTouch_ = touch;
}

void MainCameraController::SpringBack() {
  isRotating_ = false;
  const float yaw = Signed(Owner()->LocalEulerAngles().y);
  const float rest = std::clamp(yaw, kRestMinYaw, kRestMaxYaw);
  if (rest != yaw) Tween::LocalRotate(Owner(), {0, rest, 0}, kSpringSeconds).By(Ease::Linear);
}

void MainCameraController::Describe(engine::TypeInfo<MainCameraController>& type) {
  OPTIONALS(feixingqi, zuozhan);
  FIELDS(IsFaghting, offsetTime, minY, maxY);
}

}  // namespace Tolvane
