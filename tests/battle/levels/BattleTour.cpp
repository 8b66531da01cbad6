#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/results/BattleEndings.h"
#include "battle/units/MngrData.h"
#include "support/Road.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::Playmode;

Step PlayUntilZone(int zoneIdx) {
  return [zoneIdx](Player& player) {
    MngrData::instance().SetAutoCombatMode(MngrData::AutoCombat::Automatic);
    const auto zone = Mirel::Level::BattleFieldManager::GetInstance().FindZone(0, zoneIdx);
    player.WaitUntil([&] { return zone->IsInBattler(); }, "the zone's fight", 90);
  };
}

void Quit(Player&) { PlayModeMngr::CurrentMode()->OnCombatExit(); }

void GuardTheLantern(Player& player) {
  constexpr int64_t kLevel = 3110002003;
  BattleEndings::Enter(player, PlayModeMngr::GetInstance().GetNewStoryLine(kLevel));
}

const Tour kBattle({
    {"BattleWard", From::Lobby, {&GuardTheLantern, PlayUntilZone(0), Wait(4)}, {"BattleUI"}, {&Quit}},
    {"BattleFirstZone", From::Lobby, {&Road::EnterBattle, PlayUntilZone(0), Wait(1.5f)}, {"BattleUI"}, {&Quit}},
    {"BattleBoss", From::Lobby, {&Road::EnterBattle, PlayUntilZone(1), Wait(1)}, {"BattleUI"}, {&Quit}},
});

}  // namespace
}  // namespace Tolvane::Touring
