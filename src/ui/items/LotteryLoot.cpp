#include "ui/items/LotteryLoot.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "model/GameState.h"
#include "model/bag/LotteryLootData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

constexpr const char* kPairTemplate = "UI/Prefab/Common/WeaponAndServantIcon";
constexpr const char* kFireTemplate = "UI/Prefab/Lottery/LootItemFire";
constexpr const char* kResolveTemplate = "UI/Prefab/Lottery/Resolve";
constexpr float kResolvedAlpha = 0.2f;
constexpr int kEffectDepth = -999;
constexpr float kRareScale = 0.8f;

Ref<SceneObject> FindOrAddChild(Ref<SceneObject> parent, const char* name) {
  if (!parent) return nullptr;
  if (Ref<SceneObject> child = parent->FindChild(name)) return child;
  Ref<SceneObject> child = engine::AddChild(parent);
  child->SetName(name);
  return child;
}

}  // namespace

void WeaponAndServantIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto loot = DataAs<LotteryLootData>();
  if (!loot) return;
  const TypeCsvServantWeapon* weapon = GameTables().GetServantWeapon(loot->rawID);
  if (!weapon) return engine::Log::Error("类型错误! id:{}  type:{}", loot->rawID, static_cast<int>(loot->rawType));

  SetSpriteName(weaponBg, UITool::GetWeaponQulityBg(weapon->weapon_rare));
  SetSpriteName(weaponTypeIcon, UITool::GetWeaponTypeIcon(weapon->weapon_type));
  SetSpriteName(weaponIcon, UITool::GetWeaponMiniIcon(weapon->ID, false));
  FitSprite(weaponRare, UITool::GetWeaponRareIcon(weapon->weapon_rare, "Icon_Weapon_"));
  Scale(weaponRare, kRareScale);
  Show(newIcon, loot->isFirstGet);

  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, weapon->servant_id);
  const TypeCsvServantClient* client = servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
  SetIcon(svIcon, client ? client->head : "");
}

void WeaponAndServantIcon::Describe(engine::TypeInfo<WeaponAndServantIcon>& type) {
  FIELDS(weaponRare, weaponBg, weaponTypeIcon, weaponIcon, svIcon);
  OPTIONALS(svBg);
  FIELDS(newIcon);
}

void LotteryLoot::Init() {
  if (widget_) return;
  SetUp();
  widget_ = Owner()->GetOrAdd<engine::Widget>();
  weaponAndSv = FindOrAddChild(midBlock, "WeaponAndServant");
  fire = FindOrAddChild(botBlock, "Fire");
  resolve = FindOrAddChild(botBlock, "Resolve");
}

void LotteryLoot::UpdatePanel() {
  UILootItemSpriteEx::UpdatePanel();
  ChangeDark(1);
  Hide(fire);
  Hide(resolve);
  SetWeaponAndSvState(Shows(ResType::WeaponAndServant), mData);
}

void LotteryLoot::ChangeDark(float alpha) {
  Init();
  widget_->SetAlpha(alpha);
}

void LotteryLoot::SetWeaponAndSvState(bool isActive, UIDataPtr data) {
  Init();
  ShowContent(weaponAndSv, kPairTemplate, isActive);
  if (!isActive || !weaponAndSv) return;
  if (!weaponAndServantIcon) weaponAndServantIcon = weaponAndSv->GetInChildren<WeaponAndServantIcon>(true);
  if (weaponAndServantIcon) weaponAndServantIcon->SetData(std::move(data));
}

void LotteryLoot::TrySetFireState() {
  Init();
  ShowEffect(fire, kFireTemplate,
             Shows(ResType::Servant) || Shows(ResType::Weapon) || Shows(ResType::WeaponAndServant));
}

void LotteryLoot::TrySetResolveState() {
  const bool isPair = Shows(ResType::WeaponAndServant);
  ChangeDark(isPair ? kResolvedAlpha : 1);
  Hide(fire);
  ShowEffect(resolve, kResolveTemplate, isPair);
}

// The holder gets its content when it is first shown.
void LotteryLoot::ShowContent(Ref<SceneObject> holder, const char* path, bool shown) {
  Show(holder, shown);
  if (!shown || !holder || holder->ChildCount() > 0) return;
  if (Ref<SceneObject> source = AssetsManager::LoadResources(path, myAssetType)) engine::AddChild(holder, source);
}

// The mixing widget draws an effect's particles behind the cell.
void LotteryLoot::ShowEffect(Ref<SceneObject> holder, const char* path, bool shown) {
  ShowContent(holder, path, shown);
  if (!shown || !holder || holder->Get<UIMixWidget>()) return;
  Ref<UIMixWidget> mixer = holder->Add<UIMixWidget>();
  SetSize(mixer, 2, 2);
  mixer->SetDepth(kEffectDepth);
}

void LotteryLoot::SetDisplayState(bool onlyShowIcon) {
  Init();
  Show(numLabel, !onlyShowIcon);
  Show(superScriptSprite, !onlyShowIcon);
  Show(iconFrameSprite, !onlyShowIcon);
}

void LotteryLoot::SetBgOpacity() {
  Init();
  if (iconFrameSpriteClone_ || !iconFrameSprite) return;
  iconFrameSpriteClone_ = engine::Instantiate(iconFrameSprite, iconFrameSprite->Owner()->Parent());
}

void LotteryLoot::Describe(engine::TypeInfo<LotteryLoot>& type) { METHODS(ChangeDark, SetDisplayState); }

}  // namespace Tolvane::Mirel::View::Panel
