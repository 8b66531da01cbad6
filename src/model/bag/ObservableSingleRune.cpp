#include "model/bag/ObservableSingleRune.h"

#include "engine/types/TypeInfo.h"
#include "proto/common_info.pb.h"
#include "proto/mosaic.pb.h"

namespace Tolvane::Mirel::Data::Entity {

ObservableSingleRune::ObservableSingleRune(int64_t fakeid, int64_t kindid, int level, int64_t exp, bool isLock,
                                           int breakCount, int promote)
    : KindId_(kindid),
      Level_(level),
      Exp_(exp),
      IsLock_(isLock),
      BreakCount_(breakCount),
      Promote_(promote),
      id_(fakeid) {}

ObservableSingleRune::ObservableSingleRune(const mosaicmod::MosaicRune& mosaicRune) { Fill(mosaicRune); }

void ObservableSingleRune::UpdateObservableSingleRune(const mosaicmod::MosaicRune& mosaicRune) {
  Fill(mosaicRune);
  SelfChange();
}

void ObservableSingleRune::Fill(const mosaicmod::MosaicRune& mosaicRune) {
  id_ = mosaicRune.runeid();
  KindId_ = mosaicRune.dataid();
  Level_ = mosaicRune.level();
  Exp_ = mosaicRune.exp();
  IsLock_ = mosaicRune.islock();
  BreakCount_ = mosaicRune.breakcount();
  Promote_ = mosaicRune.promote();

  RandomAttrTypes_.clear();
  RandomAttrValues_.clear();
  if (!mosaicRune.has_dentifyitem()) return;  // the suit stays
  suit_ = mosaicRune.dentifyitem().suitid();
  for (const actionmod::AttributeItem& attribute : mosaicRune.dentifyitem().effectedattributes()) {
    RandomAttrTypes_.push_back(attribute.attrtype());
    RandomAttrValues_.push_back(attribute.attrvalue());
  }
}

void ObservableSingleRune::Describe(engine::TypeInfo<ObservableSingleRune>& type) {
  using Self = ObservableSingleRune;
  type.Property("ID", &Self::ID, nullptr).Property("RuneId", &Self::RuneId, nullptr);
  PROPERTY(KindId);
  PROPERTY(Level);
  PROPERTY(Exp);
  PROPERTY(LevelMax);
  PROPERTY(IsLock);
  PROPERTY(BreakCount);
  PROPERTY(Promote);
  PROPERTY(SvID);
  PROPERTY(InSvSlotIndex);
  PROPERTY(RandomAttrTypes);
  PROPERTY(RandomAttrValues);
  PROPERTY(InnerAttrTypes);
  PROPERTY(InnerAttrValues);
}

}  // namespace Tolvane::Mirel::Data::Entity
