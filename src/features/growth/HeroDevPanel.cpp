#include "features/growth/HeroDevPanel.h"

#include "features/lobby/MainScenePanel.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {

void HeroDevPanel::OpenPanel(UIDataPtr data) {
  current = this;
  UIPanelSingle::OpenPanel(data);
  if (std::dynamic_pointer_cast<ClothUIData>(data)) ShowOutfits(data);
}

void HeroDevPanel::ClosePanel(Function callback) {
  if (const Ref<UIPanelSingle> window = outfits->uiPanelSingle()) window->ClosePanel({});
  UIPanelSingle::ClosePanel(std::move(callback));
}

void HeroDevPanel::Leave() {
  if (isOpen && MainScenePanel::current) MainScenePanel::current->ComeBackMain();
}

void HeroDevPanel::ShowOutfits(UIDataPtr data) {
  const Ref<UIPanelSingle> window = outfits->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab);
  if (window) window->OpenPanel(std::move(data));
}

void HeroDevPanel::Describe(engine::TypeInfo<HeroDevPanel>& type) {
  FIELDS(outfits);
  METHODS(Leave, OpenOutfits);
}

}  // namespace Tolvane::Mirel::View::Panel
