#include "features/growth/preview/ServantPreviewMain.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ServantInfoHelper;

void ServantPreviewMain::Awake() {
  ServantShowPanel::Awake();
  const auto step = [this](int64_t (*go)()) {
    return Function{this, [this, go] {
                      go();
                      UpdatePanel();
                    }};
  };
  OnClick(prevButton, step(&ServantInfoHelper::GetPreLockServant));
  OnClick(nextButton, step(&ServantInfoHelper::GetNextLockServant));
}

void ServantPreviewMain::OpenPanel(UIDataPtr data) {
  ServantShowPanel::OpenPanel(std::move(data));
  OpenChild(kMain);
}

void ServantPreviewMain::BindData() {
  servantInfo = Hub().servantInfo;
  servantInfo->Bind(ServantInfoHelper::CurrentPreviewSV());
  weaponInfo = servantInfo->GetWeapon(servantInfo->currentWeaponID);
}

void ServantPreviewMain::UpdatePanel() {
  constexpr Color kInShadow{0.54f, 0.51f, 0.71f, 1};
  ServantShowPanel::UpdatePanel();
  BindData();
  RedrawPages();
  ShowServant(servantInfo->id, UITool::GetServantImageSerial(servantInfo->id, 0), kInShadow);
  SetText(hintLabel, StaticText("MakeWeaponToJoin", NicknameOf(servantInfo->id)));
  ShowPieces();
  ShowWeapons();
}

// Without a recipe that asks for pieces, the held ones stand alone.
void ServantPreviewMain::ShowPieces() {
  const TypeCsvServant* servant = GameTables().GetServant(servantInfo->id);
  const TypeCsvServantClient* client = ServantClientOf(servantInfo->id);
  if (!servant || !client) return;
  needStone = 0;
  if (weaponInfo) {
    for (const NeedLootInfo& need : {weaponInfo->composeItem1, weaponInfo->composeItem2, weaponInfo->composeItem3}) {
      if (need.id == servant->item_id) needStone = need.needNum;
    }
  }
  stoneCount = CurrentUser().GetPackage().GetItemNum(servant->item_id);
  SetIcon(debrisIcon, client->item_icon);
  Show(debrisBar, needStone > 0);
  if (needStone > 0) SetFill(debrisBar, std::min(1.0f, static_cast<float>(stoneCount) / static_cast<float>(needStone)));
  SetText(debrisLabel,
          needStone > 0 ? fmt::format("{}/{}", Grouped(stoneCount), Grouped(needStone)) : Grouped(stoneCount));
}

void ServantPreviewMain::ShowWeapons() {
  SetText(weaponLevelLabel, weaponInfo ? fmt::format("Lv.{}", std::max<int64_t>(weaponInfo->level, 1)) : "");
  std::vector<std::shared_ptr<WeaponButtonItemData>> weapons;
  for (const auto& each : servantInfo->weaponInfos)
    weapons.push_back(std::make_shared<WeaponButtonItemData>(each->id, false, false, each->canCompound, 0, false));
  for (const Ref<UIPanelBase>& cell : weaponIcons->Create(weapons)) {
    const auto item = cell.As<WeaponButtonItem>();
    item->OnClickEvent = {this, &ServantPreviewMain::OpenWeaponPanel};
    item->Button()->SetState(ButtonEx::Disabled, true);
  }
}

// Its way back leads past this screen, to the list.
void ServantPreviewMain::OpenWeaponPanel(int64_t weaponID) {
  servantInfo->currentWeaponID = weaponID;
  UIFrame::UISceneManager::getInstance().Goto(nullptr, StateOf(UISceneID::SERVANT_WEAPON_PREVIEW_SCENE));
}

void ServantPreviewMain::Describe(engine::TypeInfo<ServantPreviewMain>& type) {
  FIELDS(debrisIcon, debrisBar, debrisLabel, weaponLevelLabel, weaponIcons, spellLoader, propLoader, spellButton,
         propButton, prevButton, nextButton);
  OPTIONALS(hintLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
