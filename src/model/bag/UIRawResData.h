// The display record of any resource, and its variant for loot lists.
#pragma once

#include <memory>
#include <string>

#include "core/GlobalEnum.h"
#include "model/UIDataBase.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleRune;
}

namespace Tolvane::Mirel::View::Panel {

// Takes a resource in the shape in which rewards, costs and goods arrive (id, kind, value, count) and resolves from the
// tables all that a cell draws. An empty sprite name means that there is no such sprite. A missing row is logged and
// leaves the defaults of the resource's kind.
class UIRawResData : public UIDataBase {
 public:
  using ResType = GlobalEnum::ResType;

  static constexpr const char* QualityAndIconFrameAtlasPath = "UI/FormalAtlas/NewItemFrame/NewItemFrame";
  static constexpr const char* PckSelectedIconAtlasPath = QualityAndIconFrameAtlasPath;
  static constexpr const char* WeaponSuperScirptAtlasPath = "UI/FormalAtlas/NewGeneralIcon/NewGeneralIcon";
  static constexpr const char* WeaponTypeAtlasNamePath = WeaponSuperScirptAtlasPath;
  static constexpr const char* CurrencyIconAtlasPath = "UI/FormalAtlas/NewResBar/NewResBar";

  static constexpr const char* IconFrameSpriteName_shard = "Common_Qulity_Shard";
  static constexpr const char* IconFrameSpriteName_whole = "Common_Qulity_Whole";
  static constexpr const char* IconFrameSpriteName_Sv = "Common_Qulity_Head";
  static constexpr const char* IconFrameSpriteNameItem = "Common_Qulity_Item";
  static constexpr const char* WeaponFrameSpriteName = "Weapon_Qulity_Possess";

  static constexpr const char* SelectedIconSpriteName_SvAndWp = "Common_Qulity_Head_Pitch";
  static constexpr const char* SelectedIconSpriteName_shard = "Common_Qulity_Shard_Pitch";
  static constexpr const char* SelectedIconSpriteName_whole = "Common_Qulity_Whole_Pitch";

  static constexpr const char* superScriptFashion = "Icon_DeviRode_Clothes";
  static constexpr const char* superScriptCharacterGesture = "Icon_DeviRode_Action";
  static constexpr const char* superScriptServantStandPaint = "Icon_Vireen_Clothes";
  static constexpr const char* superScriptServantDisplayGesture = "Icon_Vireen_Action";
  static constexpr const char* superScriptHead = "Icon_Oneself_Head";

  UIRawResData() = default;                // for subclasses, which call Init themselves
  explicit UIRawResData(ResType resType);  // a currency or counter
  explicit UIRawResData(int64_t resID);    // an item or a piece of equipment
  explicit UIRawResData(const Data::Entity::ObservableSingleRune& rune);
  UIRawResData(int64_t resID, ResType resType, int64_t value = 0, int num = 0);

  void Init(int64_t resID, ResType resType, int64_t value = 0, int num = 0);
  void InitCoreAttrs();
  virtual void InitOtherAttrs();  // chooses the selection mark

  static bool IsSimpleResType(ResType resType);  // its id is the number of its kind
  bool IsWeapon() const { return rawType == ResType::Weapon || rawType == ResType::WeaponAwake; }

  // These return an empty name for a number outside its range.
  std::string GetQualitySpriteName() const;
  static std::string QualitySpriteName(int quality, bool shard);
  static std::string GetWeaponTypeSpriteName(int weaponType, bool isAwake);
  static std::string GetWeaponIconFrameSpriteName(int rare);

  std::string rawIconFrameSpriteCloseName() const { return rawIconFrameSpriteName + "_Close"; }

  // Loaded on demand.
  Asset<engine::Atlas> rawSuperScriptAtlas() const;
  Asset<engine::Atlas> rawIconAtlas() const;
  Asset<engine::Atlas> rawIconFrameAtals() const;
  virtual Asset<engine::Atlas> rawSelectedIconAtlas() const;

  // The arguments of Init, as they were passed
  int64_t OriginID = 0;
  ResType OriginType = ResType::Undefine;
  int64_t OriginValue = 0;
  int OriginNum = 0;

  int64_t rawID = 0;
  ResType rawType = ResType::Undefine;
  int64_t rawValue = 0;  // an amount, or a variant such as the number of a servant's picture
  int rawNum = 0;        // the count to show
  int64_t goodsID = 0;
  std::string weaponRare;  // the sprite of a weapon's rarity
  GlobalEnum::ResItemType rawItemType = GlobalEnum::ResItemType::None;
  GlobalEnum::ResQuality rawQuality = GlobalEnum::ResQuality::None;
  GlobalEnum::ResConsumableItemType rawConsumableItemType = GlobalEnum::ResConsumableItemType::None;
  std::string rawName;
  std::string typeName;  // the display name of its kind
  int sortID = 0;
  std::string rawSuperScriptSpriteName;  // the badge in the corner
  std::string rawIconSpriteName;
  std::string rawIconFrameSpriteName;
  std::string rawSelectedIconSpriteName;
  bool isShard = false;
  int64_t relatedID = 0;  // the client row of an item or piece of equipment; -1 for other kinds

  bool operator==(const UIRawResData&) const = default;
  static void Describe(engine::TypeInfo<UIRawResData>& type);
};

enum class RuneUseType { Defult, PackageItem, PackageItemMulti };

// One entry of a loot list.
class UILootItemData : public UIRawResData {
 public:
  UILootItemData() = default;
  UILootItemData(int64_t resID, int lootCount) : UILootItemData(resID, ResType::Undefine, lootCount) {}
  UILootItemData(ResType rType, int lootCount) : UILootItemData(0, rType, lootCount) {}
  UILootItemData(int64_t resID, ResType rType, int lootCount);
  UILootItemData(int64_t resID, ResType rType, bool isFirstGet, int lootCount);
  UILootItemData(int64_t resID, ResType resType, int64_t value, int num);  // as the server sends it
  UILootItemData(std::shared_ptr<Data::Entity::ObservableSingleRune> rune, RuneUseType runeType);

  int count = 0;
  bool isFirstGet = false;
  std::shared_ptr<Data::Entity::ObservableSingleRune> runeInfo;  // if it shows one of the player's runes
  RuneUseType runeType = RuneUseType::Defult;

  bool operator==(const UILootItemData&) const = default;
  static void Describe(engine::TypeInfo<UILootItemData>& type);
};

// A material that something needs.
struct NeedLootInfo {
  int64_t id = 0;
  int needNum = 0;
  int num = 0;  // owned
};

}  // namespace Tolvane::Mirel::View::Panel
