#include "features/growth/reveals/GetWeaponAndSvPanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "features/growth/reveals/GetServantAnimPanel.h"
#include "features/growth/reveals/GetWeaponAnimPanel.h"
#include "features/login/UIShare.h"
#include "rules/Possessions.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

namespace {

LotteryLootData WithItsServant(int64_t weaponID) {
  const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weaponID);
  if (!row) return {};
  const bool hasServant = Possessions::Owns(ResType::Servant, row->servant_id, 0).value_or(false);
  const bool hasWeapon = Possessions::Owns(ResType::Weapon, weaponID, 0).value_or(false);
  return {row->servant_id, !hasServant, weaponID, !hasWeapon, false};
}

}  // namespace

Ref<GetWeaponAndSvPanel> GetWeaponAndSvPanel::GetInstance() {
  return SharedPopup(current, PREFAB_PATH, AssetsType::Temp_GetWeaponAndSvPanel);
}

bool GetWeaponAndSvPanel::IsPlayAnim(const LotteryLootData& loot) {
  return loot.rawType == ResType::WeaponAndServant || loot.rawType == ResType::Weapon;
}

void GetWeaponAndSvPanel::Awake() {
  UIPanelSingle::Awake();
  HideReveals();
}

void GetWeaponAndSvPanel::HideReveals() {
  Hide(weaponAnim);
  Hide(servantAnim);
}

void GetWeaponAndSvPanel::OpenPanel(const LotteryLootData& loot, Function onClose) {
  const LotteryLootData pair = loot.rawType == ResType::Weapon ? WithItsServant(loot.rawID) : loot;
  HideReveals();
  UIPanelSingle::OpenPanel(UIDataPtr());
  onCloseEvent = std::move(onClose);
  const Function close{this, [this] { ClosePanel({}); }};
  weaponAnim->OpenPanel(pair, {this, [this, pair, close] { servantAnim->OpenPanel(pair, close); }});
  UIShare::Hide();
}

void GetWeaponAndSvPanel::ClosePanel(Function callback) {
  UIPanelSingle::ClosePanel(std::move(callback));
  std::exchange(onCloseEvent, {})();
  UIShare::Hide();
}

void GetWeaponAndSvPanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyDown(engine::KeyCode::Space)) OpenPanel(lootData, {});
}

void GetWeaponAndSvPanel::Describe(engine::TypeInfo<GetWeaponAndSvPanel>& type) {
  FIELDS(weaponAnim, servantAnim, lootData);
  STATICS(GetInstance, IsPlayAnim);
}

}  // namespace Tolvane::Mirel::View::Panel
