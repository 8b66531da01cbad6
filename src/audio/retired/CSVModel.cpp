#include "audio/retired/CSVModel.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

AudioManager::CSVModel& AudioManager::CSVModel::GetInstance() { return engine::Services::Get<CSVModel>(); }

void AudioManager::CSVModel::SetData(const std::vector<std::string>& lines) {
  using Cells = std::vector<std::string>;
  auto cells = [&](size_t line) { return line < lines.size() ? engine::Text::Split(lines[line], ",") : Cells(); };
  colName_ = cells(0);
  dataType_ = cells(1);
  annotation_ = cells(2);
  data_.clear();
  lineCount_ = -1;
  if (lines.size() <= 3) return;
  for (size_t line = 3; line < lines.size(); ++line) {
    data_.push_back(cells(line));
    data_.back().resize(colName_.size());
    if (lines[line].starts_with(",")) break;
  }
  lineCount_ = static_cast<int>(data_.size());
  UtilLog::Log("==audio csv data row len: {}", lineCount_);
  UtilLog::Log("==audio csv data col len: {}", colName_.size());
}

int AudioManager::CSVModel::GetCollIdxByName(const std::string& name) const {
  auto found = name.empty() ? colName_.end() : std::ranges::find(colName_, name);
  return found == colName_.end() ? -1 : static_cast<int>(found - colName_.begin());
}

std::string AudioManager::CSVModel::GetData(int col, int row) const {
  bool known = row >= 0 && row < lineCount_ && col >= 0 && col < static_cast<int>(colName_.size());
  return known ? data_[row][col] : "";
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
