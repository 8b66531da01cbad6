#include "tools/debug/server/UIBugCommitPoint.h"

#include "battle/hud/AndroidBattleActionBack.h"
#include "core/PausePool.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/UiTween.h"
#include "tools/debug/server/GUtilScreenShot.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

constexpr float kTapTime = 0.15f, kFadeTime = 0.3f;
constexpr Vec3 kPlace{0, -1000, 0};  // out of sight of the scenes' own cameras

}  // namespace

void UIBugCommitPoint::Start() {
  GUtilUISuper::Start();
  Owner()->KeepAcrossScenes();
  Owner()->SetPosition(kPlace);
  btnCenter_ = Owner()->FindChild("btnCenter");
  uiHelpBugCommit_ = Owner()->FindChild("UIBugCommitPanel");
  labelInfo_ = uiHelpBugCommit_->FindChild("labelInfo")->Get<engine::TextInput>();
  labelTitlePopup_ = uiHelpBugCommit_->FindChild("labelTitle")->Get<engine::PopupList>();
  uiHelpBugCommit_->SetActive(false);
  btnCenter_->SetLocalPosition(RestingPlace(btnCenter_->LocalPosition(), {screenWidth(), screenHeight()}));
}

// --- The button

void UIBugCommitPoint::btnCenterMouseDown() {
  isMouseDownBtnCenter_ = true;
  btnCenterDownTime_ = 0;
  engine::TweenAlpha::Begin(btnCenter_, kFadeTime, 1);
}

void UIBugCommitPoint::Update() {
  if (!isMouseDownBtnCenter_) return;
  btnCenterDownTime_ += engine::Time::Delta();
  if (btnCenterDownTime_ <= kTapTime) return;
  const Vec2 pixels(engine::Screen::Width(), engine::Screen::Height());
  const Vec2 place = (engine::Input::Pointer() - pixels / 2.0f) * Vec2(screenWidth(), screenHeight()) / pixels;
  btnCenter_->SetLocalPosition({place, 0});
}

void UIBugCommitPoint::btnCenterMouseUp() {
  constexpr float kFaint = 0.5f, kFadeDelay = 1;
  if (!std::exchange(isMouseDownBtnCenter_, false)) return;
  engine::TweenAlpha::Begin(btnCenter_, kFadeTime, kFaint)->delay = kFadeDelay;
  if (btnCenterDownTime_ <= kTapTime) return showSendMsg();
  const Vec3 rest = RestingPlace(btnCenter_->LocalPosition(), {screenWidth(), screenHeight()});
  engine::TweenPosition::Begin(btnCenter_, kFadeTime, rest);
}

Vec3 UIBugCommitPoint::RestingPlace(Vec3 place, Vec2 screen) {
  constexpr float kMargin = 40;
  const Vec2 edge = screen / 2.0f;
  const auto toEdge = [](float& coordinate, float edge) {
    coordinate = coordinate <= 0 ? kMargin - edge : edge - kMargin;
  };
  if (edge.y - std::abs(place.y) <= edge.x - std::abs(place.x))
    toEdge(place.y, edge.y);
  else
    toEdge(place.x, edge.x);
  return place;
}

// --- The report

void UIBugCommitPoint::showSendMsg() {
  uiHelpBugCommit_->SetActive(true);
  initListener();  // of the controls that were hidden until now
  labelInfo_->SetValue("");
  hasPaused_ = !PausePool::AllPaused();
  if (hasPaused_) PausePool::PauseButton();
  UIWindowsManager::GetInstance().Open(this, {this, &UIBugCommitPoint::btnCancel});
  AndroidBattleActionBack::AddAction({this, &UIBugCommitPoint::btnCancel});
}

void UIBugCommitPoint::CloseReport() {
  uiHelpBugCommit_->SetActive(false);
  if (hasPaused_) PausePool::ResumeButton();
  LeaveBackKey();
  AndroidBattleActionBack::RemoveAction({this, &UIBugCommitPoint::btnCancel});
}

void UIBugCommitPoint::btnCommit() {
  CloseReport();
  GUtilScreenShot::SendErrorScreenAndLog(labelTitlePopup_->Chosen(), labelInfo_->Value());
}

void UIBugCommitPoint::btnCancel() { CloseReport(); }

void UIBugCommitPoint::Describe(engine::TypeInfo<UIBugCommitPoint>& type) {
  METHODS(btnCenterMouseDown, btnCenterMouseUp, showSendMsg, btnCommit, btnCancel);
}

}  // namespace Tolvane
