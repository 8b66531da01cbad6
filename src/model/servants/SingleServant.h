// One servant as the server keeps it.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

// The lists of weapons run side by side: one entry for each weapon that the player owns.
struct SingleServant {
  int64_t ServantCardID = 0;
  int Level = 0;
  int64_t Exp = 0;
  int Rank = 0, Star = 0;
  int SpellActiveLevel = 0, SpellPassiveLevel1 = 0, SpellPassiveLevel2 = 0, SpellPassiveLevel3 = 0;
  int FavorabilityLevel = 0;
  int64_t FavorabilityExp = 0;
  int FavorGrade = 0;
  int WeaponLv = 0;  // of all its weapons
  int64_t WeaponExp = 0;
  int GiftNums = 0;
  int64_t GiftTime = 0;
  std::vector<int64_t> WeaponCardIDs;
  std::vector<int> WeaponSpellPromoteLvs, WpSkins, WpCurSkin;  // skins: bit n - 1 is set when skin n is unlocked
  bool IsExist = false;                                        // the player owns the servant
  int CurrentImage = 0;                                        // the outfit that it wears
  int ImageState = 0, ImagesForFavor = 0;  // by outfit, as in skins: it is unlocked, its reward was received

  // What it wears in slots 0 to 5: above 0 when there is something.
  using Equips = std::array<int64_t, 6>;
  int64_t GetEquip(int idx) const;  // -1 for another slot
  void SetEquip(int idx, int64_t val);
  std::array<bool, 6> GetEquipStateArr() const;
  const Equips& GetEquipIDArr() const { return equipIDArr; }
  void SetEquipIDArr(int64_t e1, int64_t e2, int64_t e3, int64_t e4, int64_t e5, int64_t e6) {
    equipIDArr = {e1, e2, e3, e4, e5, e6};
  }
  Equips equipIDArr{};

  static void Describe(engine::TypeInfo<SingleServant>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
