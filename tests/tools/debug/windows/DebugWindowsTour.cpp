#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "proto/activity_play.pb.h"
#include "support/Road.h"
#include "support/TestMessage.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const PlayerSetup kDeveloper{.developer = true};

// The sample's festival follows another rule.
void OpenFestivalOfRule3(Player&) {
  CurrentUser().getActivityPlay().SetActivityData(
      Mirel::Data::Entity::ActivityPlayModeData::FromRule3Data(MessageOf<apmod::R3Data>(
          "Floor: 2 MaxFloor: 3 Levels { LevelID: 50701 } Levels { LowLevel: true LevelID: 50702 LevelBuff: 6101 } "
          "Levels { LowLevel: true LevelID: 50703 LevelBuff: 6102 WinCount: 1 } "
          "Levels { LowLevel: true LevelID: 50704 LevelBuff: 6103 WinCount: 2 }")));
}

const Tour kDebugWindows({
    {"DeveloperMonsters",
     From::Lobby,
     {Tap("Tools"), Tap("Monsters"), &Road::EnterBattle, Wait(5)},
     {"DebugTools"},
     {},
     kDeveloper},
    {"DeveloperFestival",
     From::Lobby,
     {&OpenFestivalOfRule3, Tap("Tools"), Tap("Festival"), Wait(0.5f)},
     {"DebugActivity"},
     {},
     kDeveloper},
    {"DeveloperScene", From::Lobby, {Tap("Tools"), Tap("Scene"), Wait(0.5f)}, {"DebugScene"}, {}, kDeveloper},
});

}  // namespace
}  // namespace Tolvane::Touring
