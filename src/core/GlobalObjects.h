// Objects and numbers that screens all over the game share.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

class MainUIRoot;

struct GlobalObjects {
  static inline Ref<Tolvane::MainUIRoot> MainUIRoot;  // of the lobby, while it is there

  // The panel that is dragged page by page.
  static constexpr int list_count = 8, list_offset = 1000;  // pages; the width of one
  static int& list_current_index() { return engine::Services::Get<Page>().index; }

 private:
  struct Page {
    int index = 0;
  };
};

}  // namespace Tolvane
