// The plain chapter records of the level selection.
#pragma once

#include <map>
#include <string>

#include "model/NotifyingRecord.h"

namespace Tolvane {

class ChapterInfo : public NotifyingRecord {
 public:
  ChapterInfo() = default;
  template <class ProgressChapter>
  explicit ChapterInfo(const ProgressChapter& chapter)
      : ID_(std::to_string(chapter.ID)), chapterCount_(chapter.ChapterCount) {}

  NOTIFYING(std::string, ID);
  NOTIFYING(int, chapterCount);
};

struct ChapterOutput {};

struct ChapterData {
  std::map<int, std::string> levels;
  std::string chapterName;
  int chapterID = 0;
};

}  // namespace Tolvane
