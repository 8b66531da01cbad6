// Presses the controls of the developers' windows.
#pragma once

#include <string>
#include <vector>

#include "support/Player.h"

namespace Tolvane {

//   DevWindow editor(player, "Level editor");
//   editor.Press("Save");
//   editor.Press("tabs/Add");
//   DevWindow(player, "Level editor/Add").Press("Add a wave");
//
// A part that scrolls by itself is a window below its own. The test fails when there is no such window.
class DevWindow {
 public:
  DevWindow(Player& player, std::string name) : player_(player), name_(std::move(name)) {}

  void Press(const std::string& control);  // by the ids that lead to it

 private:
  Player& player_;
  std::string name_;
};

}  // namespace Tolvane
