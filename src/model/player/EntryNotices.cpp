#include "model/player/EntryNotices.h"

namespace Tolvane::Mirel::Data::Entity {

int ZoneEntryNotice_IComparer::Compare(const ZoneEntryNotice* sX, const ZoneEntryNotice* sY) {
  if (!sX) return -1;
  if (!sY) return 1;
  return sX->Sort < sY->Sort ? -1 : sX->Sort > sY->Sort;
}

}  // namespace Tolvane::Mirel::Data::Entity
