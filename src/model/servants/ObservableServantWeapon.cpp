#include "model/servants/ObservableServantWeapon.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableServantWeapon::ObservableServantWeapon(int64_t id, int64_t servantid, bool isUnLock, int spellPromoteLv,
                                                 int wpSkins, int wpCurSkin)
    : IsUnLock_(isUnLock),
      WaponSpellPromoteLv_(spellPromoteLv),
      WpSkins_(wpSkins),
      WpCurSkin_(wpCurSkin),
      weaponCardID_(id),
      servantCardID_(servantid) {}

void ObservableServantWeapon::Update(bool isUnLock, int spellPromoteLv, int wpSkins, int wpCurSkin) {
  auto mine = std::tie(IsUnLock_, WaponSpellPromoteLv_, WpSkins_, WpCurSkin_);
  const auto given = std::tie(isUnLock, spellPromoteLv, wpSkins, wpCurSkin);
  if (mine == given) return;
  mine = given;
  SelfChange();
}

void ObservableServantWeapon::Describe(engine::TypeInfo<ObservableServantWeapon>& type) {
  using Self = ObservableServantWeapon;
  type.Property("WeaponCardID", &Self::WeaponCardID, nullptr).Property("ServantCardID", &Self::ServantCardID, nullptr);
  PROPERTY(IsUnLock);
  PROPERTY(WaponSpellPromoteLv);
  PROPERTY(WpSkins);
  PROPERTY(WpCurSkin);
}

}  // namespace Tolvane::Mirel::Data::Entity
