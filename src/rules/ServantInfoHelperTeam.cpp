// The team of a battle.
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/CurrentBattle.h"
#include "rules/PlayerScore.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane::Mirel::Data::Entity {

int64_t ServantInfoHelper::GetCombatscore() {
  int64_t sum = PlayerScore::GetPCS(UserInfo::GetInstance().GetPlayer().Level());
  const Playmode::IPlayMode* mode = Playmode::CurrentBattle::CurrentMode();
  if (!mode) return sum;

  const auto servants = mode->GetSelectedSvCardIDArr(), weapons = mode->GetSelectedWpCardIDArr(),
             owners = mode->GetSelectedSvBelongToRoleArr();
  for (size_t i = 0; i < servants.size(); ++i) {
    sum += owners[i] != 0 ? ServantPropertyInfo(servants[i], weapons[i], owners[i], true, false).SVCS
                          : ServantPropertyInfo(servants[i], weapons[i], false, false).SVCS;
  }
  return sum;
}

void ServantInfoHelper::DescribeTeam(engine::TypeInfo<ServantInfoHelper>& type) {
  STATICS(GetCombatscore, GetServantPropertyInfo, GetServantCombatPower, FindMaxCombatPowerWeapon);
}

}  // namespace Tolvane::Mirel::Data::Entity
