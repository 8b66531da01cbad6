#include "model/ActivityPlayModeData.h"

namespace Tolvane::Mirel::Data::Entity {

// What the messages say of each rule is not kept yet.
#define FROM(Create, Message, type)                                            \
  ActivityPlayModeData::Ptr ActivityPlayModeData::Create(const Message&) {     \
    return std::make_shared<ActivityPlayModeData>(ActivityPlayModeType::type); \
  }
FROM(FromR1DataExtra, actionmod::R1DataExtra, ActivityPlayMode1)
FROM(FromR2DataExtra, actionmod::R2DataExtra, ActivityPlayMode2)
FROM(FromR3DataExtra, actionmod::R3DataExtra, ActivityPlayMode3)
FROM(FromR4DataExtra, actionmod::R4DataExtra, ActivityPlayMode4)
FROM(FromR5DataExtra, actionmod::R5DataExtra, ActivityPlayMode5)
#undef FROM

}  // namespace Tolvane::Mirel::Data::Entity
