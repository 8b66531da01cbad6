#include "features/media/UIStoreScore.h"

#include "core/Edition.h"
#include "core/GUtilTime.h"
#include "engine/base/DateTime.h"
#include "engine/files/Settings.h"
#include "engine/native/Device.h"
#include "engine/native/Native.h"
#include "engine/types/TypeInfo.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/MainScenePanel.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using engine::Settings;
using Mirel::View::Panel::MainScenePanel;

namespace {

int Today() { return GUtilTime::serverTimeLocalTime().DayNumber(); }

}  // namespace

bool UIStoreScore::IsCanShow() {
  using enum Edition::SDKPlatform;
  const auto platform = Edition::sdkPlatform();
  return Settings::GetInt(USER_STORE_SCORE) != kHigh && (platform == android_jp || platform == ios_jp);
}

void UIStoreScore::Show4Call() {
  if (IsCanShow()) Open();
}

void UIStoreScore::Show4LetsGo() {
  constexpr int kFirstLevel = 20;
  if (CurrentPlayer().Level() < kFirstLevel || !IsCanShow()) return;
  if (Today() < Settings::GetInt(USER_STORE_SCORE_TIME)) return;
  if (!Mirel::Guide::GuideLessonExecutor::GetInstance().isRunning()) Open();
}

void UIStoreScore::Open() {
  constexpr int kDaysBetween = 7;
  show<UIStoreScore>("UIStoreScore");
  Settings::SetInt(USER_STORE_SCORE_TIME, Today() + kDaysBetween);
}

void UIStoreScore::Start() {
  GUtilUISuper::Start();
  constexpr std::pair<const char*, const char*> kCaptions[] = {
      {"Center/btnScoreHigh/label", "UI_STORE_SCORE_BTN_HIGH"},
      {"Center/btnScoreLow/label", "UI_STORE_SCORE_BTN_LOW"},
      {"Center/btnScoreCancle/label", "UI_STORE_SCORE_BTN_CANCLE"}};
  for (const auto& [label, key] : kCaptions)
    ScreenTools::SetText(ScreenTools::Child<engine::Label>(Owner(), label), ScreenTools::StaticText(key));

  currentDraw = MainScenePanel::current && MainScenePanel::current->TryCloseDrag();
}

void UIStoreScore::animClose() {
  if (isDestroy_) return;
  GUtilUISuper::animClose();
  if (currentDraw && MainScenePanel::current) MainScenePanel::current->OpenDrag();
}

void UIStoreScore::OpenStoreAndClose(Answer answer) {
  OpenAPPinMarket();
  Close(answer);
}

void UIStoreScore::Close(Answer answer) {
  Settings::SetInt(USER_STORE_SCORE, answer);
  animClose();
}

// The store

bool UIStoreScore::JudgeHaveApp(const std::string& pageName) {
  const auto packages = engine::Native::Call("android.content.pm.PackageManager", "getInstalledPackages", {0});
  return packages && std::ranges::count(packages->As<Value::List>(), Value(pageName)) > 0;
}

void UIStoreScore::OpenAPPinMarket() {
  constexpr const char* kStore = "com.android.vending";
  std::vector<Value> page{"market://details?id=" + engine::Device::PackageId()};
  if (JudgeHaveApp(kStore)) page.emplace_back(std::string(kStore));
  engine::Native::Call("android.app.Activity", "startActivity", page);
}

void UIStoreScore::Describe(engine::TypeInfo<UIStoreScore>& type) {
  METHODS(btnScoreHigh, btnScoreLow, btnScoreCancle);
  STATICS(Show4Call, Show4LetsGo);
}

}  // namespace Tolvane
