// What the back key closes.
// Incomplete: it keeps no close actions, and nothing reads the game state.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

class UIWindowsManager {
 public:
  enum class GameState { GameStateNone, GameStateLogin, GameStateUI, GameStateInBattle };

  static UIWindowsManager& GetInstance() { return engine::Services::Get<UIWindowsManager>(); }

  void ClearActions() {}
  void ChangeGameState(GameState gameState) { currentState = gameState; }

  GameState currentState = GameState::GameStateNone;
};

}  // namespace Tolvane
