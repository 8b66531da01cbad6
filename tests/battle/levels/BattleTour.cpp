#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/units/MngrData.h"
#include "support/SampleBattle.h"
#include "tour/Tour.h"
#include "ui/teams/TeamSteps.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::Playmode;

void StartBattle(Player& player) {
  for (const char* control : {"Adventure", "2-2", "Choose team"}) player.Tap(control);
  TeamSteps::Pick(player, {TeamSteps::kEilin, TeamSteps::kMia});
  player.Tap("Fight!");
  player.WaitUntil([] { return PlayModeMngr::CurrentMode()->GetState() == PlayModeState::CoreCombat; }, "the fight",
                   20);
}

Step PlayUntilZone(int zoneIdx) {
  return [zoneIdx](Player& player) {
    MngrData::instance().SetAutoCombatMode(MngrData::AutoCombat::Automatic);
    const auto zone = Mirel::Level::BattleFieldManager::GetInstance().FindZone(0, zoneIdx);
    player.WaitUntil([&] { return zone->IsInBattler(); }, "the zone's fight", 90);
  };
}

void Quit(Player&) { PlayModeMngr::CurrentMode()->OnCombatExit(); }

void PlayOn(Player& player) {
  player.WaitFor("Tap to go on", 120);
  player.Tap("Tap to go on");
  player.Tap("Continue");
  player.WaitUntil([] { return !PlayModeMngr::IsPlayModeInCoreCombat(); }, "the lobby", 20);
}

const Tour kBattle({
    {"BattleFirstZone", From::Lobby, {&StartBattle, PlayUntilZone(0), Wait(1.5f)}, {"BattleUI"}, {&Quit}},
    {"BattleBoss", From::Lobby, {&StartBattle, PlayUntilZone(1), Wait(1)}, {"BattleUI"}, {&PlayOn}},
});

}  // namespace
}  // namespace Tolvane::Touring
