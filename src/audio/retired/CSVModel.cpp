#include "audio/retired/CSVModel.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

AudioManager::CSVModel& AudioManager::CSVModel::GetInstance() { return engine::Services::Get<CSVModel>(); }

void AudioManager::CSVModel::SetData(const std::vector<std::string>& lines) {
  using Cells = std::vector<std::string>;
  auto cells = [&](size_t line) { return line < lines.size() ? engine::Text::Split(lines[line], ",") : Cells(); };
  colName = cells(0);
  dataType = cells(1);
  annotation = cells(2);
  data.clear();
  lineCount = -1;
  if (lines.size() <= 3) return;
  for (size_t line = 3; line < lines.size(); ++line) {
    data.push_back(cells(line));
    data.back().resize(colName.size());
    if (lines[line].starts_with(",")) break;
  }
  lineCount = static_cast<int>(data.size());
  UtilLog::Log("==audio csv data row len: {}", lineCount);
  UtilLog::Log("==audio csv data col len: {}", colName.size());
}

int AudioManager::CSVModel::GetCollIdxByName(const std::string& name) const {
  auto found = name.empty() ? colName.end() : std::ranges::find(colName, name);
  return found == colName.end() ? -1 : static_cast<int>(found - colName.begin());
}

std::string AudioManager::CSVModel::GetData(int col, int row) const {
  bool known = row >= 0 && row < lineCount && col >= 0 && col < static_cast<int>(colName.size());
  return known ? data[row][col] : "";
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
