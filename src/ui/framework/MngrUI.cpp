#include "ui/framework/MngrUI.h"

#include "assets/AssetsManager.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/native/Device.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/Widget.h"
#include "model/progress/CurrentBattle.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

using engine::Camera;

struct State {
  Ref<SceneObject> uiRoot;
  Ref<SceneObject> battlePanel;
  Ref<Camera> cameraMain;
  Ref<Camera> cameraMainUI;
  int IDSign = 1;
};
State& Shared() { return engine::Services::Get<State>(); }

Ref<Camera> OrMain(Ref<Camera>& camera) {
  if (!camera) camera = Camera::Main();
  return camera;
}

}  // namespace

Ref<SceneObject> MngrUI::uiRoot() {
  if (Shared().uiRoot) return Shared().uiRoot;
  Ref<engine::UiRoot> first = engine::FindFirst<engine::UiRoot>();
  return first ? first->Owner() : nullptr;
}

Ref<SceneObject> MngrUI::battlePanel() {
  constexpr int kDepth = 10;
  Ref<SceneObject>& panel = Shared().battlePanel;
  if (panel || !uiRoot()) return panel;
  panel = engine::AddChild(uiRoot());
  panel->SetName("UIBattlePanel");
  panel->Add<engine::Panel>()->SetDepth(kDepth);
  return panel;
}

Ref<Camera> MngrUI::cameraMain() { return OrMain(Shared().cameraMain); }
Ref<Camera> MngrUI::cameraMainUI() { return OrMain(Shared().cameraMainUI); }

float MngrUI::screenWidth() { return static_cast<float>(engine::ScreenUnits().width); }
float MngrUI::screenHeight() { return static_cast<float>(engine::ScreenUnits().height); }
float MngrUI::screenWidthAnchor() { return screenWidth() - 2 * iPhoneXCut() * screenMul(); }
float MngrUI::screenMul() { return screenWidth() / static_cast<float>(engine::Screen::Width()); }

bool MngrUI::iPhoneX() { return engine::Device::Model() == "iPhone10,3"; }
float MngrUI::iPhoneXCut() { return iPhoneX() ? 110 : 0; }

int MngrUI::IDSign() { return Shared().IDSign++; }

Ref<SceneObject> MngrUI::getUI(const std::string& sName) {
  Ref<SceneObject> source = AssetsManager::LoadResources(sName, AssetsManager::AssetsType::UIPrefab);
  return source ? engine::Instantiate(source) : nullptr;
}

void MngrUI::Awake() {
  Shared().uiRoot = Owner();
  engine::Anchor::SetSideCut(iPhoneXCut());
}

void MngrUI::Start() {
  if (Ref<Camera> camera = Owner()->GetInChildren<Camera>()) Shared().cameraMainUI = camera;
}

void MngrUI::Update() {
  const bool isBack = engine::Input::KeyDown(engine::KeyCode::Escape) && Owner() == uiRoot();
  if (isBack && !Mirel::Playmode::CurrentBattle::IsPlayModeInCoreCombat())
    UIWindowsManager::GetInstance().DoCloseAction();
}

void MngrUI::Describe(engine::TypeInfo<MngrUI>& type) {
  type.Property("uiRoot", &uiRoot, nullptr).Property("battlePanel", &battlePanel, nullptr);
  type.Property("cameraMain", &cameraMain, nullptr).Property("cameraMainUI", &cameraMainUI, nullptr);
  type.Property("screenWidth", &screenWidth, nullptr).Property("screenHeight", &screenHeight, nullptr);
  type.Property("screenWidthAnchor", &screenWidthAnchor, nullptr).Property("screenMul", &screenMul, nullptr);
  type.Property("IDSign", &IDSign, nullptr).Static("getUI", &getUI);
}

}  // namespace Tolvane
