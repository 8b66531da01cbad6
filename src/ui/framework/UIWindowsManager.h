// The stack of what the back key closes.
#pragma once

#include <vector>

#include "core/Function.h"
#include "engine/core/Services.h"

namespace Tolvane {

// A window pushes one action when it opens and pops one when it closes, by any route:
//   UIWindowsManager::GetInstance().AddCloseAction({this, &Mail::Close});
class UIWindowsManager : public engine::Object {
 public:
  using CloseAction = Function;
  enum class GameState { GameStateNone, GameStateLogin, GameStateUI, GameStateInBattle };

  static UIWindowsManager& GetInstance() { return engine::Services::Get<UIWindowsManager>(); }

  void AddCloseAction(CloseAction closeAction) { closeActions.push_back(std::move(closeAction)); }
  void RemoveAction();  // pops the top action, whoever pushed it
  void ClearActions() { closeActions.clear(); }
  int Count() const { return static_cast<int>(closeActions.size()); }

  void DoCloseAction();          // the back key
  void CloseAllAndGoBackMain();  // runs all actions but the bottom one

  void ChangeGameState(GameState gameState) { currentState = gameState; }
  GameState currentState = GameState::GameStateNone;

  static void Describe(engine::TypeInfo<UIWindowsManager>& type);

 private:
  void BackInLobby();
  void DropDeadActions();
  void RunTopAction();

  std::vector<CloseAction> closeActions;
};

}  // namespace Tolvane
