// How far the player is with one level.
#pragma once

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleLevel : public PropertyChangeedObservable {
 public:
  ObservableSingleLevel() = default;
  ObservableSingleLevel(int64_t id, bool isClear, int battleCount, int resetCount, bool unLocok, bool canSweep)
      : UnLocok_(unLocok),
        IsClear_(isClear),
        CanSweep_(canSweep),
        BattleCount_(battleCount),
        ResetCount_(resetCount),
        id_(id) {}

  int64_t ID() const { return id_; }
  PUBLISHED(bool, UnLocok);  // open to the player
  PUBLISHED(bool, IsClear);
  PUBLISHED(bool, CanSweep);
  PUBLISHED(int, BattleCount);  // today
  PUBLISHED(int, ResetCount);   // of that, today

  static void Describe(engine::TypeInfo<ObservableSingleLevel>& type);

 private:
  int64_t id_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
