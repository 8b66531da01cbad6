#include "features/growth/reveals/GetServantImagePanel.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvServantImage.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "features/growth/reveals/ServantGiftCloth.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

Ref<GetServantImagePanel> GetServantImagePanel::GetInstance() {
  return SharedPopup(current, PREFAB_PATH, AssetsType::Temp_GetServantImagePanel);
}

bool GetServantImagePanel::IsPlayAnim(const LotteryLootData& loot) {
  return loot.rawType == ResType::ServantStandPaint;
}

void GetServantImagePanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  OnClick(closeButton, {this, &GetServantImagePanel::Close});
}

void GetServantImagePanel::OpenPanel(const LotteryLootData& loot, Function onClose) {
  const int serial = static_cast<int>(loot.rawValue);
  const TypeCsvServantImage* row = UITool::GetServantImageTableData(loot.rawID, serial);
  if (!row) {
    engine::Log::Error("the servant {} has no outfit {}", loot.rawID, serial);
    return onClose();
  }
  Present(false, row->name, GameTables().GetName(row->func_description), std::move(onClose));
  servantGiftCloth->SetData(std::make_shared<ServantGiftClothData>(loot.rawID, serial));
}

void GetServantImagePanel::OpenPanel(const TypeCsvFashion& outfit, const std::string& effect) {
  Present(true, outfit.name, effect, {});
  keeperPicture->SetPicture(AssetsManager::LoadResources<engine::Texture>("UI/UIImage/Outfits/" + outfit.prefab,
                                                                          AssetsType::Temp_GetServantImagePanel));
}

void GetServantImagePanel::Present(bool isKeeper, int64_t name, const std::string& text, Function onClose) {
  UIPanelSingle::OpenPanel(UIDataPtr());
  onCloseEvent = std::move(onClose);
  Show(servantGiftCloth, !isKeeper);
  Show(keeper, isKeeper);
  SetText(nameLabel, GameTables().GetName(name));
  SetText(descLabel, text);
}

void GetServantImagePanel::ClosePanel(Function callback) {
  UIPanelSingle::ClosePanel(std::move(callback));
  std::exchange(onCloseEvent, {})();
}

void GetServantImagePanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyDown(engine::KeyCode::A))
    OpenPanel(LotteryLootData(testID, ResType::ServantStandPaint, testValue, 1, true), {});
}

void GetServantImagePanel::Describe(engine::TypeInfo<GetServantImagePanel>& type) {
  FIELDS(servantGiftCloth, keeper, keeperPicture, closeButton, nameLabel, descLabel, testID, testValue);
  STATICS(GetInstance, IsPlayAnim);
}

}  // namespace Tolvane::Mirel::View::Panel
