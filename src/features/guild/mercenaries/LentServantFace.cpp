#include "features/guild/mercenaries/LentServantFace.h"

#include "features/servants/ServantIcons.h"
#include "features/teams/selection/ServantPrefab.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;

void LentServantFace::SetServant(int64_t id, int fashion, int level, int rank, int star) {
  ServantPrefab::DrawPhoto(photo, specialPhoto, id, fashion);
  SetText(Lv, fmt::format("Lv.{}", level));
  SetSpriteName(Rank, UIUtil::GetServantRank(rank));
  for (int i = 0; i < Star->ChildCount(); ++i)
    SetSpriteName(ChildAt<engine::Sprite>(Star, i), i < star ? "Icon_Astrolabe_Star_1" : "Icon_Astrolabe_Star_2");
}

void LentServantFace::SetWeapon(int64_t id, int promoteLevel, int skin) {
  weaponIcon->SetWpIconInfo(id, promoteLevel, skin, true);
  Hide(weaponIcon->btn);
}

void LentServantFace::Describe(engine::TypeInfo<LentServantFace>& type) {
  FIELDS(photo, specialPhoto, Star, Rank, Lv, weaponIcon);
}

}  // namespace Tolvane
