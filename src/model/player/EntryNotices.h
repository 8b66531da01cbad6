// Notices that are shown at sign-in.
#pragma once

#include <memory>
#include <string>

namespace Tolvane::Mirel::Data::Entity {

struct GameEntryNotice {
  std::string title, content;
};

struct ZoneEntryNotice {
  std::string title, content, GameType;
  int Popup = 0;  // 1: it opens by itself
  int Sort = 0;   // place in the list
  int ID = 0;
};

struct ZoneEntryNotice_IComparer {  // none comes before all others
  static int Compare(const ZoneEntryNotice* sX, const ZoneEntryNotice* sY);
};

}  // namespace Tolvane::Mirel::Data::Entity
