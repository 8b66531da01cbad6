// How servants can be developed, and what the servant screens share.
#pragma once

#include "core/Function.h"
#include "core/Provided.h"
#include "model/servants/NewMarks.h"

namespace Tolvane {
class ServantPropertyInfo;
struct TypeCsvAchievement;
}  // namespace Tolvane
namespace Tolvane::Mirel::View::Panel {
class IntensifyLootItem;
}

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleServant;
struct ExpDevelopInfo;
struct FavQuest;
struct SvExpItemInfo;
struct WeaponDevelopInfo;
struct WeaponExpItemInfo;

// What belongs into one of a servant's equipment slots.
struct QuerySVEquipInfo {
  int64_t SvID = 0, EquipID = 0;
  int Index = 0;  // the slot, from 1
  bool CanCompose = false, IsEquiped = false, CanEquip = false;

  static void Describe(engine::TypeInfo<QuerySVEquipInfo>& type);
};

// A check that returns a text returns kAllowed, or the key of the text that gives the reason for the refusal.
struct ServantInfoHelper : NewMarks {
  // Star, rank, spells (0: the active one, 1 to 3)
  static std::string CanAddServantStar(int64_t ID);
  static std::string CanRankUp(int64_t servantID);
  static std::string CanAddSpell(int64_t svid, int spellIndex);
  static std::string CanAddSpellActive(const ObservableSingleServant* sv);
  static std::string CanAddSpellPassive1(const ObservableSingleServant* sv);
  static std::string CanAddSpellPassive2(const ObservableSingleServant* sv);
  static std::string CanAddSpellPassive3(const ObservableSingleServant* sv);

  // Weapons
  static std::string CanPromoteWeaponSpell(int64_t CurrentWeaponCardID);
  static std::string isUnlockPromoteWeaponFunc(int64_t CurrentWeaponCardID);  // whether that is open at all
  static std::string CanComposeWeapon(int64_t CurrentWeaponCardID);
  static std::string CanComposeSvByWeapon(int64_t CardID);  // a servant comes with its first weapon

  // Equipment. `ConsumeItemAndNum` collects what composing it would take.
  static std::string CheckCanCompose(int64_t ID, OrderedMap<int64_t, int>& ConsumeItemAndNum, bool isRecursionMode);
  static std::optional<QuerySVEquipInfo> QuerySvEquipIndexInfo(int64_t svID, int index);  // slots count from 1
  static int64_t GetEquipID(int64_t servantID, int equipIndex);
  static int GetServantEquipOrItemCurrentNum(int64_t id);

  // Feeding a weapon: the screen shows what it would bring before anything is sent.
  static int GetWeaponExpLimit(int64_t weaponid, int level);  // from that level to the next; 0 at the top
  static std::string CanAddWeaponExp(int64_t servantCardID, int level, int64_t exp);
  using ItemIncreaseFresh = Delegate<void(Ref<View::Panel::IntensifyLootItem>, WeaponExpItemInfo&)>;
  static std::string TryAddWeaponExpFake(int64_t servantCardID, int level, int64_t exp,
                                         const std::shared_ptr<WeaponDevelopInfo>& info,
                                         const std::shared_ptr<WeaponExpItemInfo>& weaponExpItemInfo, int num,
                                         bool needWarning, ItemIncreaseFresh ItemIncreaseFreshMethod,
                                         Ref<View::Panel::IntensifyLootItem> IntensifyLootItem);
  static inline Provided<void(const std::string& title, const std::string& question, Function yes, Function no)> Ask;
  static int TryCancelWeaponExpFake(WeaponDevelopInfo& info, WeaponExpItemInfo& weaponExpItemInfo, int num);
  static int CheckSvWeaponExpNeedGold(WeaponDevelopInfo& info, const WeaponExpItemInfo& weaponExpItemInfo, int num);
  static int ChangeWeaponExpFake(WeaponDevelopInfo& info, WeaponExpItemInfo& weaponExpItemInfo, int num);
  static void ChangeWeaponExp(int64_t) {}  // nothing

  // Feeding a servant
  static std::string ChageServantExpFake(ExpDevelopInfo& info, SvExpItemInfo& item, int num);

  // Favour
  static void AddFavor(int64_t id, int favorExp);
  static bool CanReceiveFavQuest(int64_t svid);
  static std::vector<const TypeCsvAchievement*> GetServantFavorQuest(int64_t id);
  static std::vector<int64_t> GetAllSvQuestID();
  static FavQuest getFavQuest(int64_t svid);

  // Outfits of servants, by serial from 1
  static std::string CanChangeServantImage(int64_t sv, int index);
  static std::string CanReceiveServantImageFav(int64_t sv, int index);
  static bool HaveServantImageFavReward(int64_t sv);
  static bool HaveServantImage(int64_t sv);  // that is new

  // Outfits of weapons, by serial from 1
  static std::string CanSwitchWeaponSkin(int64_t svId, int64_t weaponId, int index);
  static void UnlockWeaponFashion(int64_t weaponID, int serial);
  static bool CheckWeaponFashion(int64_t weaponID, int serial);

  // "New" marks of all outfits of a servant
  static bool HaveNewServantImage(int64_t svId);
  static void SetSvHaveNoNewImage(int64_t id);

  // Stepping from one servant to the next in the order of the servant list, round and round. The list fills these:
  static std::vector<int64_t>& SortedUnLockServants();  // owned
  static std::vector<int64_t>& SortedLockServants();
  static int64_t GetPreUnLockServant(int64_t current);
  static int64_t GetNextUnLockServant(int64_t current);
  static int64_t CurrentPreviewSV();  // the one not owned that is shown
  static void SetCurrentPreviewSV(int64_t svId);
  static int64_t GetPreLockServant();
  static int64_t GetNextLockServant();
  static std::vector<std::shared_ptr<ObservableSingleServant>> GetAllUnlockServant();

  // Battles
  static int64_t GetCombatscore();  // of the player and the servants that he has chosen
  static std::shared_ptr<ServantPropertyInfo> GetServantPropertyInfo(int64_t) { return nullptr; }  // nothing; so these
  static int GetServantCombatPower(int64_t, int64_t) { return 0; }
  static int64_t FindMaxCombatPowerWeapon(int64_t) { return 0; }

  static void Describe(engine::TypeInfo<ServantInfoHelper>& type);

 private:
  // Describe, by source
  static void DescribeEquipment(engine::TypeInfo<ServantInfoHelper>& type);
  static void DescribeExp(engine::TypeInfo<ServantInfoHelper>& type);
  static void DescribeFavour(engine::TypeInfo<ServantInfoHelper>& type);
  static void DescribeBrowsing(engine::TypeInfo<ServantInfoHelper>& type);
  static void DescribeTeam(engine::TypeInfo<ServantInfoHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
