// The team of a battle.
#include "battle/levels/PlayModeMngr.h"
#include "engine/types/TypeInfo.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ServantInfoHelper.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::Data::Entity {

int64_t ServantInfoHelper::GetCombatscore() {
  int64_t sum = UIUtil::GetPCS(UserInfo::GetInstance().GetPlayer().Level());
  const Ref<Playmode::PlayModeMngr> modes = Playmode::PlayModeMngr::GetExistedInstance();
  const Playmode::IPlayMode* mode = modes ? modes->GetCurrPlayMode() : nullptr;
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
