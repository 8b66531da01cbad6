// The stack of what the back key closes.
#pragma once

#include <optional>
#include <vector>

#include "core/Function.h"
#include "core/Provided.h"
#include "engine/core/Services.h"

namespace Tolvane {

class UIAlert;

// Panels and windows only override BackAction; their bases push what it returns when they open, and withdraw it when
// they close. AddCloseAction and RemoveAction are for scripts, which pop whatever lies on top.
class UIWindowsManager : public engine::Object {
 public:
  using CloseAction = Function;
  enum class GameState { GameStateNone, GameStateLogin, GameStateUI, GameStateInBattle };

  static UIWindowsManager& GetInstance() { return engine::Services::Get<UIWindowsManager>(); }

  // Pushes the action of a window or panel, unless that is open and has one already. It counts only while the window's
  // object is active, so what closes together with its screen leaves nothing behind.
  void Open(Ref<engine::Component> window, CloseAction closeAction);
  void OpenLocked(Ref<engine::Component> window);  // on this one the key asks whether to leave the game
  void Close(const engine::Component& window);     // withdraws it, wherever it lies

  void AddCloseAction(CloseAction closeAction) { closeActions_.push_back({std::move(closeAction), {}}); }
  void RemoveAction();                       // pops the top action, whoever pushed it
  void ClearActions();                       // when a scene is left
  int Count() const;                         // of the actions that wait
  Ref<engine::Component> TopWindow() const;  // whose action is next; null if a script has pushed that
  static bool OpensByItself(const Ref<engine::Component>& window);  // a reward, a level-up, a notice or a question

  void DoCloseAction();          // the back key, first for an open list; with nothing left to close it asks to leave
  void CloseAllAndGoBackMain();  // runs all actions but the bottom one

  // Shows a window by the network box's camera, since that draws over all others.
  void PutAboveAll(Ref<SceneObject> window);

  void ChangeGameState(GameState gameState) { currentState = gameState; }
  GameState currentState = GameState::GameStateNone;

  static inline Provided<bool()> ShowQuitPanel, IsQuitPanelShown;  // the lobby's way to ask

  static void Describe(engine::TypeInfo<UIWindowsManager>& type);

 private:
  struct Entry {
    CloseAction action;
    std::optional<Ref<engine::Component>> window;  // none if a script has pushed it
    bool isLocked = false;                         // it has no action
    bool Waits() const;
  };

  bool IsHeld() const;
  bool HasWayBack() const;
  void RunTopAction();
  std::vector<Entry>::const_iterator Top() const;  // the last one that waits

  void AskToExit();
  bool IsLeaving() const;  // it has asked, and the player has not answered

  std::vector<Entry> closeActions_;
  Ref<UIAlert> exitQuestion_;
  std::vector<Ref<SceneObject>> aboveAll_;
};

}  // namespace Tolvane
