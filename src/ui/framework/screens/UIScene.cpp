#include "ui/framework/screens/UIScene.h"

#include "core/GUtilListener.h"
#include "core/GlobalObjects.h"
#include "engine/ui/Widget.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::UIFrame {
namespace {

using AssetsType = AssetsManager::AssetsType;
using Panel::CommonScenePanel;

constexpr float kCloseSeconds = 0.2f;

enum Flag {
  kBarBackground = 1,
  kBack = 2,
  kHome = 4,
  kPhone = 8,
  kBackground = 16,
  kIgnoresNavigation = 32,
  kPopUp = 64
};

struct ScreenRow {
  UISceneID id;
  const char* name;
  const char* path;
  UITopBarType topBar;
  UIBGMType music;
  AssetsType unloadType;
  int flags;
};

constexpr ScreenRow kScreens[] = {
#define SCREEN(id, name, path, topBar, music, unloadType, flags) \
  {UISceneID::id, #name, path, UITopBarType::topBar, UIBGMType::music, AssetsType::unloadType, flags},
#include "ui/framework/screens/Screens.inc"
#undef SCREEN
};

// While the player reads mail there is time to load the screens that come next.
class MailUIscene : public UIScene {
 public:
  bool Show(Panel::UIDataPtr mData) override {
    UISceneManager::getInstance().DelayGoToMain();
    return UIScene::Show(std::move(mData));
  }
};

// A full screen whose panel names no back action of its own goes back to the screen before.
void GiveBackKey(const Ref<CommonScenePanel>& panel) {
  const Function own = panel->BackAction();
  const Function goBack(panel.Get(), [] { UISceneManager::getInstance().BackPreScene(); });
  UIWindowsManager::GetInstance().Open(panel, own ? own : goBack);
}

std::unique_ptr<UIScene> MakeScreen(const ScreenRow& row) {
  auto has = [&](Flag flag) { return (row.flags & flag) != 0; };
  auto screen = row.id == UISceneID::MAIL_SCENE ? std::make_unique<MailUIscene>() : std::make_unique<UIScene>();
  screen->name = row.name;
  screen->uISceneID = row.id;
  screen->uITopBarType = row.topBar;
  screen->uIBGMType = row.music;
  screen->UnloadOnClose = row.unloadType;
  screen->uITopBarBackgroundType = UITopBarBackgroundType(has(kBarBackground));
  screen->uIBackButtonType = UIBackButtonType(has(kBack));
  screen->uIHomeButtonType = UIHomeButtonType(has(kHome));
  screen->uIShowPhoneMode = UIShowPhoneMode(has(kPhone));
  screen->uIShowBGMode = UIShowBGMode(has(kBackground));
  screen->uIWindowNavigationMode = UIWindowNavigationMode(!has(kIgnoresNavigation));
  screen->uIShowType = UIShowType(has(kPopUp));
  return screen;
}

}  // namespace

std::string UISceneGlobalConstant::UIScenePrefabPath(UISceneID id) {
  if (id == UISceneID::TIPS_BOX_SCENE) return "TipsBoxPanel";
  if (id == UISceneID::BG_SCENE) return "TempBG/BIgBg";
  const ScreenRow* row = std::ranges::find(kScreens, id, &ScreenRow::id);
  return row == std::end(kScreens) ? "" : row->path;
}

UISceneID UISceneGlobalConstant::UISceneOfPrefab(std::string_view path) {
  const ScreenRow* row = std::ranges::find(kScreens, path, &ScreenRow::path);
  return row == std::end(kScreens) ? UISceneID::NOT_DEFINE : row->id;
}

std::vector<std::unique_ptr<UIScene>> UIScene::MakeAll() {
  std::vector<std::unique_ptr<UIScene>> screens;
  for (const ScreenRow& row : kScreens) screens.push_back(MakeScreen(row));
  return screens;
}

void UIScene::PreLoad() {
  if (!obj_) {
    const std::string path = UISceneGlobalConstant::UIPrefabPath + UISceneGlobalConstant::UIScenePrefabPath(uISceneID);
    obj_ = AssetsManager::LoadResources(path,
                                        AssetsManager::isMemoryUnloadOnClose() ? UnloadOnClose : AssetsType::UIPrefab);
  }
  isPreloaded_ = obj_ && obj_->Get<CommonScenePanel>();
  if (obj_ && !isPreloaded_) engine::Log::Error("the template of {} has no panel on its root", name);
}

void UIScene::Init() {
  if (isInit_ && go) return;
  PreLoad();
  isInit_ = isPreloaded_ && GlobalObjects::MainUIRoot;
  if (isInit_) go = engine::AddChild(GlobalObjects::MainUIRoot.As<engine::Component>()->Owner(), obj_);
}

bool UIScene::Show(Panel::UIDataPtr mData) {
  Init();
  if (!isInit_) return false;
  isShow_ = true;
  return Attempt([&] { Open(std::move(mData)); });
}

void UIScene::Open(Panel::UIDataPtr mData) {
  const Ref<CommonScenePanel> panel = go->Get<CommonScenePanel>();
  if (uIShowType == UIShowType::Normal) GiveBackKey(panel);
  panel->OpenPanel(std::move(mData));
  if (go && CommonScenePanel::MarkForUnloading(*go, UnloadOnClose))
    GUtilListener::addEventListener(go->Name(), {this, &UIScene::Unload});
}

float UIScene::Hide() {
  isShow_ = false;
  if (!go || !go->ActiveSelf()) return 0;
  const bool isAnimated = bool(go->Get<Panel::UIPanelSingle>());
  const bool isClosing = Attempt([&] { go->Get<CommonScenePanel>()->ClosePanel({}); });
  return isClosing && isAnimated && go && go->ActiveSelf() ? kCloseSeconds : 0;
}

bool UIScene::Attempt(const Function& step) {
  try {
    step();
    return true;
  } catch (...) {
    engine::Log::Caught();
    engine::Destroy(go);
    Reset();
    return false;
  }
}

void UIScene::Reset() {
  isPreloaded_ = false;
  isInit_ = false;
  isShow_ = false;
}

void UIScene::Unload(const GUtilListenerEvent& sEvent) {
  GUtilListener::removeListener(sEvent.eventName, {this, &UIScene::Unload});
  AssetsManager::UnloadType(UnloadOnClose);
  obj_ = nullptr;
  Reset();
}

void UIScene::Describe(engine::TypeInfo<UIScene>& type) {
  type.Field("UISceneID", &UIScene::uISceneID);
  FIELDS(go);
  METHODS(PreLoad, Show, Hide, IsShow, GetIsInited);
}

}  // namespace Tolvane::Mirel::View::UIFrame
