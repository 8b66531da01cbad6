// One servant, as every screen sees it.
#pragma once

#include <array>
#include <memory>

#include "engine/viewmodel/Collection.h"
#include "engine/viewmodel/Property.h"
#include "model/servants/ObservableServantWeapon.h"

namespace Tolvane {
struct TypeCsvServant;
struct TypeCsvServantClient;
struct TypeCsvServantEquip;
struct TypeCsvServantEquipClient;
struct TypeCsvServantFavorability;
struct TypeCsvServantRankInfo;
struct TypeCsvServantStarInfo;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {

struct SingleServant;

struct ServantImage {  // an outfit
  int64_t ID = 0;
  int Serial = 0;
  bool Unlock = false;
  bool IsNew = false;  // the player has not looked at it yet

  static void Describe(engine::TypeInfo<ServantImage>& type);
};

// Also a servant that the player does not own has one. Screens change it before they tell the server; the next fetch
// puts it right. When the player rises, a servant at his old level with a full bar gains a level by itself, and with a
// servant's level rise what depends on it: its weapons and spells.
class ObservableSingleServant : public PropertyChangeedObservable {
 public:
  using WeaponPtr = std::shared_ptr<ObservableServantWeapon>;

  ObservableSingleServant();
  explicit ObservableSingleServant(const SingleServant& servant);
  void UpdateContent(const SingleServant& servant);  // what a later reply says

  int64_t ServantCardID() const { return servantCardID_; }
  READ_PROPERTY(bool, IsExist)  // owned
  void SetIsExist(bool value);

  int Level() const { return level_; }
  void SetLevel(int value);
  PUBLISHED(int64_t, Exp);  // within the level
  int Rank() const { return rank_; }
  void SetRank(int value);
  PUBLISHED(int, Star);
  PUBLISHED(int, SpellActiveLevel);
  PUBLISHED(int, SpellPassiveLevel1);
  PUBLISHED(int, SpellPassiveLevel2);
  PUBLISHED(int, SpellPassiveLevel3);
  int FavorabilityLevel() const { return favorabilityLevel_; }
  void SetFavorabilityLevel(int value);
  PUBLISHED(int64_t, FavorabilityExp);

  // Its weapons share level and experience.
  engine::Collection<WeaponPtr>& ServantWeapons() { return servantWeapons_; }  // owned or not
  PUBLISHED(int, WeaponLevel);
  PUBLISHED(int64_t, WeaponExp);

  // Equipment: 1 in each slot that is filled. The places count from 0.
  using Equips = std::array<int64_t, 6>;
  int64_t GetEquip(int idx) const;  // -1: there is no such slot
  void SetEquip(int idx, int64_t val);
  void SetEquipIDArrByIndex(int index, int64_t id);
  void SetEquipIDArr(int64_t e1, int64_t e2, int64_t e3, int64_t e4, int64_t e5, int64_t e6);
  const Equips& GetEquipIDArr() const { return equipIDArr_; }
  std::array<bool, 6> GetEquipStateArr() const;

  // Outfits. Their serials count from 1.
  PUBLISHED(int, CurrentImage);
  PUBLISHED_LIST(ServantImage, ServantImageList);
  PUBLISHED_LIST(bool, ServantImageFavState);  // the reward for each was taken
  bool ChechServantImage(int serial) const;    // owned
  void UnlockServantImage(int serial);
  void SetServantImageNotNew(int serial);
  bool getServantImageFavStateBySerial(int serial) const;
  void UnlockServantImageFavState(int serial);

  // Table rows of its present state; the slots count from 1. Null: none.
  const TypeCsvServant* GetSvTD() const { return svTableData_; }
  const TypeCsvServantClient* GetSvCTD() const { return svClientTableData_; }
  const TypeCsvServantRankInfo* GetRankTD() const { return svRankTableData_; }
  const TypeCsvServantStarInfo* GetStarTD() const;
  const TypeCsvServantFavorability* GetFavTD() const;
  const TypeCsvServantEquip* GetEquipTD(int eqSlotNum) const;
  const TypeCsvServantEquipClient* GetEquipCTD(int eqSlotNum) const;

  void UpdatePlayer(PropertyChangeedObservable& target);  // the player's record has changed
  void UpdateWeapon(PropertyChangeedObservable& target);  // one of its weapons has
  void LevelSpells();                                     // they have the servant's level
  void UpdateWhenAddLv(int value);                        // its own level was set

  static void Describe(engine::TypeInfo<ObservableSingleServant>& type);

 private:
  void TakeRank(int rank);
  void TakeWeapons(const SingleServant& servant);
  void TakeImages(const SingleServant& servant);

  int64_t servantCardID_ = 0;
  engine::Property<int> level_, favorabilityLevel_;
  int rank_ = 0;
  Equips equipIDArr_{};
  engine::Collection<WeaponPtr> servantWeapons_;
  const TypeCsvServant* svTableData_ = nullptr;
  const TypeCsvServantClient* svClientTableData_ = nullptr;
  const TypeCsvServantRankInfo* svRankTableData_ = nullptr;
};

}  // namespace Tolvane::Mirel::Data::Entity
