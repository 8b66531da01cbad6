#include "model/bag/UIRawResData.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvInteraction.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvKanban.h"
#include "config/TypeCsvMonthCard.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvSourceTips.h"
#include "config/TypeCsvTitle.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/ui/Atlas.h"
#include "model/GameState.h"
#include "model/bag/ObservableSingleRune.h"
#include "model/bag/Rarity.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using ResType = GlobalEnum::ResType;
using ItemType = GlobalEnum::ResItemType;
using Res = UIRawResData;

constexpr ResType kSimpleResTypes[] = {ResType::RoleExp,
                                       ResType::ServantExp,
                                       ResType::Stamina,
                                       ResType::Gold,
                                       ResType::Csc,
                                       ResType::VC_Red,
                                       ResType::VC_Yellow,
                                       ResType::VC_Blue,
                                       ResType::VC_Green,
                                       ResType::Guild,
                                       ResType::VipExp,
                                       ResType::VipPoint,
                                       ResType::ActivityStamina,
                                       ResType::DrawCurrency,
                                       ResType::StoryCurrency,
                                       ResType::ActivityStoryCurrency,
                                       ResType::GuildVitality,
                                       ResType::RealDiamond,
                                       ResType::Diamond};

constexpr int kMaxQuality = static_cast<int>(GlobalEnum::ResQuality::Orange);
constexpr int kMonthCardQuality = static_cast<int>(GlobalEnum::ResQuality::Blue);
constexpr const char* kWeaponQualitySprites[] = {"Weapon_Qulity_Empty", "Weapon_Qulity_R", "Weapon_Qulity_SR",
                                                 "Weapon_Qulity_SSR"};
constexpr const char* kWeaponTypeSprites[] = {"Weapon_Icon_Two_Handed", "Weapon_Icon_Dual",
                                              "Weapon_Icon_Single_Handed"};

// Counts from 1.
std::string NameAt(std::span<const char* const> names, int number) {
  return number >= 1 && number <= std::ssize(names) ? names[number - 1] : "";
}

Asset<engine::Atlas> LoadAtlas(const char* path) {
  return AssetsManager::LoadResources<engine::Atlas>(path, AssetsManager::AssetsType::Atlas);
}

// An id without a kind is looked for in the tables; equipment wins over an item of the same id.
ResType ProbeType(int64_t id) {
  if (GameTables().GetServantEquip(id)) return ResType::Equip;
  return GameTables().GetItem(id) ? ResType::Item : ResType::Undefine;
}

void SetLook(Res& res, int64_t nameId, const std::string& icon, const char* frame, std::string superScript) {
  res.rawName = GameTables().GetName(nameId);
  res.rawIconSpriteName = icon;
  res.rawIconFrameSpriteName = frame;
  res.rawSuperScriptSpriteName = std::move(superScript);
}

const TypeCsvServantClient* ClientOf(const TypeCsvServant* servant) {
  return servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
}

const TypeCsvItemClient* ClientOf(const TypeCsvItem* item) {
  return item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
}

const char* FrameOf(ItemType type) {
  switch (type) {
    case ItemType::EquipShard:
      return Res::IconFrameSpriteName_shard;
    case ItemType::Consumable:
      return Res::IconFrameSpriteName_whole;
    case ItemType::WeaponShard:
      return Res::IconFrameSpriteName_Sv;
    default:
      return Res::IconFrameSpriteNameItem;
  }
}

void ResolveServant(Res& res) {
  if (const auto* client = ClientOf(NeededRow(&ManagerCsv::GetServant, res.rawID)))
    SetLook(res, client->name, client->head, Res::IconFrameSpriteName_Sv, "");
}

void ResolveEquip(Res& res) {
  const auto* equip = NeededRow(&ManagerCsv::GetServantEquip, res.rawID);
  const auto* client = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
  if (!client) return;
  res.relatedID = client->ID;
  res.sortID = equip->equip_sequence;
  res.rawQuality = static_cast<GlobalEnum::ResQuality>(client->quality);
  const char* frame = res.isShard ? Res::IconFrameSpriteName_shard : Res::IconFrameSpriteName_whole;
  SetLook(res, client->name, client->icon, frame, res.GetQualitySpriteName());
}

void ResolveItem(Res& res) {
  const TypeCsvItem* item = GameTables().GetItem(res.rawID);
  if (!item) UtilLog::LogError("物品id为null{}", res.rawID);
  const TypeCsvItemClient* client = ClientOf(item);
  if (!client) return;
  res.relatedID = client->ID;
  res.sortID = item->item_sequence;
  res.rawItemType = static_cast<ItemType>(item->item_type);
  res.rawConsumableItemType = static_cast<GlobalEnum::ResConsumableItemType>(item->item_sub_type);
  res.rawQuality = static_cast<GlobalEnum::ResQuality>(client->item_quality);
  res.isShard = res.rawItemType == ItemType::EquipShard || res.rawItemType == ItemType::WeaponShard;
  SetLook(res, client->item_name, client->item_icon, FrameOf(res.rawItemType), res.GetQualitySpriteName());
}

void ResolveWeapon(Res& res) {
  const auto* weapon = NeededRow(&ManagerCsv::GetServantWeapon, res.rawID);
  if (!weapon) return;
  res.weaponRare = Rarity::GetWeaponRareIcon(weapon->weapon_rare, "Icon_Weapon_");
  SetLook(res, weapon->weapon_name, weapon->weapon_icon, Res::WeaponFrameSpriteName,
          Res::GetWeaponTypeSpriteName(weapon->weapon_type, res.rawType == ResType::WeaponAwake));
}

// Outfits, portraits and gestures differ only in their table and their badge.
template <class Row>
void ResolveCosmetic(Res& res, const Row* (ManagerCsv::*query)(int64_t), std::string Row::* icon, const char* badge) {
  if (const Row* row = NeededRow(query, res.rawID))
    SetLook(res, row->name, row->*icon, Res::IconFrameSpriteName_whole, badge);
}

void ResolveMonthCard(Res& res) {
  const auto* card = NeededRow(&ManagerCsv::GetMonthCard, res.rawID);
  const auto* client = ClientOf(card ? NeededRow(&ManagerCsv::GetItem, card->item_id) : nullptr);
  if (!client) return;
  SetLook(res, client->item_name, client->item_icon, Res::IconFrameSpriteName_whole,
          Res::QualitySpriteName(kMonthCardQuality, false));
}

void ResolveStandPaint(Res& res) {
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, res.rawID);
  const TypeCsvServantClient* client = ClientOf(servant);
  if (!client) return;
  res.rawIconSpriteName = client->head;
  res.rawIconFrameSpriteName = Res::WeaponFrameSpriteName;
  res.rawSuperScriptSpriteName = Res::superScriptServantStandPaint;

  const int64_t imageID = GMath::IdOfLevel(servant->image_info, static_cast<int>(res.rawValue), 100);
  if (const TypeCsvServantImage* image = GameTables().GetServantImage(imageID))
    res.rawName = GameTables().GetName(image->name);
  else
    UtilLog::LogError("英灵立绘id错误:  rawID:{}   imageID:{}", res.rawID, imageID);
}

void ResolveTitle(Res& res) {
  if (const auto* title = NeededRow(&ManagerCsv::GetTitle, res.rawID)) res.rawName = GameTables().GetName(title->name);
}

void ResolveKind(Res& res) {
  switch (res.rawType) {
    case ResType::Servant:
      return ResolveServant(res);
    case ResType::Equip:
      return ResolveEquip(res);
    case ResType::Item:
      return ResolveItem(res);
    case ResType::Weapon:
    case ResType::WeaponAwake:
      return ResolveWeapon(res);
    case ResType::Fashion:
      return ResolveCosmetic(res, &ManagerCsv::GetFashion, &TypeCsvFashion::icon, Res::superScriptFashion);
    case ResType::Avatar:
      return ResolveCosmetic(res, &ManagerCsv::GetHead, &TypeCsvHead::head, Res::superScriptHead);
    case ResType::AvatarFrame:
      return ResolveCosmetic(res, &ManagerCsv::GetHeadBox, &TypeCsvHeadBox::head_box, Res::superScriptHead);
    case ResType::CharacterGesture:
      return ResolveCosmetic(res, &ManagerCsv::GetInteraction, &TypeCsvInteraction::icon,
                             Res::superScriptCharacterGesture);
    case ResType::ServantDisplayGesture:
      return ResolveCosmetic(res, &ManagerCsv::GetKanban, &TypeCsvKanban::icon, Res::superScriptServantDisplayGesture);
    case ResType::MonthCard:
      return ResolveMonthCard(res);
    case ResType::ServantStandPaint:
      return ResolveStandPaint(res);
    case ResType::Title:
      return ResolveTitle(res);
    case ResType::WeaponAndServant:  // its cell brings its own frame
      return res.rawIconFrameSpriteName.clear();
    default:
      return;
  }
}

bool ReportUndefined(const Res& res) {
  if (res.rawType == ResType::Undefine) UtilLog::LogError("未知类型！");
  return res.rawType == ResType::Undefine;
}

}  // namespace

UIRawResData::UIRawResData(ResType resType) : UIRawResData(0, resType) {}
UIRawResData::UIRawResData(int64_t resID) : UIRawResData(resID, ResType::Undefine) {}
UIRawResData::UIRawResData(const Data::Entity::ObservableSingleRune& rune) : UIRawResData(rune.ID(), ResType::Rune) {}
UIRawResData::UIRawResData(int64_t resID, ResType resType, int64_t value, int num) { Init(resID, resType, value, num); }

void UIRawResData::Init(int64_t resID, ResType resType, int64_t value, int num) {
  OriginID = resID;
  OriginType = resType;
  OriginValue = value;
  OriginNum = num;

  if (IsSimpleResType(resType))
    resID = static_cast<int64_t>(resType);
  else if (resID > 0 && resType == ResType::Undefine)
    resType = ProbeType(resID);
  if (resID == 0) resID = value;  // the server sends the ids of portraits, gestures and titles as the value

  id = resID;
  rawID = resID;
  rawType = resType;
  rawValue = value;
  const bool isAmount = value != 0 && IsSimpleResType(resType);  // a number beside it says nothing
  rawNum = num != 0 && !isAmount ? num : GMath::Sum(0, value);

  if (rawType == ResType::Undefine) {
    UtilLog::LogWarning("初始化构造中，调用的构造方法或参数异常resID:{}   value:{}   type:Undefine   num:{}", resID,
                        value, num);
    return;
  }
  InitCoreAttrs();
  InitOtherAttrs();
}

void UIRawResData::InitCoreAttrs() {
  if (ReportUndefined(*this)) return;
  if (const TypeCsvSourceTips* kind = GameTables().GetSourceTips(static_cast<int64_t>(rawType))) {
    typeName = GameTables().GetName(kind->resource_name);
    rawName = typeName;
    rawIconSpriteName = kind->resource_icon_b;
  }
  rawIconFrameSpriteName = IconFrameSpriteNameItem;
  rawQuality = GlobalEnum::ResQuality::None;
  rawSuperScriptSpriteName.clear();
  relatedID = -1;
  ResolveKind(*this);
}

void UIRawResData::InitOtherAttrs() {
  if (ReportUndefined(*this)) return;
  if (rawType == ResType::Servant || IsWeapon())
    rawSelectedIconSpriteName = SelectedIconSpriteName_SvAndWp;
  else
    rawSelectedIconSpriteName = isShard ? SelectedIconSpriteName_shard : SelectedIconSpriteName_whole;
}

bool UIRawResData::IsSimpleResType(ResType resType) { return std::ranges::count(kSimpleResTypes, resType) > 0; }

std::string UIRawResData::GetQualitySpriteName() const {
  const int quality = static_cast<int>(rawQuality);
  if (rawType == ResType::Equip) return QualitySpriteName(quality, false);
  if (rawType == ResType::Item && rawItemType != ItemType::Curreny) return QualitySpriteName(quality, isShard);
  return "";
}

std::string UIRawResData::QualitySpriteName(int quality, bool shard) {
  if (quality < 1 || quality > kMaxQuality) return "";
  return fmt::format("Common_Qulity_{}_{:02}", shard ? "003" : "002", quality);
}

std::string UIRawResData::GetWeaponTypeSpriteName(int weaponType, bool isAwake) {
  const std::string name = NameAt(kWeaponTypeSprites, weaponType);
  return isAwake && !name.empty() ? name + "_S" : name;
}

std::string UIRawResData::GetWeaponIconFrameSpriteName(int rare) { return NameAt(kWeaponQualitySprites, rare); }

Asset<engine::Atlas> UIRawResData::rawSuperScriptAtlas() const {
  return LoadAtlas(IsWeapon() ? WeaponSuperScirptAtlasPath : QualityAndIconFrameAtlasPath);
}

Asset<engine::Atlas> UIRawResData::rawIconAtlas() const {
  const int outfit = rawType == ResType::ServantStandPaint ? static_cast<int>(rawValue) : 1;
  return AtlasPool::getInstance().getAtlast(rawIconSpriteName, outfit);
}

Asset<engine::Atlas> UIRawResData::rawIconFrameAtals() const { return LoadAtlas(QualityAndIconFrameAtlasPath); }
Asset<engine::Atlas> UIRawResData::rawSelectedIconAtlas() const { return LoadAtlas(PckSelectedIconAtlasPath); }

void UIRawResData::Describe(engine::TypeInfo<UIRawResData>& type) {
  using Self = UIRawResData;
  type.Constructor<int64_t>().Constructor<int64_t, ResType>().Constructor<int64_t, ResType, int64_t, int>();
  FIELDS(OriginID, OriginType, OriginValue, OriginNum, rawID, rawType, rawValue, rawNum, goodsID, relatedID, sortID,
         rawItemType, rawConsumableItemType, rawQuality, isShard, weaponRare, rawName, typeName,
         rawSuperScriptSpriteName, rawIconSpriteName, rawIconFrameSpriteName, rawSelectedIconSpriteName);
  type.Property("rawIconFrameSpriteCloseName", &Self::rawIconFrameSpriteCloseName, nullptr);
  type.Property("rawSuperScriptAtlas", &Self::rawSuperScriptAtlas, nullptr);
  type.Property("rawIconAtlas", &Self::rawIconAtlas, nullptr);
  type.Property("rawIconFrameAtals", &Self::rawIconFrameAtals, nullptr);
  type.Property("rawSelectedIconAtlas", &Self::rawSelectedIconAtlas, nullptr);
  METHODS(Init, GetQualitySpriteName);
  STATICS(GetWeaponTypeSpriteName, GetWeaponIconFrameSpriteName);
}

UILootItemData::UILootItemData(int64_t resID, ResType rType, int lootCount)
    : UILootItemData(resID, rType, false, lootCount) {}

UILootItemData::UILootItemData(int64_t resID, ResType rType, bool isFirstGet, int lootCount)
    : UIRawResData(resID, rType), count(lootCount), isFirstGet(isFirstGet) {
  rawNum = lootCount;
}

UILootItemData::UILootItemData(int64_t resID, ResType resType, int64_t value, int num)
    : UIRawResData(resID, resType, value, num),
      count(resType == ResType::Equip || resType == ResType::Item ? num : GMath::Sum(0, value)) {}

UILootItemData::UILootItemData(std::shared_ptr<Data::Entity::ObservableSingleRune> rune, RuneUseType runeType)
    : UIRawResData(rune ? rune->ID() : 0, ResType::Rune), runeInfo(std::move(rune)), runeType(runeType) {}

void UILootItemData::Describe(engine::TypeInfo<UILootItemData>& type) {
  type.Constructor<int64_t, int>().Constructor<int64_t, ResType, int>().Constructor<int64_t, ResType, int64_t, int>();
  FIELDS(count, isFirstGet, runeInfo, runeType);
}

}  // namespace Tolvane::Mirel::View::Panel
