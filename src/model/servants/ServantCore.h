// The player's servants.
#pragma once

#include "engine/viewmodel/Collection.h"
#include "model/servants/SingleServant.h"

namespace mosaicmod {
class MosaicRoleInfo;
}

namespace Tolvane::Mirel::Data::Entity {

class ObservableServantWeapon;
class ObservableSingleRune;
class ObservableSingleServant;

struct ServantRuneInfo {
  int64_t ID = 0;                  // the servant's
  std::vector<int64_t> RuneSlots;  // its runes: the common slots, then the special ones

  static void Describe(engine::TypeInfo<ServantRuneInfo>& type);
};

struct ServantRuneSlot {
  int64_t ID = 0;  // the servant's
  int Index = 0;
  bool HaveRune = false;
  std::shared_ptr<ObservableSingleRune> RuneItem;

  static void Describe(engine::TypeInfo<ServantRuneSlot>& type);
};

// Has a record for each servant that the player owns or may see. Records come and change, but never go.
class ServantCore : public engine::Object {
 public:
  using SingleServant = Entity::SingleServant;
  using Servants = engine::Collection<std::shared_ptr<ObservableSingleServant>>;

  ServantCore();
  ~ServantCore() override;

  Servants& ObservableServants() { return observableServants_; }  // in the order in which they came
  void AddObservableServant(const SingleServant& item);           // or brings the record that it has up to date

  // Null when there is none. Records of servants that the player does not own are found as well: ask for their IsExist.
  ObservableSingleServant* GetObservableServantsByID(int64_t ServantID) const;
  ObservableServantWeapon* GetObservableServantWeaponByID(int64_t ServantID, int64_t ServantWeaponID) const;
  SingleServant* GetInfoByServantID(int64_t cardID);  // what was last given to AddObservableServant

  std::vector<std::shared_ptr<ObservableSingleServant>> GetAllUnlockSv() const;  // those that the player owns
  int GetAllServantsCount() const { return observableServants_.Count(); }

  void UpdateServantRuneInfos(const mosaicmod::MosaicRoleInfo& mosaicRoleInfo);
  const std::vector<ServantRuneInfo>& GetAllServantRuneInfos() const { return servantRuneInfos_; }
  // The slots of a servant's rune screen, which are empty as yet.
  std::vector<ServantRuneSlot> GetServantRuneSlotInfoBySvID(int64_t svID) const;
  ServantRuneSlot GetServantRuneSlotInfoBySvIDAndIndex(int64_t svID, int index) const;

  int Reset(const std::vector<SingleServant>&) { return 0; }  // nothing

  static SingleServant NotOwned(int64_t id);  // what such a servant has, and a weapon that was never promoted:
  static constexpr int DefaultLevel = 1, DefaultRank = 1, DefaultStar = 0;
  static constexpr int64_t DefaultExp = 0, DefaultEquip = 0;
  static constexpr int DefaultSpelllActiveLv = 5, DefaultPassitivellLv = 20;
  static constexpr int DefaultFavorLv = 0, DefaultFavorGrade = 1;
  static constexpr int64_t DefaultFavorexp = 0;
  static constexpr int DefaultWeaponLv = 1, DefaultWeaponPromoteLv = 0, DefaultWeaponSpellPromoteLv = 1;
  static constexpr int64_t DefaultWeaponExp = 0;
  static constexpr int DefaultWeaponSkins = 1, DefaultWeaponCurSkin = 1;
  static constexpr int DefaultCurrentImage = 1, DefaultImage = 1, DefaultImagesForFavor = 1;
  static constexpr int GiftNums = 0;
  static constexpr int64_t GuideServantID = 10010301;
  static constexpr int GuideLevel = 5, GuideRank = 2;

  static void Describe(engine::TypeInfo<ServantCore>& type);

 private:
  struct Entry {
    SingleServant stored;
    ObservableSingleServant* record;
  };
  Servants observableServants_;
  std::unordered_map<int64_t, Entry> servantsCardDict_;
  std::vector<ServantRuneInfo> servantRuneInfos_;
};

}  // namespace Tolvane::Mirel::Data::Entity
