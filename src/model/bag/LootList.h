// A reward, sorted by kinds.
#pragma once

#include <cstdint>
#include <vector>

namespace google::protobuf {
template <class Message>
class RepeatedPtrField;
}
namespace lootmod {
class LootObject;
}

namespace Tolvane::Mirel::Data::Entity {

// A reward as replies bring it.
using LootObjects = google::protobuf::RepeatedPtrField<lootmod::LootObject>;

struct LootServantIMage {  // a stand painting
  int64_t SVID = 0;
  int Serial = 0;
  bool operator==(const LootServantIMage&) const = default;
};
struct LootSvWeaponFashion {
  int64_t SVWeaponID = 0;
  int Serial = 0;
  bool operator==(const LootSvWeaponFashion&) const = default;
};
struct LootServantFav {
  int64_t SVID = 0;
  int Fav = 0;  // favour to add
  bool operator==(const LootServantFav&) const = default;
};

//   LootList loot;
//   loot.Parse(reply.lootobjects());
//   UserInfoHelper::AddLoot(loot);
struct LootList {
  // Adds to what is there already. Throws at a number that does not fit; what came before it stays.
  void Parse(const LootObjects& lootList);
  void Reset() { *this = {}; }
  bool operator==(const LootList&) const = default;

  // What the player gains
  int64_t PlayerExpInc = 0, ServantExpInc = 0;
  int64_t LootStaminaInc = 0, LootActivityStaminaInc = 0;
  int64_t GoldInc = 0;
  int64_t RmbInc = 0, RealRmbInc = 0;  // diamonds: not paid for, and paid for
  int DrawCurrencyInc = 0;
  int64_t StoryInc = 0, ActivityStoryInc = 0;
  int CscInc = 0;  // of the expedition
  int RedInc = 0, YellowInc = 0, GreenInc = 0, BlueInc = 0;
  int LootGuildInc = 0, LootGuildvitalityInc = 0;
  int VipExp = 0, VipPoint = 0;

  // Ids, as they came: one may come twice
  std::vector<int64_t> LootSvCardIDList, LootSvWeaponDict;  // servants and their weapons
  std::vector<int64_t> LootFashionList, LootMonthCardList;
  std::vector<int64_t> LootHeadList, LootHeadFrameList, LootTitleList;
  std::vector<int64_t> LootCharactorGestureList, LootSvDisplayGestureList;
  std::vector<LootServantIMage> LootServantImageList;
  std::vector<LootSvWeaponFashion> LootSvWeaponFashionList;
  std::vector<LootServantFav> FavInc;

  // Counts by id
  OrderedMap<int64_t, int> LootItemsDict, LootSvEquipDict;

  static void Describe(engine::TypeInfo<LootList>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
