/*
 * Hands a servant's equipment flags to JasonUtil, which combines them into one number.
 */
#include "tools/leveleditor/tables/AblitySettings.h"

#include "net/JasonUtil.h"

namespace Tolvane::LevelDesign {

int ServantAblitySetting::GetCombinedEquips() const { return Mirel::Data::NetIO::JasonUtil::CombineEquip(eqList); }

}  // namespace Tolvane::LevelDesign
