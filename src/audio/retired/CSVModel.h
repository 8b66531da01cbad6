// Parses an audio table. The first three lines hold the columns' names, types and comments.
#pragma once

#include <string>
#include <vector>

#include "audio/AudioManager.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

class AudioManager::CSVModel {
 public:
  static CSVModel& GetInstance();

  void SetData(const std::vector<std::string>& lines);  // stops after a line that begins with ","
  int GetCollIdxByName(const std::string& name) const;  // -1 if there is none
  std::string GetData(int col, int row) const;          // "" outside the table
  int GetLineCount() const { return lineCount_; }       // number of rows; -1 without data

 private:
  std::vector<std::string> colName_, dataType_, annotation_;
  std::vector<std::vector<std::string>> data_;
  int lineCount_ = -1;
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
