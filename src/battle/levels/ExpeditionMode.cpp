#include "battle/levels/ExpeditionMode.h"

#include "proto/Reading.h"
#include "proto/csc.pb.h"

namespace Tolvane::Mirel::Playmode {

void ExpeditionMode::ExpeditionInfoStruct::UpdateForBattle(const cscmod::CscCombatInfo& reply,
                                                           const Selection& servants) {
  InBattleHP = reply.rolehp();
  auto energy = Energy.begin();
  for (int64_t servant : servants) {
    const auto place = std::ranges::find(reply.svcardids(), servant) - reply.svcardids().begin();
    if (servant != 0 && place < reply.svcardids_size())
      *energy++ = proto::At(reply.svenegys(), static_cast<int>(place));
  }
}

}  // namespace Tolvane::Mirel::Playmode
