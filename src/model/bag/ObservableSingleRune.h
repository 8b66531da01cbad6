// One rune of the player.
#pragma once

#include <vector>

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace mosaicmod {
class MosaicRune;
}

namespace Tolvane::Mirel::Data::Entity {

class ObservableSingleRune : public PropertyChangeedObservable {
 public:
  ObservableSingleRune() = default;
  explicit ObservableSingleRune(const mosaicmod::MosaicRune& mosaicRune);
  ObservableSingleRune(int64_t fakeid, int64_t kindid, int level, int64_t exp, bool isLock, int breakCount,
                       int promote);
  void UpdateObservableSingleRune(const mosaicmod::MosaicRune& mosaicRune);  // tells once

  int64_t ID() const { return id_; }
  int64_t RuneId() const { return KindId_; }  // the same as:
  KEPT(int64_t, KindId);                      // its row in the rune table
  PUBLISHED(int, Level);
  PUBLISHED(int64_t, Exp);
  PUBLISHED(int, LevelMax);
  PUBLISHED(bool, IsLock);
  PUBLISHED(int, BreakCount);
  PUBLISHED(int, Promote);

  // Where it is mounted
  PUBLISHED(int64_t, SvID);  // 0: nowhere
  PUBLISHED(int, InSvSlotIndex);

  // Attributes: types and values stand in step. The random ones are there once it has been identified.
  KEPT_LIST(int, RandomAttrTypes);
  KEPT_LIST(int, RandomAttrValues);
  KEPT_LIST(int, InnerAttrTypes);
  KEPT_LIST(int, InnerAttrValues);

  static void Describe(engine::TypeInfo<ObservableSingleRune>& type);

 private:
  void Fill(const mosaicmod::MosaicRune& mosaicRune);

  int64_t id_ = 0;
  int64_t suit_ = 0;  // given by the identification
};

}  // namespace Tolvane::Mirel::Data::Entity
