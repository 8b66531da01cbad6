// How strong the player enters a battle. It follows from the tables and from the player's records.
#include "config/ManagerCsv.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "net/offline/OfflineBooks.h"
#include "net/requests/ActivityPlayRequests.h"
#include "net/requests/CombatRequests.h"
#include "net/requests/ExpeditionRequests.h"
#include "proto/combat_info.pb.h"
#include "proto/csc.pb.h"
#include "rules/ServantPropertyInfo.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

// The hero fights with the strength of the player's level, and with weapons as they have grown.
void Tell(combatmod::RoleCombatInfoProto& reply) {
  const auto* row = GameTables().GetCharacterLevelInfo(CurrentPlayer().Level());
  if (!row) return;
  reply.set_rolelv(static_cast<int>(row->ID));
  const int strength[] = {row->hp, row->physical_attack, row->magical_attack, row->physical_defense,
                          row->magical_defense};
  for (int i = 0; i < std::min<int>(std::size(strength), reply.commonattr_size()); ++i)
    reply.set_commonattr(i, strength[i]);
  constexpr int kPresent = -1;
  for (combatmod::ServantCombatInfo& each : *reply.mutable_svcombatinfo()) {
    const int64_t servant = each.svcardid(), weapon = each.svweaponcardid();
    if (!CurrentUser().GetServantInfo().GetObservableServantWeaponByID(servant, weapon)) continue;
    each.set_weaponpatk(static_cast<int>(ServantPropertyInfo::GetWeaponPhysicalATK(servant, weapon, kPresent)));
    each.set_weaponmatk(static_cast<int>(ServantPropertyInfo::GetWeaponMagicalATK(servant, weapon, kPresent)));
  }
}

template <class Request>
void TellStrength(const Request&, combatmod::RoleCombatInfoProto& reply) {
  Tell(reply);
}
void TellStrengthOfWalk(const GetCSCRoleInfo&, cscmod::CscCombatInfo& reply) {
  Tell(*reply.mutable_rolecombatinfoproto());
}

}  // namespace

void OfflineBooks::KeepStrength() {
  On(&TellStrength<Combat::GetRoleInfoLogic>);
  On(&TellStrength<GetActivityPlayRoleInfo>);
  On(&TellStrengthOfWalk);
}

}  // namespace Tolvane::Mirel::Data::NetIO
