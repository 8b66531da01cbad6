#include "features/guide/lesson/ClaimInfo.h"

#include "engine/types/TypeInfo.h"

namespace Tolvane::Mirel::Guide::DataModel {

void ConversationRole::Describe(engine::TypeInfo<ConversationRole>& type) {
  FIELDS(roleSN, name, depth, imgIconResPath);
}
void StageInfo::Describe(engine::TypeInfo<StageInfo>& type) { FIELDS(allowQuickOpen); }
void ClaimInfo::Describe(engine::TypeInfo<ClaimInfo>& type) { FIELDS(role, stage, defaultBGM); }

}  // namespace Tolvane::Mirel::Guide::DataModel
