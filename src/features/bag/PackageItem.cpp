#include "features/bag/PackageItem.h"

#include "config/ManagerCsv.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "core/UtilLog.h"
#include "features/bag/BagCells.h"
#include "model/GameState.h"

namespace Tolvane {

PackageItemDetail::PackageItemDetail(int64_t id) {
  if (const TypeCsvItem* item = GameTables().GetItem(id))
    ReadItem(*item);
  else if (const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id))
    ReadEquip(*equip);
}

void PackageItemDetail::ReadItem(const TypeCsvItem& item) {
  const TypeCsvItemClient* client = GameTables().GetItemClient(item.item_client_id);
  if (!client) return UtilLog::LogError("itemClient == null {}|{}", item.ID, item.item_client_id);
  SetBackGround(client->item_quality);
  SetIcon(client->item_icon);
  SetCost(item.sell_price);
  SetWeaponValue(item.weapon_value);
  SetItemType(item.item_type);
  SetItemValue(client->item_value);
  SetItemName(GameTables().GetName(client->item_name));
  SetItemSequence(item.item_sequence);
}

void PackageItemDetail::ReadEquip(const TypeCsvServantEquip& equip) {
  SetIsEquip(true);
  const TypeCsvServantEquipClient* client = NeededRow(&ManagerCsv::GetServantEquipClient, equip.client_id);
  if (!client) return;
  SetBackGround(client->quality);
  SetIcon(client->icon);
  SetWeaponValue(equip.weapon_value);
  SetItemName(GameTables().GetName(client->name));
  SetItemSequence(equip.equip_sequence);
  SetCost(equip.sell_price);
}

void PackageItemView::Bind(PackageItemViewModel& item) {
  Watch<int64_t>(item.Num, {this, &PackageItemView::NumChanged});
}

void PackageItemView::NumChanged(int64_t value) {
  if (!spriteEx) return UtilLog::LogError("spEx null");
  spriteEx->SetNumLabelTxt(value);
}

void PackageItemView::Describe(engine::TypeInfo<PackageItemView>& type) {
  OPTIONALS(number, bg, itemSprite, typeSprite, serialNum, spriteEx);
}

}  // namespace Tolvane
