#include "ui/items/GetSoleItemPanel.h"

#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

Ref<GetSoleItemPanel> GetSoleItemPanel::current_;

Ref<GetSoleItemPanel> GetSoleItemPanel::GetInstance() { return ScreenTools::SharedPopup(current_, PREFAB_PATH); }

bool GetSoleItemPanel::IsPlayAnim(const LotteryLootData& loot) { return UITool::IsSoleItem(loot.rawType); }

void GetSoleItemPanel::Awake() {
  current_ = this;
  UIPanelSingle::Awake();
  closeButton->onClick.Add({this, &GetSoleItemPanel::Close});
}

void GetSoleItemPanel::OpenPanel(const LotteryLootData& loot, Function onClose) {
  UIPanelSingle::OpenPanel(nullptr);
  onCloseEvent_ = std::move(onClose);
  UITool::DestroyChildren(lootContainer);
  Create(std::make_shared<LotteryLootData>(loot), 1, lootContainer, AssetsManager::AssetsType::UIPrefab);
}

void GetSoleItemPanel::ClosePanel(Function action) {
  UIPanelSingle::ClosePanel(std::move(action));
  std::exchange(onCloseEvent_, {})();
}

void GetSoleItemPanel::Describe(engine::TypeInfo<GetSoleItemPanel>& type) {
  FIELDS(lootContainer, closeButton);
  STATICS(GetInstance, IsPlayAnim);
}

}  // namespace Tolvane::Mirel::View::Panel
