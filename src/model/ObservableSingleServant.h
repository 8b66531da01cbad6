// One servant as all screens see it.
#pragma once

#include "engine/viewmodel/Collection.h"
#include "model/PropertyChangeedObservable.h"
#include "model/SingleServant.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservableServantWeapon;

class ObservableSingleServant : public PropertyChangeedObservable {
 public:
  // Sets the fields directly and publishes nothing.
  explicit ObservableSingleServant(const SingleServant& servant)
      : servantCardID_(servant.ServantCardID), isExist_(servant.IsExist) {}
  // Publishes even when ownership stays the same. The card id is not taken over, so the record
  // must be of this servant.
  void UpdateContent(const SingleServant& servant) {
    isExist_ = servant.IsExist;
    SelfChange();
  }

  int64_t ServantCardID() const { return servantCardID_; }
  bool IsExist() const { return isExist_; }  // the player owns it
  void SetIsExist(bool exist) { isExist_ = exist, SelfChange(); }

 private:
  // Set at construction; no method changes it.
  int64_t servantCardID_;
  bool isExist_;
};

}  // namespace Tolvane::Mirel::Data::Entity
