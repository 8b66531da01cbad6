// The records of the small cells that feature screens place in their own templates.
#pragma once

#include <string>
#include <vector>

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct ArticleData : UIDataBase {
  explicit ArticleData(int64_t id, int count = 0) : UIDataBase(id), count(count) {}
  ArticleData(int64_t id, std::string bg, std::string quality, std::string other, std::string icon, int count,
              std::string name)
      : UIDataBase(id),
        bg(std::move(bg)),
        name(std::move(name)),
        quality(std::move(quality)),
        other(std::move(other)),
        icon(std::move(icon)),
        count(count) {}

  std::string bg;
  std::string name;
  std::string quality;  // a sprite name, like bg, other and icon
  std::string other;
  std::string icon;
  int count;
};

struct ArticlesBaseData : UIDataBase {
  ArticlesBaseData(int64_t id, std::string bg, std::string icon, int count)
      : UIDataBase(id), bg(std::move(bg)), icon(std::move(icon)), count(count) {}

  std::string bg;
  std::string icon;
  int count;
};

struct AttributeItemData : UIDataBase {
  AttributeItemData(int64_t id, float value) : UIDataBase(id), value(value) {}
  AttributeItemData(int64_t id, std::string icon, std::string name, float value)
      : UIDataBase(id), icon(std::move(icon)), name(std::move(name)), value(value) {}

  std::string icon;
  std::string name;
  float value;
};

struct AwakenLootItemData : UIDataBase {
  AwakenLootItemData(int64_t id, int count, int needCount)
      : UIDataBase(id), articleData(std::make_shared<ArticleData>(id, count)), needCount(needCount), count(count) {}

  std::shared_ptr<ArticleData> articleData;
  int needCount;
  int count;
};

// Its id is that of an activity's buff.
struct BuffIconData : UIDataBase {
  explicit BuffIconData(int64_t id = 0, int count = 0) : UIDataBase(id), count(count) {}

  int count;
};

struct CommonArticlesData : UIDataBase {
  static constexpr int kDefaultMaxCount = 999;

  explicit CommonArticlesData(int64_t id = 0) : UIDataBase(id) {}
  CommonArticlesData(int64_t id, std::string icon, int quality, std::string name, std::string description,
                     int count = 0, int maxCount = kDefaultMaxCount)
      : UIDataBase(id),
        icon(std::move(icon)),
        quality(quality),
        name(std::move(name)),
        description(std::move(description)),
        count(count),
        maxCount(maxCount) {}

  std::string icon;
  int quality = 0;
  std::string name;
  std::string description;
  int count = 0;
  int maxCount = kDefaultMaxCount;
};

struct CommonEquipmentData : CommonArticlesData {
  using CommonArticlesData::CommonArticlesData;
  CommonEquipmentData(int64_t id, std::string icon, int quality, std::string name, std::string description, int count,
                      int maxCount, int needGold, std::string effect, std::vector<UIDataPtr> wayList)
      : CommonArticlesData(id, std::move(icon), quality, std::move(name), std::move(description), count, maxCount),
        needGold(needGold),
        effect(std::move(effect)),
        wayList(std::move(wayList)) {}

  // Takes the view record of a servant's equipment.
  template <class Equipment>
  static CommonEquipmentData ServantEquipmentToCommonEquipmentData(const Equipment& equipment) {
    return {IdOf(equipment.EquipID), equipment.EquipIcon, equipment.EquipColor, equipment.EquipName,
            equipment.EquipDesc};
  }

  int needGold = 0;
  std::string effect;
  int needCount = 1;
  std::vector<int64_t> needEquipmentList;
  std::vector<int> debris;
  std::vector<UIDataPtr> wayList;  // the records of the levels that drop it

 private:
  static int64_t IdOf(const std::string& text);  // 0 if it is no number
};

struct ClothUIData : UIDataBase {
  explicit ClothUIData(int64_t clothId) : ClothID(clothId) {}

  int64_t ClothID;
  UIDataPtr screen;  // what the screen below the outfits opens with; may be null

  static void Describe(engine::TypeInfo<ClothUIData>& type);
};

struct BattleServantPreviewUIData : UIDataBase {
  BattleServantPreviewUIData(int64_t servantId, int64_t weaponId, int fashion)
      : ServantID(servantId), WeaponID(weaponId), Fashion(fashion) {}

  int64_t ServantID;
  int64_t WeaponID;
  int Fashion;
};

// Up to three attribute bonuses.
struct AddPropertyDataForHeroId {
  static std::string GetName(int type);  // not translated; empty outside 1 to 17

  int type = 0;
  int value = 0;
  int type1 = 0;
  int value1 = 0;
  int type2 = 0;
  int value2 = 0;
};

// Counts how many of a stack are set aside to be fed to a servant.
struct BagItemData {
  void reset();
  void ConsumeOne();
  void ReturnOne();
  void ExecConsume();                // takes them off the stack, unless that is the whole stack
  std::string getItemLabel() const;  // "5", or "2/5" with two set aside

  int64_t itemID = 0;
  int stackNum = 0;
  std::string itemLabel;
  float itemFavExp = 0;
  int moneyValue = 0;
  int consumedNum = 0;
  int consumedMoney = 0;
  float increasedTotalExp = 0;

 private:
  void SetAside(int count);
};

}  // namespace Tolvane::Mirel::View::Panel
