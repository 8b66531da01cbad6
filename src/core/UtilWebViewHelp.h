// Opens web pages.
#pragma once

namespace Tolvane {

struct UtilWebViewHelp {
  static void Clear();  // closes those that lie over the game, without telling who opened them
};

}  // namespace Tolvane
