// The screens that the player has opened.
// Incomplete: has no screen stack; it only records the calls.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::View::UIFrame {

class UISceneManager {
 public:
  static UISceneManager& getInstance() { return engine::Services::Get<UISceneManager>(); }

  void GoBackMainScene() { ++wentBack; }  // closes them all
  int wentBack = 0;

  void Dispose() {}       // a battle begins: the screens' objects go with the lobby scene
  void BackFromBattle();  // reopens the screen from which the battle was started
  int returnsFromBattle = 0;
};

}  // namespace Tolvane::Mirel::View::UIFrame
