/*
 * Fills small cells from their records and keeps their counts. The UpdatePanel methods run the
 * base update first, then read the record as their own type and write nothing of their own without
 * it, except that BuffIcon hides its container. Article does more: it builds a record of its own,
 * finds out from the config tables what the id stands for, and draws the result. CommonArticles
 * instead keeps the record it was given, and CommonEquipment adds its texts on top. BagItem is no
 * panel and is redrawn only on request.
 */
#include "ui/items/Article.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvMob.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/bag/UIRawResData.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIImageChooser.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void Article::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto record = DataAs<ArticleData>();
  if (!record) return;
  // Only the id and count are carried over, so names and sprites set in the caller's record have
  // no effect, and filling in the copy does not alter that record.
  aData = std::make_shared<ArticleData>(id, record->count);
  Resolve();
  // Diamonds, monsters and servants leave the quality empty, so the name of an earlier item's
  // frame does not linger here.
  SetSpriteName(quality, aData->quality);
  // Other icons are looked up in the pool by their own sprite name; the diamond's atlas has a
  // different name from its sprite and must be given separately.
  FitSprite(icon, AtlasPool::getInstance().getAtlast(id == DiamondResID ? diamondIconAtlasName : aData->icon),
            aData->icon);
  SetCount(aData->count);
}

// Clears the rows of the former id first, since a cell can be updated with another one. The first
// match wins: an id in the monster table is not looked up as a servant, and one that no table
// knows ends in ResolveItem, which logs it.
void Article::Resolve() {
  itemData = nullptr;
  itemClientData = nullptr;
  equipData = nullptr;
  equipClientData = nullptr;
  FitScale();
  if (id == DiamondResID) {
    ResolveDiamonds();
  } else if (const TypeCsvMob* monster = GameTables().GetMob(id)) {
    aData->icon = monster->icon;
  } else if (const TypeCsvServant* servant = GameTables().GetServant(id)) {
    if (const auto* client = NeededRow(&ManagerCsv::GetServantClient, servant->client_id))
      aData->icon = client->item_icon;
  } else if (GameTables().GetServantEquip(id)) {
    ResolveEquip();
  } else {
    ResolveItem();
  }
}

void Article::ResolveDiamonds() {
  aData->name = "钻晶";
  aData->bg = generalBg;
  aData->icon = diamondIconAtlasSpriteName;
}

// Diamonds are drawn smaller, until the cell shows something else.
void Article::FitScale() {
  constexpr float kDiamondScale = 0.75f;
  const bool showsDiamonds = id == DiamondResID;
  // plainScale_ has a value exactly while the cell is shrunk, so equal flags mean there is nothing
  // to change. Without this check a second update with diamonds would save 0.75 as the plain
  // scale.
  if (showsDiamonds == plainScale_.has_value()) return;
  if (showsDiamonds) plainScale_ = Owner()->LocalScale();
  // A cell that no longer shows diamonds gets here only with a saved scale, so the dereference has
  // a value; the exchange also empties plainScale_ for the next time.
  Owner()->SetLocalScale(showsDiamonds ? Vec3(kDiamondScale) : *std::exchange(plainScale_, {}));
}

void Article::ResolveEquip() {
  type = GlobalEnum::PackageTypes::Equip;
  // Resolve has just found this same row, so equipData is used below without a null check.
  equipData = GameTables().GetServantEquip(id);
  equipClientData = NeededRow(&ManagerCsv::GetServantEquipClient, equipData->client_id);
  if (equipClientData) SetLook(equipClientData->name, equipClientData->icon, equipClientData->quality, false);
}

void Article::ResolveItem() {
  type = GlobalEnum::PackageTypes::Item;
  itemData = GameTables().GetItem(id);
  if (!itemData) UtilLog::LogError("itemData is null : {}", id);
  // After a missing item the client row stays null too, and the cell keeps an empty name and icon.
  itemClientData = itemData ? NeededRow(&ManagerCsv::GetItemClient, itemData->item_client_id) : nullptr;
  if (!itemClientData) return;
  // Shards of equipment get the shard background and a shard variant of the quality sprite.
  const bool isShard = itemData->item_type == static_cast<int>(GlobalEnum::ResItemType::EquipShard);
  SetLook(itemClientData->item_name, itemClientData->item_icon, itemClientData->item_quality, isShard);
}

void Article::SetLook(int64_t nameId, const std::string& iconName, int qualityNumber, bool isShard) {
  aData->name = GameTables().GetName(nameId);
  aData->icon = iconName;
  aData->bg = isShard ? debrisBg : generalBg;
  aData->quality = UIRawResData::QualitySpriteName(qualityNumber, isShard);
}

void Article::SetCount(int value) {
  // Before the first record arrives there is no aData: the label changes, but Count() stays 0.
  if (aData) aData->count = value;
  SetText(count, CountText(value));
}

void Article::Use() {
  if (Count() > 0) SetCount(Count() - 1);
}

void Article::SetNumLabel(bool show) { Show(count, show); }

void Article::Describe(engine::TypeInfo<Article>& type) {
  FIELDS(quality, icon);
  OPTIONALS(bg, other, count);
}

void ArticlesBase::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto record = DataAs<ArticlesBaseData>();
  if (!record) return;
  SetSpriteName(bg, record->bg);
  SetIcon(icon, record->icon);
  SetText(count, CountText(record->count));
  // Set on each update, not only for zero, so that a reused cell gets its label back.
  Show(count, record->count != 0);
}

void ArticlesBase::Describe(engine::TypeInfo<ArticlesBase>& type) {
  FIELDS(bg, icon);
  OPTIONALS(count);
}

void AttributeItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto record = DataAs<AttributeItemData>();
  if (!record) return;
  SetSpriteName(icon, record->icon);
  SetText(valueLabel, engine::Text::Of(record->value));
  SetText(nameLabel, record->name);
}

void AttributeItem::Describe(engine::TypeInfo<AttributeItem>& type) { FIELDS(nameLabel, valueLabel, icon); }

void AwakenLootItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto record = DataAs<AwakenLootItemData>();
  if (!record) return;
  // The nested cell draws the item; this one only writes the held and needed counts.
  if (article) article->SetData(record->articleData);
  // With 3 held of 5 needed the 3 is tinted; with 5 of 5 it stays plain.
  const std::string held = record->count < record->needCount ? Tinted(std::to_string(record->count), Kit::kRose)
                                                             : std::to_string(record->count);
  SetText(countLabel, fmt::format("{}/{}", held, record->needCount));
}

void AwakenLootItem::Describe(engine::TypeInfo<AwakenLootItem>& type) { FIELDS(countLabel, article); }

void BuffIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto record = DataAs<BuffIconData>();
  // An id of 0, a count of 0 and a missing table row all end with the container hidden and the
  // label and icon untouched.
  const bool hasBuff = record && id != 0 && record->count != 0;
  const TypeCsvActivityGamesBuff* buff = hasBuff ? NeededRow(&ManagerCsv::GetActivityGamesBuff, id) : nullptr;
  Show(container, buff != nullptr);
  if (!buff) return;
  SetText(countLabel, CountText(record->count));
  SetIcon(icon, buff->buff_icon);
}

void BuffIcon::Describe(engine::TypeInfo<BuffIcon>& type) { FIELDS(countLabel, icon, container); }

void CommonArticles::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  data = DataAs<CommonArticlesData>();
  if (data) UpdateImage(*data);
}

// When given a record other than data, this also copies its two counts into data; without data
// only the images change.
void CommonArticles::UpdateImage(const CommonArticlesData& shown) {
  SetIcon(shown.icon);
  SetQualityImage(shown.quality);
  SetCount(shown.count);
  SetMaxCount(shown.maxCount);
}

void CommonArticles::SetIcon(const std::string& name) {
  // An empty name keeps the picture shown so far.
  if (iconImage && !name.empty()) iconImage->SetImage(name);
}

void CommonArticles::SetQualityImage(int quality) {
  // Qualities count from 1 and images from 0, so quality 3 takes image 2.
  if (qualityImage) qualityImage->SetImage(quality - 1);
}

void CommonArticles::SetCount(int count) {
  if (data) data->count = count;
}

void CommonArticles::SetMaxCount(int max) {
  if (data) data->maxCount = max;
}

void CommonArticles::ChangeCount(int n) {
  // With 990 held and a maximum of 999, adding 20 gives 999. The result goes through the virtual
  // SetCount, so an override receives the capped count.
  if (data) SetCount(std::min(GMath::Sum(data->count, n), data->maxCount));
}

void CommonArticles::Describe(engine::TypeInfo<CommonArticles>& type) {
  FIELDS(isOpenDetail);
  OPTIONALS(iconImage, qualityImage, detailPanel, containerGrid);
}

void CommonEquipment::UpdatePanel() {
  // The base fills the images and data; if the record is not a CommonEquipmentData, the work ends
  // there and the texts stay as they were.
  CommonArticles::UpdatePanel();
  eData = DataAs<CommonEquipmentData>();
  if (!eData) return;
  SetText(nameLabel, eData->name);
  SetText(goldLabel, Grouped(eData->needGold));
  SetText(countLabel, Grouped(eData->count));
  SetText(needCountLabel, Grouped(eData->needCount));
  SetText(descriptionLabel, eData->description);
  // Without an effect the label keeps its earlier text.
  if (!eData->effect.empty()) SetText(effectLabel, eData->effect);
}

void CommonEquipment::Describe(engine::TypeInfo<CommonEquipment>& type) {
  OPTIONALS(nameLabel, goldLabel, countLabel, needCountLabel, descriptionLabel, effectLabel, needLevelLabel);
}

void ArticlesDetailPanelBase::OpenPanel(const std::string& textureName) {
  SetSpriteName(uiSprite, textureName);
  // The typed empty pointer selects the base class overload that the using declaration in the
  // header keeps visible.
  OpenPanel(UIDataPtr());
}

void ArticlesDetailPanelBase::Describe(engine::TypeInfo<ArticlesDetailPanelBase>& type) { FIELDS(uiSprite); }

void CommonRank::SetValue(int rank) {
  SetText(rankLabel, std::to_string(rank));
  // Ranks of 1 and below share image 0, while the label shows the number as given.
  if (rankImage) rankImage->SetImage(std::max(rank, 1) - 1);
}

void CommonRank::Describe(engine::TypeInfo<CommonRank>& type) { FIELDS(rankLabel, rankImage); }

void CommonMoney::Describe(engine::TypeInfo<CommonMoney>& type) { FIELDS(id); }

void BagItem::reset() {
  // Clears only what was set aside; the stack and the item id remain.
  itemData.reset();
  UpdateItemView();
}

// Needed after ConsumedOneByFav or ReturnedOneByFav, which change the counts without redrawing the
// row.
void BagItem::UpdateItemView() const {
  UpdateItemLabel();
  UpdateMinusBtn();
}

void BagItem::UpdateItemLabel() const { SetText(ChildAt<engine::Label>(itemObjTrans, 1), itemData.getItemLabel()); }
void BagItem::UpdateMinusBtn() const { Show(GetMinusBtn(), itemData.consumedNum > 0); }
void BagItem::EnableMinusBtn() const { Show(GetMinusBtn()); }
void BagItem::DisableMinusBtn() const { Hide(GetMinusBtn()); }
Ref<SceneObject> BagItem::GetMinusBtn() const { return ChildAt(itemObjTrans, 0); }
Ref<SceneObject> BagItem::GetAddBtn() const { return ChildAt(itemObjTrans, 3); }

}  // namespace Tolvane::Mirel::View::Panel
