// How far the player has got, together with what the tables say of those levels.
#pragma once

#include "model/progress/Progress.h"

namespace Tolvane::Mirel::Data::Entity {

// One chapter. All is copied; names and descriptions are ids of texts.
struct SingleProgressDetail : SingleProgress {
  struct InstanceSet {  // the chapter
    int64_t InstanceSetChineseName = 0, InstanceSetEnglishName = 0;
    int InstaceSetType = 0, InstanceSetEnterLimit = 0;
    int64_t FirstInstance = 0;
    std::string InstanceSetPrefab;
  };
  struct Instance {  // a level
    int64_t ID = 0, InstanceName = 0, InstanceDesc = 0;
    std::string InstanceIcon;
    int InstanceType = 0, InstanceEnterLimit = 0;
    int InstanceStaminaVictory = 0, InstanceStaminaEnter = 0;
    int64_t InstanceLootEquip1 = 0, InstanceLootEquip2 = 0, InstanceLootEquip3 = 0;
    int64_t InstanceLootItem1 = 0, InstanceLootItem2 = 0, InstanceLootItem3 = 0, InstanceLootItem4 = 0,
            InstanceLootItem5 = 0, InstanceLootItem6 = 0;
    // No table has these.
    int instanceReward = 0, instanceSpecialReward = 0, instanceSpecialEnterLevel = 0;
    int instanceBuff1 = 0, instanceBuff2 = 0, instanceBuff3 = 0;
  };

  struct Item {
    int64_t ID = 0, ItemClientID = 0;
    int ItemType = 0;
  };
  struct ItemClient {
    std::string ItemIcon;
    int ItemQuality = 0;
  };
  struct Equip {
    int64_t ID = 0, ClientID = 0;
    std::array<int, 5> attributeType{}, attributeValue{};
    std::array<int64_t, 5> compoundEquip{};
    int favorability = 0;  // no table has it
  };
  struct EquipClient {
    int64_t Name = 0, Description = 0;
    std::string Icon;
    int Quality = 0;
    int64_t EquipGainInstance1 = 0, EquipGainInstance2 = 0, EquipGainInstance3 = 0;
  };
  struct InstanceExtension {  // whom one meets in a level, and what one may find there
    struct EnemyInfo {
      int64_t enemyID = 0;
      std::string icon;
      int enemyType = 0;
      std::string desc;  // none
    };
    explicit InstanceExtension(const Instance& level);

    std::vector<EnemyInfo> enemiesInfo;
    std::vector<Item> itemsList;  // side by side with their looks
    std::vector<ItemClient> itemClientsList;
    std::vector<Equip> equipsList;
    std::vector<EquipClient> equipClientsList;
  };

  SingleProgressDetail() = default;
  explicit SingleProgressDetail(const SingleProgress& reply);  // only `chapter` when the tables lack it

  const Chapter& GetChapter() const { return chapter; }
  const InstanceSet& GetInstanceSet() const { return instanceSet; }

  // The levels of the reply, in its order. Each throws when there are fewer.
  int GetLength() const { return levelsList.size() == instancesList.size() ? static_cast<int>(levelsList.size()) : 0; }
  const Level& GetLevelByIndex(int i) const { return levelsList.at(i); }
  const Instance& GetInstanceByIndex(int i) const { return instancesList.at(i); }
  const InstanceExtension& GetInstanceExtensionByIndex(int i) const { return instancesExtList.at(i); }

  Chapter chapter;
  InstanceSet instanceSet;
  std::vector<Level> levelsList;
  std::vector<Instance> instancesList;
  std::vector<InstanceExtension> instancesExtList;
};

// Whoever shows it adds the chapters.
class ProgressDetail : public Progress {
 public:
  using SingleProgressDetail = Entity::SingleProgressDetail;

  int GetLength() const { return static_cast<int>(progressDetailList.size()); }
  const SingleProgressDetail* GetProgressDetailByIndex(int i) const;  // null when there are fewer

  std::vector<SingleProgressDetail> progressDetailList;
};

}  // namespace Tolvane::Mirel::Data::Entity
