// What the client works out from its tables: the other way round, or across several of them.
#pragma once

#include <array>
#include <map>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/core/Services.h"

namespace Tolvane {
struct DrawResultData;
class LotteryLootData;
struct TypeCsvKrGoods;
struct TypeCsvServantImage;
struct TypeCsvServantWeapon;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleItem;
struct MercenaryServant;

// Its tables are built at first use. Null, 0, -1 and lower numbers, and empty lists: there is none. A property's sum
// stands at its PropertyType.
class GameDataHelper {
 public:
  using Ids = std::vector<int64_t>;
  using Cell = std::variant<std::monostate, int32_t, int64_t, std::string>;
  using Cells = std::vector<Cell>;
  template <class Row>
  using RowList = std::vector<const Row*>;

  static GameDataHelper& GetInstance();

  // Servants
  const RowList<TypeCsvServantWeapon>& GetServantWeaponByServantID(int64_t id) const;  // those that can be seen
  const TypeCsvServantImage* GetServantImageByIdAndSerial(int64_t id, int serial) const;
  int64_t GetServantByPieceItemID(int64_t id) const;
  static int GetMaxStar(int64_t id);
  static int GetMaxRank(int64_t id);
  static int64_t GetLevelLimit(const std::string& servantID, int level);  // experience that ends the level
  static int64_t GetSkillId(int64_t servantId, int skillIndex);  // 1 and 2; 31 and 32 of the weapon with that id
  // What belongs into a slot, from 1: 0: it can be put on, 1000: something is there, 2000: the bag has none.
  static int64_t CanEquipOn(int64_t servantID, int equipIndex);

  // What they gain
  const std::array<double, 13>& GetAttributeValues() const { return attributeValue_; }  // weights of the combat score
  static std::array<int64_t, 5> GetSVImageProperties(int64_t svID);                     // 10000: as it is
  static std::array<int64_t, 5> GetMercenaryServantImageProperties(const MercenaryServant& info);
  static std::array<int, 13> GetFavorabilityProperties(int64_t ID, int startLevel, int endLevel);
  static std::array<std::string, 13> GetFavorabilityPropertiesAdvanced(int64_t ID, int startLevel, int endLevel);
  static std::array<int, 13> GetServantSpellAddAttribute(int64_t ServantID, int Rank, int ActiveLevel,
                                                         int Passive1Level);
  static std::array<int, 103> GetEquipmentProperties(const Ids& ID);

  // Equipment and items
  const Ids& GetComposeServantWeaponNeedItem() const { return composeItems_; }
  const Ids& GetPromoteServantWeaponNeedItem() const { return promoteItems_; }
  std::vector<std::shared_ptr<ObservableSingleItem>> GetAllSpStaminaItems() const;  // in the bag
  const TypeCsvKrGoods* GetKrGood(int64_t id) const;
  static int GetPackageType(int64_t id);  // 0: equipment, 1: an item
  static Cells GetEquipDetailByID(const std::string& ID, int type);
  static Cells GetEquipCompoundElements(int64_t ID);
  static Cells GetServantEquipComposeEquipNum(const std::string& ID);
  static Cells GetServantEquipItemComposeNum(const std::string& ID);
  static Cells GetAchieveRewardEquip(int64_t id);
  static Cells GetAchieveRewardItem(int64_t id);
  static bool IsValid(Cells* objs, int max);  // all there; those that are not become 0

  // Levels and chapters
  const std::unordered_map<int64_t, int64_t>& InstanceSetToFrontInstance() const { return frontInstance_; }
  int GetInstanceIndexByInstanceID(int64_t id) const;  // the place in its chapter
  int findInstanceInInstanceStruct(int64_t source, int64_t target, int currentIndex, int instance_type) const;
  int GetInstanceNumberInInstanceSet(int64_t id) const;
  int GetInstanceSetIndexByInstanceID(int64_t id) const;  // its chapter's place among the main ones
  static const Ids& GetMainChapters();
  static bool HaveNextChapterProgress(int64_t chapterID);
  static std::vector<std::string> GetAccessableLevels(int64_t ID);
  static std::vector<std::string> GetAccessableMainTypeLevels(int64_t ID);
  static bool IsInstanceRepeatable(int64_t ID);
  static std::vector<LotteryLootData> GetInstanceLoots(int64_t instanceId);  // what it may bring

  // Achievements and quests
  static Cells GetFinishAchieveDetailByID(int64_t ID);
  static std::vector<DrawResultData> getAchievementOrQuestRewardList(int64_t currentID);

  // The expedition: levels, and a chest after every few
  int GetCoreInstanceNum() const { return coreInstanceNum_; }
  int GetCoreInstanceCumulation() const { return coreInstanceCumulation_; }
  int GetCoreInstanceInterval() const;
  int GetCoreInstanceAndChestTotal() const;
  static int64_t GetCoreLootId(int playerLevel, int coreLevelIndex);

  // The activity play
  int GetActivityAttrLevelMax() const { return apAttrLevelMax_; }
  const std::map<int, Ids>& GetAllAp5RoundTypeToBuffs() const { return ap5RoundTypeToBuffs_; }
  static const Ids &GetAP5ConfirmBuffByRoundType(int roundType), &GetAP5SpecialConfirmBuffe();

 private:
  friend engine::Services;
  GameDataHelper();

  std::array<double, 13> attributeValue_{};
  std::unordered_map<int64_t, RowList<TypeCsvServantWeapon>> servantIdToWeapon_;
  std::unordered_map<int64_t, RowList<TypeCsvServantImage>> svIDToImageList_;
  std::unordered_map<int64_t, int64_t> servantItemToServant_;
  std::unordered_map<int64_t, int64_t> frontInstance_;  // of each main chapter: the level that opens it
  std::unordered_map<int64_t, const TypeCsvKrGoods*> goodToKrInfo_;
  Ids composeItems_, promoteItems_, spStaminaItems_;
  std::map<int, Ids> ap5RoundTypeToBuffs_;
  int coreInstanceNum_ = 0, coreInstanceCumulation_ = 0, apAttrLevelMax_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
