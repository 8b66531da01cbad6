// Levels, and what can be bought or taken each day.
#include "rules/UserInfoHelper.h"

#include "core/GUtilTime.h"
#include "engine/types/TypeInfo.h"
#include "model/ObservablePlayer.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {

bool UserInfoHelper::CanReceiveStamina() { return CanReceiveStamina(UserInfo::GetInstance().GetPlayer()); }

bool UserInfoHelper::CanReceiveStamina(const ObservablePlayer& player) {
  const struct {
    int from, to;  // hours of the edition's zone
    int64_t taken;
  } meals[] = {{8, 10, player.StaminaTime8()}, {12, 14, player.StaminaTime12()}, {18, 20, player.StaminaTime18()}};
  const int hour = GUtilTime::serverTimeLocalTime().Hour();
  for (const auto& meal : meals) {
    if (hour < meal.from || hour > meal.to) continue;
    const engine::DateTime taken = engine::DateTime::FromUnix(meal.taken);
    return taken.DayNumber() != GUtilTime::serverTimeFormat().DayNumber();
  }
  return false;
}

void UserInfoHelper::DescribeLevels(engine::TypeInfo<UserInfoHelper>&) {}

}  // namespace Tolvane::Mirel::Data::Entity
