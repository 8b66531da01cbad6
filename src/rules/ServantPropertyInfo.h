// How strong a servant is in battle.
#pragma once

namespace Tolvane {

struct TypeCsvChallenge;
struct TypeCsvServant;
struct TypeCsvServantRankInfo;
namespace Mirel::Data::Entity {
class ObservableServantWeapon;
class ObservableSingleServant;
struct MercenaryServant;
}  // namespace Mirel::Data::Entity

// Worked out when it is made; it does not follow the servant. All values are 0 for an unknown servant.
class ServantPropertyInfo {
 public:
  using Servant = Mirel::Data::Entity::ObservableSingleServant;
  using Weapon = Mirel::Data::Entity::ObservableServantWeapon;
  using Mercenary = Mirel::Data::Entity::MercenaryServant;

  ServantPropertyInfo() = default;
  // One of the player's. Weapon 0: the better one of its first two. APmode: in the activity play, where outfits count.
  ServantPropertyInfo(int64_t servantID, int64_t weaponID, bool onlyWeapon, bool APmode);
  // One that the guild's member `rid` lends, or has lent already.
  ServantPropertyInfo(int64_t servantID, int64_t weaponID, int64_t rid, bool ishiredMercenary, bool APmode);
  // One of a trial
  ServantPropertyInfo(bool flag, int64_t ChallengeID, int64_t servantID);
  // Any, as described
  ServantPropertyInfo(int64_t _sid, int _servantLv, int _servantRank, int _servantStar, int _favorLv, int _spellActive,
                      int _spellPassive, int64_t _equip1, int64_t _equip2, int64_t _equip3, int64_t _equip4,
                      int64_t _equip5, int64_t _equip6, int64_t _wid, int _weaponLv, int _wpPromoteLv);

  int SVCS = 0;  // the combat score

  int SSVHP = 0;
  int SSVPATK = 0, SSVPDEF = 0, SSVMATK = 0, SSVMDEF = 0;  // physical and magical attack and defence
  int SSVPCV = 0, SSVMCV = 0, SSVPCMV = 0, SSVMCMV = 0;    // critical values and their multipliers
  int SSVHV = 0, SSVDV = 0;                                // hit and dodge
  int SSVIPDV = 0, SSVIMDV = 0;                            // how much of the defences is ignored
  int EnergyRestoreTime = 0, EnergyRestoreInjured = 0, EnergyRestoreAttacked = 0, EnergyRestoreKillingTime = 0;

  // What a weapon adds to the attack. Level -1: the servant's present one.
  static double GetWeaponPhysicalATK(int64_t svID, int64_t WeaponCardID, int WeaponLevelArgu);
  static double GetWeaponMagicalATK(int64_t svID, int64_t WeaponCardID, int WeaponLevelArgu);
  static double GetMercenaryWeaponPhysicalATK(const Mercenary* mercenary);
  static double GetMercenaryWeaponMagicalATK(const Mercenary* mercenary);
  static double GetRestrictServantWeaponPhysicalATK(const Weapon& weapon, const TypeCsvChallenge& challenge);
  static double GetRestrictServantWeaponMagicalATK(const Weapon& weapon, const TypeCsvChallenge& challenge);
  static double GetRestrictServantCfgWeaponPhysicalATK(int64_t _sid, int64_t _wid, int _weaponLv, int _weaponPromoteLv);
  static double GetRestrictServantCfgWeaponMagicalATK(int64_t _sid, int64_t _wid, int _weaponLv, int _weaponPromoteLv);

  // What it adds to the combat score
  static double getWeaponCSInfo(const Weapon& weapon, const Servant& servant);
  static double getMercenaryWeaponCSInfo(const Weapon& weapon, const Mercenary& mercenary);
  static double getRestrictWeaponCSInfo(const Weapon& weapon, const TypeCsvChallenge& challenge);
  static double GetServantCfgWeaponSVCS(int64_t _sid, int _servantLv, int64_t _wid, int _weaponLv, int _wpPromoteLv);

  static void Describe(engine::TypeInfo<ServantPropertyInfo>& type);

 private:
  // Whom the numbers are about.
  struct Subject {
    int64_t id;
    int level, rank, star, favour, spellActive, spellPassive1;
    std::array<int64_t, 6> equips;  // not 0 where a slot is filled
    const TypeCsvServant* row = nullptr;
    const TypeCsvServantRankInfo* rankRow = nullptr;
  };
  bool SetStats(Subject& subject);  // finds its rows; false when one is missing
  void WearOutfit(const std::array<int64_t, 5>& rates);

  // What a weapon brings into the combat score.
  struct WeaponShare {
    double score = 0;
    double promoted = 0;  // raises the multiplier of the whole
  };
  static WeaponShare ShareOf(double score, int spellPromoteLevel);
  int Score(const Subject& subject, std::initializer_list<WeaponShare> weapons, bool onlyWeapon = false) const;
  int OwnScore(const Subject& subject, Servant& servant, int64_t weaponID, bool onlyWeapon) const;
  double WeighStats() const;
};

}  // namespace Tolvane
