/*
 * Copies a plain servant record into the object that screens hold. The constructor sets the card
 * id and leaves the rest to UpdateContent, so a new servant and an updated one are filled in the
 * same way.
 */
#include "model/ObservableSingleServant.h"

#include "model/SingleServant.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableSingleServant::ObservableSingleServant() = default;

ObservableSingleServant::ObservableSingleServant(const SingleServant& servant) : servantCardID_(servant.ServantCardID) {
  UpdateContent(servant);
}

// The card id is neither compared nor changed, so the caller must pass the record of the same
// servant.
void ObservableSingleServant::UpdateContent(const SingleServant& servant) {
  IsExist_ = servant.IsExist;
  level_ = servant.Level;
  Exp_ = servant.Exp;
  rank_ = servant.Rank;
  Star_ = servant.Star;
  SpellActiveLevel_ = servant.SpellActiveLevel;
  SpellPassiveLevel1_ = servant.SpellPassiveLevel1;
  SpellPassiveLevel2_ = servant.SpellPassiveLevel2;
  SpellPassiveLevel3_ = servant.SpellPassiveLevel3;
  favorabilityLevel_ = servant.FavorabilityLevel;
  FavorabilityExp_ = servant.FavorabilityExp;
  WeaponLevel_ = servant.WeaponLv;
  WeaponExp_ = servant.WeaponExp;
  equipIDArr_ = servant.GetEquipIDArr();
  CurrentImage_ = servant.CurrentImage;
}

}  // namespace Tolvane::Mirel::Data::Entity
