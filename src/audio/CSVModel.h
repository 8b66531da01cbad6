// Reads an audio table from its text: names, types and notes of the columns in the first three lines, then the rows.
#pragma once

#include <string>
#include <vector>

#include "audio/AudioManager.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class AudioManager::CSVModel {
 public:
  static CSVModel& GetInstance();

  void SetData(const std::vector<std::string>& lines);  // a line that begins with "," is the last one
  int GetCollIdxByName(const std::string& name) const;  // -1: there is none
  std::string GetData(int col, int row) const;          // "" outside the table
  int GetLineCount() const { return lineCount; }        // rows; -1 until there are data

 private:
  std::vector<std::string> colName, dataType, annotation;
  std::vector<std::vector<std::string>> data;
  int lineCount = -1;
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
