#include "features/growth/outfits/HeroDevPanel.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "core/GlobalObjects.h"
#include "engine/tween/Tween.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextLayout.h"
#include "features/growth/outfits/HeroClothPanel.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/HeroSwitchSkin.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void HeroDevPanel::Awake() {
  current = this;
  UIPanelSingle::Awake();
  for (const Ref<ButtonEx>& tab : {actionButton, clothButton, propButton, storyButton, mainButton})
    OnClick(tab, {this, [this, tab] { OpenChild(tab); }});
  OnClick(backButton, {this, &HeroDevPanel::ComeBack});
}

// Opening and closing

void HeroDevPanel::OpenPanel(UIDataPtr data) {
  UIPanelSingle::OpenPanel(data);
  ShowPlayer();
  if (const auto outfit = std::dynamic_pointer_cast<ClothUIData>(data)) return ShowOutfit(outfit->ClothID);
  const auto page = std::dynamic_pointer_cast<HeroDevPanelData>(data);
  if (page && page->child == CLOTH) return ShowOutfit(page->clothID);
  Switch(page ? page->child : MAIN);
}

void HeroDevPanel::ComeBack() {
  if (!isOpen) return;
  ClosePanel({});
  if (MainScenePanel::current) MainScenePanel::current->ComeBackMain();
}

// What was only looked at is taken off again.
void HeroDevPanel::ClosePanel(Function action) {
  if (!isOpen) return;
  UIPanelSingle::ClosePanel(std::move(action));
  SetCloth(CurrentUser().FashionID());
  UITool::SetHeroInteractiveState(HeroSwitchSkin::current, false);
}

void HeroDevPanel::ShowPlayer() {
  const auto& player = CurrentPlayer();
  const TypeCsvCharacterLevelInfo* level = GameTables().GetCharacterLevelInfo(player.Level());
  SetText(nameLabel, engine::TextLayout::Escape(player.Rolename()));
  SetText(levelLabel, StaticText("Lv") + " " + std::to_string(player.Level()));
  if (level && level->levelup_exp > 0)
    expBar->SetValue(static_cast<float>(player.Exp()) / static_cast<float>(level->levelup_exp));
}

// Tabs

void HeroDevPanel::OpenChild(Ref<ButtonEx> button) {
  const std::string& name = button->Owner()->Name();
  OpenChild(name.substr(name.find('_') + 1), true);
}

void HeroDevPanel::OpenChild(const std::string& name, bool closeSelf) {
  if (name != currentChildName) return Switch(name);
  if (closeSelf) Switch(MAIN);
}

void HeroDevPanel::Switch(const std::string& name) {
  if (name == STORY) return GoToStories();
  struct Page {
    const char* name;
    Ref<ButtonEx> button;
    Ref<LoadUIPanelSingle> loader;  // none: she stands alone
    bool isWide;
  };
  const Page pages[] = {{MAIN, mainButton, nullptr, false},
                        {ACTION, actionButton, actionLoader, true},
                        {CLOTH, clothButton, clothLoader, true},
                        {PROP, propButton, propLoader, false}};
  const auto page = std::ranges::find(pages, name, &Page::name);
  if (page == std::end(pages)) return;
  currentChildName = name;
  if (name != CLOTH) SetCloth(CurrentUser().FashionID());
  if (currentChild) currentChild->ClosePanel({});
  currentChild = page->loader ? page->loader->GetUIPanelSingle(AssetsType::UIPrefab) : nullptr;
  if (currentChild) currentChild->OpenPanel(nullptr);
  page->button->SetState(ButtonEx::Normal, true);
  MakeRoom(page->isWide);
}

// The open page stays as it is.
void HeroDevPanel::GoToStories() {
  currentChildName = STORY;
  storyButton->SetState(ButtonEx::Normal, true);
  GoTo(UISceneID::STORY_SCENE, nullptr, StateOf(UISceneID::MAIN_SCENE_NEW));
}

void HeroDevPanel::ShowOutfit(int64_t outfitID) {
  Switch(CLOTH);
  if (const auto outfits = currentChild.As<HeroClothPanel>()) outfits->Select(outfitID);
}

// She stands in the middle of what a wide window leaves free.
void HeroDevPanel::MakeRoom(bool hasWideWindow) {
  constexpr float kAside = -279, kSeconds = 0.2f;
  engine::Tween::KillAll(stand);
  engine::Tween::LocalMove(stand, {hasWideWindow ? kAside : 0, 0, 0}, kSeconds);
  const Ref<MainUIRoot> lobby = GlobalObjects::MainUIRoot;
  if (lobby && lobby->control) lobby->control->HeroStepAside(hasWideWindow);
}

void HeroDevPanel::SetCloth(int64_t outfitID) {
  if (HeroSwitchSkin::current) HeroSwitchSkin::current->SetSkin(outfitID);
}

void HeroDevPanelData::Describe(engine::TypeInfo<HeroDevPanelData>& type) {
  type.Constructor<std::string, int64_t>();
  FIELDS(child, clothID);
}

void HeroDevPanel::Describe(engine::TypeInfo<HeroDevPanel>& type) {
  FIELDS(actionLoader, clothLoader, propLoader, actionButton, clothButton, propButton, storyButton, mainButton,
         backButton, stand, nameLabel, levelLabel, expBar, currentChildName);
  METHODS(ComeBack, SetCloth);
}

}  // namespace Tolvane::Mirel::View::Panel
