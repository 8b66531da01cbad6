#include "features/growth/preview/ServantShowPanel.h"

#include "assets/AtlasPool.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServantClient.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void ServantShowPanel::Awake() {
  ServantPanel::Awake();
  const auto wire = [this](Ref<ButtonEx> button) {
    OnClick(button, {this, [this, button] { OnButtonClick(button->Owner()); }});
  };
  wire(imageButton);
  for (const Tab& tab : Tabs()) wire(tab.button);
}

void ServantShowPanel::OnButtonClick(Ref<SceneObject> button) {
  for (const Tab& tab : Tabs()) {
    if (button->Name() == "Button_" + tab.name) return OpenChild(tab.name);
  }
  if (button->Name() == "ImageContainer") OpenChild(kMain);
}

void ServantShowPanel::OpenChild(std::string child) {
  if (const auto left = std::exchange(currentOpen, nullptr)) left->ClosePanel({});
  if (child == currentTag) child = kMain;
  currentTag = child;
  for (const Tab& tab : Tabs()) {
    const bool isOpened = tab.name == child;
    tab.button->SetState(isOpened ? ButtonEx::Normal : ButtonEx::Disabled, true);
    if (isOpened) currentOpen = tab.loader->GetUIPanelSingle(AssetsType::UIPrefab);
  }
  Show(mainPage, !currentOpen);
  if (currentOpen) {
    currentOpen->OpenPanel(nullptr);
    stand->PlayReverse();
  } else {
    stand->PlayForward();
  }
}

void ServantShowPanel::RedrawPages() {
  for (const Tab& tab : Tabs()) {
    const auto page = tab.loader->uiPanelSingle();
    if (page && page->Owner()->ActiveInHierarchy()) page->UpdatePanel();
  }
}

void ServantShowPanel::ShowServant(int64_t servant, int serial, Color tint) {
  const TypeCsvServantClient* client = ServantClientOf(servant);
  if (!client) return;
  SetText(nameLabel, GameTables().GetName(client->name));
  const auto shown = imageContainer->Switch(servant, std::make_shared<UIDataBase>(servant));
  const auto picture = shown ? shown->Owner()->GetInChildren<engine::TextureWidget>(true) : nullptr;
  if (!picture) return;
  picture->SetPicture(AtlasPool::GetServantImage<engine::Texture>(client->image, serial, AssetsType::Temp_1));
  SetTint(picture, tint);
}

void ServantShowPanel::Describe(engine::TypeInfo<ServantShowPanel>& type) {
  FIELDS(nameLabel, imageContainer, stand, imageButton);
  OPTIONALS(mainPage);
}

}  // namespace Tolvane::Mirel::View::Panel
