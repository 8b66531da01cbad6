#include "features/growth/weapons/IntensifyLootItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantEquip.h"
#include "features/growth/weapons/IntensifyPanel.h"
#include "model/GameDataHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

IntensifyLootItemData::IntensifyLootItemData(int64_t id, int countAll)
    : UIDataBase(id), countAll(countAll), article(std::make_shared<ArticleData>(id)) {
  if (Data::Entity::GameDataHelper::GetPackageType(id) == 1) {
    if (const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, id))
      exp = item->weapon_value, sequence = item->item_sequence;
  } else if (const TypeCsvServantEquip* equip = NeededRow(&ManagerCsv::GetServantEquip, id)) {
    exp = equip->weapon_value;
    sequence = equip->equip_sequence;
  }
}

void IntensifyLootItem::Awake() {
  UIPanelSingle::Awake();
  button = Owner()->Get<ButtonEx>();
  IncreaseButton = Owner()->Get<OnLongPressButton>();
  decreaseButton = selectIcon->Get<OnLongPressButton>();
  IncreaseButton->OnClickEvent = {this, &IntensifyLootItem::IncreaseButtonClick};
  IncreaseButton->OnTickEvent = {this, &IntensifyLootItem::Increase};
  decreaseButton->OnClickEvent = {this, &IntensifyLootItem::DecreaseButtonClick};
  decreaseButton->OnTickEvent = {this, &IntensifyLootItem::Decrease};
}

void IntensifyLootItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  intensifyLootItemData = DataAs<IntensifyLootItemData>();
  if (!intensifyLootItemData) return;
  const IntensifyLootItemData& loot = *intensifyLootItemData;
  if (acticle->id != loot.id) {
    acticle->SetData(loot.article);
    acticle->SetNumLabel(false);
  }
  SetText(expLabel, "+" + Grouped(loot.exp));
  Show(selectIcon, loot.countSelect > 0);
  SetText(countLabel, loot.countSelect > 0
                          ? fmt::format("{}/{}", Tinted(Grouped(loot.countSelect), Kit::kGold), Grouped(loot.countAll))
                          : Grouped(loot.countAll));
  SetKey(button, loot.id);
}

void IntensifyLootItem::Increase(int count) {
  if (IntensifyPanel::current) IntensifyPanel::current->ItemIncrease(this, count);
}

void IntensifyLootItem::Decrease(int count) {
  if (IntensifyPanel::current) IntensifyPanel::current->ItemDecrease(this, count);
}

void IntensifyLootItem::Describe(engine::TypeInfo<IntensifyLootItem>& type) {
  FIELDS(selectIcon, countLabel, expLabel, acticle);
}

}  // namespace Tolvane::Mirel::View::Panel
