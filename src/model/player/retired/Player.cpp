#include "model/player/retired/Player.h"

#include "engine/types/FieldKind.h"

namespace Tolvane::Mirel::Data::Entity {

int Player::Reset(const Row& arguments) {
  auto argument = arguments.begin();
  const auto take = [&]<class... T>(T&... fields) { (engine::KindOf<T>().Set(&fields, *argument++), ...); };
  take(ID, RoleID, RMB, Level, Gold, Exp, Vit, Vip, Vittime, Updatevittime, FreeGoldDrawTime, CDGoldDraw,
       FreeRMBDrawTime, BuyVitTime, BuyGoldTime, ResetExpedition);
  return 0;
}

}  // namespace Tolvane::Mirel::Data::Entity
