// One outfit that the player owns.
#pragma once

#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleFashion : public PropertyChangeedObservable {
 public:
  int64_t Id() const { return id_; }
  void UpdateObservableSingleFashion(int64_t id) { id_ = id; }

  static void Describe(engine::TypeInfo<ObservableSingleFashion>& type);

 private:
  int64_t id_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
