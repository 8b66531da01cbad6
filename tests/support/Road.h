// The road from the main screen to a battle and back into the lobby, in steps that its tests and the tour share. Each
// leads on from the one before it, by touches alone.
#pragma once

#include <cstdint>
#include <initializer_list>

namespace Tolvane {

class Player;

namespace Road {

inline constexpr int64_t kTeam[] = {1001, 1002};  // the servants that the player picks

void OpenMap(Player& player);
void OpenLevel(Player& player);  // the first one that is open and not passed
void OpenTeam(Player& player);
void Pick(Player& player, std::initializer_list<const char*> servants);  // by name
void PickTeam(Player& player);                                           // both servants
void StartFight(Player& player);
void EnterBattle(Player& player);  // all of these, from the main screen

// How somebody fights.
struct Manner {
  double heeds = 1;         // the chance that he leaves ground which turns red under him
  double hesitates = 0.75;  // seconds until he does: a mouse has to come back from the buttons first
};
// Both last until the fight is decided.
void Fight(Player& player, const Manner& manner = {});  // with the attack button and both skills
void StandStill(Player& player);                        // touches nothing
void Quit(Player& player);                              // by the pause window

bool IsMarked(Vec3 place);  // by the red of a blow to come
bool IsAnyMarked();

void LeaveResult(Player& player);  // of a won battle
void FightAgain(Player& player);   // after a lost one
void GoHome(Player& player);       // from the map, where a battle ends

}  // namespace Road
}  // namespace Tolvane
