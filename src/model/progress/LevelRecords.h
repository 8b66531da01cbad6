// The plain records that level screens, the progress system and reward screens hand to each other.
#pragma once

#include <string>
#include <vector>

#include "core/GlobalEnum.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"

namespace lootmod {
class LootObject;
}

namespace Tolvane {

// The argument of a sweep, in decimal as its request sends it.
class SweepArgu : public NotifyingRecord {
 public:
  SweepArgu() = default;
  SweepArgu(int64_t chapter, int64_t level, int count);

  NOTIFYING(std::string, SetID);  // the chapter
  NOTIFYING(std::string, InstanceID);
  NOTIFYING(std::string, Count);
};

// What one battle of a sweep has brought.
class SweepLoot : public NotifyingRecord {
 public:
  NOTIFYING(int, Gold);               // stays 0: gold is one of the entries
  std::vector<DrawResultData> Loots;  // the extra weapons come last
};

class SweepInfo : public NotifyingRecord {
 public:
  NOTIFYING(int, SweepBeforeLv);
  NOTIFYING(int, SweepAfterLv);
  NOTIFYING(int, StaminaBefore);  // without what the level-ups have granted
  NOTIFYING(int, StaminaAfter);
  std::vector<SweepLoot> Loots;  // in battle order
};

class SweepResult {};
class UserProgressManagerViewModel : public engine::Object {};

class Enemy : public NotifyingRecord {
 public:
  Enemy(int64_t mobID, std::string icon, int type);
  template <class InstanceExtension>
  Enemy(const InstanceExtension& level, int index)
      : Enemy(level.enemiesInfo.at(index).enemyID, level.enemiesInfo.at(index).icon,
              level.enemiesInfo.at(index).enemyType) {}

  NOTIFYING(std::string, enemyID);
  NOTIFYING(std::string, icon);
  NOTIFYING(int, type);
};

// A round of the two-tier tower.
class Rule5Argu : public NotifyingRecord {
 public:
  explicit Rule5Argu(int roundType);  // 1 to 4; any other counts as 1
  Rule5Argu(int difficult, bool isSpecial) : difficult_(difficult), isspecial_(isSpecial) {}
  int RoundType() const;  // -1 for an unknown tier

  NOTIFYING(int, difficult);   // 1 for the lower tier, 2 for the upper
  NOTIFYING(bool, isspecial);  // the tier's final round
};

// A reward's icon. Only items and equipment have one; any other stays empty.
class Loot : public NotifyingRecord {
 public:
  Loot() = default;
  Loot(int64_t id, GlobalEnum::ResType type);

  NOTIFYING(std::string, lootID);
  NOTIFYING(int, lootType);
  NOTIFYING(std::string, itemIcon);
  NOTIFYING(int, itemQuality);
  NOTIFYING(int, ItemSubType);

 private:
  void ReadItem(int64_t id);
  void ReadEquip(int64_t id);
};

class LootInfo : public NotifyingRecord {
 public:
  explicit LootInfo(const lootmod::LootObject& lootObject);

  NOTIFYING(int64_t, Num);
  NOTIFYING(Tolvane::Loot, Loot);
};

class LootResult : public NotifyingRecord {
 public:
  LootResult(int64_t id, int type, int num) : ID_(id), LootType_(type), Num_(num) {}

  NOTIFYING(int64_t, ID);
  NOTIFYING(int, LootType);
  NOTIFYING(int, Num);
};

class LevelDetail : public NotifyingRecord {
 public:
  NOTIFYING(std::string, levelID);
  NOTIFYING(std::string, levelName);
  NOTIFYING(std::string, levelDescription);
  NOTIFYING(int, stamina);
  NOTIFYING(int, instanceEnterLimit);
  NOTIFYING(int, battleCount);
  NOTIFYING(int, battleCountMax);
  NOTIFYING(bool, pass);
  NOTIFYING(int, resetCount);
  NOTIFYING(int, resetCountMax);
  std::vector<Enemy> enemys;
  std::vector<Loot> loots;
};

class LevelInfo : public NotifyingRecord {
 public:
  NOTIFYING(std::string, ID);
  NOTIFYING(bool, pass);
  NOTIFYING(int, stars);
  NOTIFYING(int, battleCount);
  NOTIFYING(std::string, resetCount);
};

// What the tables say of a level. A missing row leaves its part empty.
class CurrentLevelDetailInfo : public NotifyingRecord {
 public:
  explicit CurrentLevelDetailInfo(int64_t levelId);

  NOTIFYING(std::string, LevelName);
  NOTIFYING(std::string, LevelDescription);
  NOTIFYING(int, stamina);  // taken on entering
  NOTIFYING(int, BattleCountMax);
  std::vector<Enemy> Enemys;
  std::vector<Loot> Loots;
};

// The values of a level row's instance_type.
struct LevelTypes {
  static constexpr int kNormal = 2;
  static constexpr int kElite = 3;
  static constexpr int kTrial = 5;
  static constexpr int kTask = 6;

  // The attempts of a daily level are counted and limited by its chapter.
  static constexpr bool IsDaily(int type) { return type == kTrial || type == kTask; }
};

}  // namespace Tolvane
