// What the servant screens keep of the selected servant and its weapons.
#pragma once

#include "model/NotifyingRecord.h"

namespace Tolvane {

class ServantWeaponSimpleInfo : public NotifyingRecord {
 public:
  ServantWeaponSimpleInfo(int64_t id, int spellPromoteLv, bool unlocked, int skinState, int currentSkin)
      : WeaponCardID_(id),
        isUnlock_(unlocked),
        SpellPromoteLv_(spellPromoteLv),
        CurrentSkinIndex_(currentSkin),
        SkinState_(skinState) {}

  NOTIFYING(int64_t, WeaponCardID);
  NOTIFYING(bool, isUnlock);
  NOTIFYING(int, SpellPromoteLv);
  NOTIFYING(int, CurrentSkinIndex);
  NOTIFYING(int, SkinState);
};

class ServantMainInfo : public NotifyingRecord {
 public:
  NOTIFYING(std::string, Name);
  NOTIFYING(std::string, WeapoType);
  NOTIFYING(int, Rank);
  NOTIFYING(int, Star);
  NOTIFYING(int, Fav);  // the favour level
};

}  // namespace Tolvane
