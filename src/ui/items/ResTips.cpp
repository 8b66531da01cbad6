#include "ui/items/ResTips.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvInteraction.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvKanban.h"
#include "config/TypeCsvMonthCard.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSourceTips.h"
#include "config/TypeCsvTitle.h"
#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Table.h"
#include "model/GameState.h"
#include "rules/Possessions.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/UIResSpriteEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

constexpr Vec2 kOffset{-75, 80};
constexpr Vec2 kActivityIconPosition{-171, -36};
constexpr float kIconScale = 0.6f;
constexpr const char* kActivityIconSpacing = "     ";  // leaves room for the activity's mark

constexpr struct OwnTemplate {
  ResType type;
  const char* path;
} kOwnTemplates[] = {
    {ResType::VipExp, TipsPanel::VIP_EXP},
    {ResType::ServantFavor, TipsPanel::SERVANT_FAVOR},
    {ResType::RoleExp, TipsPanel::ROLE_EXP},
    {ResType::Fashion, TipsPanel::Fashion},
    {ResType::Weapon, TipsPanel::WEAPON},
    {ResType::WeaponAwake, TipsPanel::WEAPON},
    {ResType::Servant, TipsPanel::SERVANT},
    {ResType::Equip, TipsPanel::EQUIP},
    {ResType::WeaponAndServant, TipsPanel::WEAPON_AND_SERVANT},
    {ResType::MonthCard, TipsPanel::MONTH_CARD},
};

template <class T>
Ref<T> PartAt(const SceneObject& root, std::string_view path) {
  Ref<SceneObject> part = root.FindChild(path);
  return part ? part->Get<T>() : nullptr;
}

const std::string& NameOf(int64_t id) { return GameTables().GetName(id); }

}  // namespace

std::string ResTipsData::GetPrefabPath() const {
  const OwnTemplate* own = std::ranges::find(kOwnTemplates, uiRawResData->rawType, &OwnTemplate::type);
  return own == std::end(kOwnTemplates) ? TipsPanel::RES : own->path;
}

void ResTips::Awake() {
  TipsBase::Awake();
  offset = kOffset;
  const SceneObject& root = *Owner();
  typeLabel = PartAt<engine::Label>(root, "Container/Label_Type");
  nameLabel = PartAt<engine::Label>(root, "Container/Label_Name");
  countLabel = PartAt<engine::Label>(root, "Container/Label_Count");
  lootContainer = root.FindChild("Container/Icon");
  priceContainer = root.FindChild("Container/Price");
  priceLabel = PartAt<engine::Label>(root, "Container/Price/Label_Price");
  detailTable = PartAt<engine::Table>(root, "Container/DetailTable");
  descMiddle = root.FindChild("Container/DetailTable/DescMiddle");
  descMiddleLabel = PartAt<engine::Label>(root, "Container/DetailTable/DescMiddle/Label_DescMiddle");
  descBottom = root.FindChild("Container/DetailTable/DescBottom");
  descBottomLabel = PartAt<engine::Label>(root, "Container/DetailTable/DescBottom/Label_DescBottom");

  if (!descMiddle) return;
  Ref<SceneObject> mark = engine::AddChild(descMiddle);
  mark->SetName("ActivityIcon");
  Place(mark, kActivityIconPosition);
  activityIcon = mark->Add<engine::Sprite>();
}

void ResTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  resTipsData = std::dynamic_pointer_cast<ResTipsData>(data);
  TipsBase::OpenPanel(std::move(data), target);
  if (!resTipsData) return;
  SetData();
  DrawHead();
  DrawPrice();
  DrawDescMiddle();
  DrawDescBottom();
  if (detailTable) detailTable->Reposition();
}

void ResTips::SetData() {
  const UIRawResData& resource = *resTipsData->uiRawResData;
  const TypeCsvSourceTips* kind = GameTables().GetSourceTips(static_cast<int64_t>(resource.rawType));
  typeStr = kind ? NameOf(kind->kind) : "";
  nameStr = resource.rawName;
  descMiddleStr = kind ? NameOf(kind->resource_desc) : "";
  descBottomStr.clear();
  activityIconStr.clear();
  price = 0;
  SetDescriptions(resource);

  const std::optional<bool> owned = Possessions::Owns(resource.rawType, resource.id, resource.rawValue);
  countStyle = owned ? CountStyle::Own : CountStyle::General;
  num = owned ? *owned : Possessions::AmountOf(resource.rawType, resource.id);
}

void ResTips::SetDescriptions(const UIRawResData& resource) {
  ManagerCsv& tables = GameTables();
  switch (resource.rawType) {
    case ResType::Equip:
      descMiddleStr.clear();
      if (const auto* client = tables.GetServantEquipClient(resource.relatedID))
        descBottomStr = NameOf(client->description);
      return;
    case ResType::Item:
      typeStr = UITool::GetItemTypeName(resource.id);
      return SetItemDescriptions(resource.id);
    case ResType::Weapon:
    case ResType::WeaponAwake:
    case ResType::WeaponAndServant:
      descMiddleStr.clear();
      if (const auto* weapon = tables.GetServantWeapon(resource.id)) nameStr = NameOf(weapon->weapon_name);
      return;
    case ResType::Fashion:
      if (const auto* fashion = tables.GetFashion(resource.id)) descMiddleStr = NameOf(fashion->description);
      return;
    case ResType::MonthCard:
      if (const auto* goods = tables.GetGoods(resource.goodsID)) descBottomStr = NameOf(goods->good_desc);
      if (const auto* card = tables.GetMonthCard(resource.id)) SetItemDescriptions(card->item_id);
      return;
    case ResType::CharacterGesture:
      if (const auto* gesture = tables.GetInteraction(resource.id)) descBottomStr = NameOf(gesture->description);
      return SetActivityOf(tables.GetInteraction(resource.id));
    case ResType::Avatar:
      return SetActivityOf(tables.GetHead(resource.id));
    case ResType::AvatarFrame:
      return SetActivityOf(tables.GetHeadBox(resource.id));
    case ResType::ServantDisplayGesture:
      return SetActivityOf(tables.GetKanban(resource.id));
    case ResType::ServantStandPaint:
      return SetActivityOf(UITool::GetServantImageTableData(resource.id, static_cast<int>(resource.rawValue)));
    case ResType::Title:
      return SetActivityOf(tables.GetTitle(resource.id));
    default:
      return;
  }
}

void ResTips::SetItemDescriptions(int64_t itemId) {
  const TypeCsvItem* item = GameTables().GetItem(itemId);
  const TypeCsvItemClient* client = item ? GameTables().GetItemClient(item->item_client_id) : nullptr;
  if (!client) return;
  descMiddleStr = NameOf(client->item_func_desc);
  if (client->item_desc != client->item_func_desc) descBottomStr = NameOf(client->item_desc);
}

// A cosmetic is described by the activity that it comes from.
template <class Row>
void ResTips::SetActivityOf(const Row* row) {
  if (!row) return;
  activityIconStr = UITool::GetActivityIcon(row->activity_game);
  descMiddleStr = kActivityIconSpacing + UITool::GetActivityDesc(row->activity_game);
}

void ResTips::DrawHead() {
  // Only a few subclasses of the record have a cell that works outside their own screen.
  ShowCell(std::make_shared<UIRawResData>(*resTipsData->uiRawResData));
  SetText(typeLabel, typeStr);
  SetText(nameLabel, nameStr);
  if (countStyle == CountStyle::Own)
    SetText(countLabel, GameTables().GetNameStatic(num > 0 ? "OwnState2" : "OwnState"));
  else
    SetText(countLabel, GameTables().GetNameStatic("OwnState3") + Grouped(num));
}

void ResTips::ShowCell(std::shared_ptr<UIRawResData> shown) {
  if (!lootContainer) return;
  UITool::DestroyChildren(lootContainer);
  const auto cell =
      UIPanelBase::Create(std::move(shown), kIconScale, lootContainer, AssetsManager::AssetsType::UIPrefab)
          .As<UIResSpriteEx>();
  if (cell) Hide(cell->numLabel);
  for (const auto& collider : lootContainer->GetAllInChildren<engine::Collider>(true)) collider->SetEnabled(false);
}

void ResTips::DrawPrice() {
  const bool isItem = resTipsData->uiRawResData->rawType == ResType::Item;
  if (const TypeCsvItem* item = isItem ? GameTables().GetItem(resTipsData->id) : nullptr) price = item->sell_price;
  SetText(priceLabel, Grouped(price));
  Show(priceContainer, price > 0);
}

void ResTips::DrawDescMiddle() {
  SetText(descMiddleLabel, descMiddleStr);
  Show(descMiddle, !engine::Text::Trim(descMiddleStr).empty());
  FitIcon(activityIcon, activityIconStr);
  Show(activityIcon, !activityIconStr.empty());
}

void ResTips::DrawDescBottom() {
  SetText(descBottomLabel, descBottomStr);
  Show(descBottom, !descBottomStr.empty());
}

}  // namespace Tolvane::Mirel::View::Panel
