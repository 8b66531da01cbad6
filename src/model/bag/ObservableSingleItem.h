// One stack in the bag.
#pragma once

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

// Of items, or of servants' equipment.
class ObservableSingleItem : public PropertyChangeedObservable {
 public:
  ObservableSingleItem() = default;
  ObservableSingleItem(int64_t id, int num, int max) : Num_(num), id_(id), max_(max) {}

  int64_t ID() const { return id_; }
  PUBLISHED(int, Num);
  int Max() const { return max_; }  // as many as the bag takes

  static void Describe(engine::TypeInfo<ObservableSingleItem>& type);

 private:
  int64_t id_ = 0;
  int max_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
