#include "features/lobby/UserPlayerHeadIconView.h"

#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::MainScenePanel;
using ScreenTools::Show;

void RefreshHead() {
  if (MainScenePanel::current) MainScenePanel::current->SetHeroHeadInfo();
}

// A secret shop has a building and a marker in the lobby, and a button on the main screen.
void ShowEntrance(Ref<SceneObject> MainUIRoot::* marker, Ref<SceneObject> MainUIRoot::* building,
                  Ref<ButtonEx> MainScenePanel::* button, bool open) {
  if (!MainScenePanel::current) return;
  Show(*MainScenePanel::current.*button, open);
  if (Ref<MainUIRoot> lobby = engine::FindFirst<MainUIRoot>()) {
    Show(*lobby.*marker, open);
    Show(*lobby.*building, open);
  }
}

}  // namespace

void UserPlayerHeadIconView::Bind(UserPlayerManagerViewModel& vm) {
  using Self = UserPlayerHeadIconView;
  Watch(vm.Level, {this, &Self::LevelChanged});
  Watch(vm.Exp, {this, &Self::ExpChanged});
  Watch(vm.SecretShop1State, {this, &Self::SecretShop1StateChanged});
  Watch(vm.SecretShop2State, {this, &Self::SecretShop2StateChanged});
}

void UserPlayerHeadIconView::LevelChanged(int) { RefreshHead(); }
void UserPlayerHeadIconView::ExpChanged(int64_t) { RefreshHead(); }

void UserPlayerHeadIconView::SecretShop1StateChanged(bool open) {
  ShowEntrance(&MainUIRoot::shop1, &MainUIRoot::shop1Obj, &MainScenePanel::special1ShopBtn, open);
}

void UserPlayerHeadIconView::SecretShop2StateChanged(bool open) {
  ShowEntrance(&MainUIRoot::shop2, &MainUIRoot::shop2Obj, &MainScenePanel::special2ShopBtn, open);
}

}  // namespace Tolvane
