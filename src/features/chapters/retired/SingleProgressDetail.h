// A chapter's progress as one observable record. Screens read it from ProgressDetail instead.
#pragma once

#include "config/RowTypes.h"
#include "features/chapters/retired/ChapterRecords.h"
#include "model/progress/LevelRecords.h"

namespace Tolvane {

class SingleProgressDetail_ : public NotifyingRecord {
 public:
  NOTIFYING(ChapterInfo, chapterInfo);
  NOTIFYING(const TypeCsvInstanceSet*, instanceSet);
  std::vector<LevelInfo> levelInfo;
  std::vector<const TypeCsvInstance*> instance;
};

struct SingleProgressInfo {};

}  // namespace Tolvane
