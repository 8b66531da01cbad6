// One weapon of one servant.
#pragma once

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

// Its level is the servant's `WeaponLevel`: all weapons of a servant share it.
class ObservableServantWeapon : public PropertyChangeedObservable {
 public:
  ObservableServantWeapon() = default;
  ObservableServantWeapon(int64_t id, int64_t servantid, bool isUnLock, int spellPromoteLv, int wpSkins, int wpCurSkin);

  int64_t WeaponCardID() const { return weaponCardID_; }
  int64_t ServantCardID() const { return servantCardID_; }  // 0: a hired servant's
  PUBLISHED(bool, IsUnLock);                                // owned
  PUBLISHED(int, WaponSpellPromoteLv);                      // 1: never promoted
  PUBLISHED(int, WpSkins);                                  // bit n - 1: outfit n is owned
  PUBLISHED(int, WpCurSkin);                                // the outfit it shows, from 1

  // Tells once, and only when something is new.
  void Update(bool isUnLock, int spellPromoteLv, int wpSkins, int wpCurSkin);

  static void Describe(engine::TypeInfo<ObservableServantWeapon>& type);

 private:
  int64_t weaponCardID_ = 0, servantCardID_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
