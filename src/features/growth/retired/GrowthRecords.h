// Records of the servant screens that nothing fills.
#pragma once

#include <string>
#include <vector>

#include "core/Function.h"
#include "model/UIDataBase.h"
#include "ui/items/ArticleData.h"

namespace Tolvane {

class UserServantManagerViewModel : public engine::Object {};
class UserServantManagerViewComponent : public engine::Component {};
class UserFasionManagerViewModel {};

// One of a weapon's looks. Setters notify also when the value stays the same.
class WeaponSkin {
 public:
  WeaponSkin(int weaponIndex, bool isUnlock) : weaponIndex_(weaponIndex), isUnlock_(isUnlock) {}

  Signal<const WeaponSkin&, std::string_view> PropertyChanged;
  int WeaponIndex() const { return weaponIndex_; }
  void SetWeaponIndex(int index) {
    weaponIndex_ = index;
    PropertyChanged.CallGuarded(*this, "WeaponIndex");
  }
  bool IsUnlock() const { return isUnlock_; }
  void SetIsUnlock(bool isUnlock) {
    isUnlock_ = isUnlock;
    PropertyChanged.CallGuarded(*this, "IsUnlock");
  }

 private:
  int weaponIndex_;
  bool isUnlock_;
};

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// Its id is that of the spell.
struct CommonSkillData : UIDataBase {
  CommonSkillData(int64_t id, int level, int index) : UIDataBase(id), level(level), index(index) {}

  int level;
  std::string icon, name;
  int gold = 0;
  int index;  // 0: the active skill, 1 and 2: the passive ones
};

// A servant with all that the older screens showed of it.
struct CommonWatchmenData : UIDataBase {
  using Equipment = std::vector<CommonEquipmentData>;

  CommonWatchmenData(int id, std::string name, int hp, std::string weapon, int level, int exp, int star, int rankColor,
                     int love, int power, int soulStoneCurrent, int soulStoneLevelUp, std::string soulStoneName,
                     std::vector<CommonSkillData> skillDataList, Equipment ownEquipment,
                     Equipment currentColorEquipment, Equipment nextColorEquipment)
      : UIDataBase(id),
        name(std::move(name)),
        level(level),
        exp(exp),
        star(star),
        rankColor(rankColor),
        love(love),
        power(power),
        hp(hp),
        weapon(std::move(weapon)),
        soulStoneCurrent(soulStoneCurrent),
        soulStoneLevelUp(soulStoneLevelUp),
        soulStoneName(std::move(soulStoneName)),
        skillDataList(std::move(skillDataList)),
        ownEquipment(std::move(ownEquipment)),
        currentColorEquipment(std::move(currentColorEquipment)),
        nextColorEquipment(std::move(nextColorEquipment)) {}

  std::string name;
  int level, exp, fullExp = 0, star, rankColor, rankUpLimit = 0, love, power, hp;
  std::string weapon;
  int soulStoneCurrent, soulStoneLevelUp;
  std::string soulStoneName, image, wide;
  std::vector<CommonSkillData> skillDataList;
  Equipment ownEquipment, currentColorEquipment, nextColorEquipment;
};

struct CommonWatchmenPropertyGrowingData : UIDataBase {
  explicit CommonWatchmenPropertyGrowingData(int id) : UIDataBase(id) {}
};

struct ServantIntro {};

// A figure of stars, once meant for the draw screen
struct ConstellationDiagramConnect {
  enum class ConnectTypes { Ordered, Unordered };

  int64_t start = 0, end = 0;  // stars
  ConnectTypes connectType = ConnectTypes::Ordered;
};

struct ConstellationDiagram {
  using Stars = std::vector<Ref<SceneObject>>;
  static int GetConstellationDiagram(const Stars&) { return -1; }
  void CreatRandomConstellationDiagram(const Stars&, int) {}
  void SetStars(const ConstellationDiagram&) {}

  int64_t id = 0;
  std::string name;
  std::vector<ConstellationDiagramConnect> connectList;
};

class ConstellationDiagramList : public engine::Component {
 public:
  std::vector<ConstellationDiagram> constellationDiagramList;
};

}  // namespace Tolvane::Mirel::View::Panel
