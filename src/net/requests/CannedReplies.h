// What canned replies leave out, since it follows from the tables and from the player's records.
#pragma once

#include <cstdint>

namespace levelmod {
class BattleResult;
class SweepResult;
}  // namespace levelmod
namespace lootmod {
class LootResult;
}
namespace shopmod {
class BuyResult;
}
namespace Tolvane::Mirel::Playmode {
class IPlayMode;
}

namespace Tolvane::Mirel::Data::NetIO::CannedReplies {

// A won battle brings what the level's page lists, and takes its stamina.
void Complete(levelmod::BattleResult& reply, Playmode::IPlayMode& battle);
void Complete(lootmod::LootResult& reply, int64_t level);
void Complete(levelmod::SweepResult& reply, int64_t level, int times);  // the reply has one battle

// A purchase brings what the goods' page lists. A chest is opened at once.
void Complete(shopmod::BuyResult& reply, int64_t goods, int count);

// A won level of the expedition moves the player up in its ranking.
void CountExpeditionWin();

}  // namespace Tolvane::Mirel::Data::NetIO::CannedReplies
