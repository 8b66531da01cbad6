/*
 * Reads a CSV file whole on construction and later hands its data rows to a callback. Cells that
 * cannot be read and repeated keys are reported by throwing, and the catch in ForEach turns that
 * into a log entry and a skipped row. A DesignerRow used outside ForEach throws to its caller
 * instead.
 */
#include "tools/leveleditor/tables/DesignerTable.h"

#include <stdexcept>

#include "config/StreamingAssetReader.h"
#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "tools/leveleditor/tables/TableConfig.h"

namespace Tolvane::LevelDesign {
namespace {

namespace Text = engine::Text;

constexpr size_t kHeaderLines = 3;

template <class Number>
Number Needed(std::optional<Number> number, const std::string& cell, size_t column) {
  if (!number) throw std::runtime_error(fmt::format("\"{}\" in column {} is no such number", cell, column));
  return *number;
}

}  // namespace

const std::string& DesignerRow::Cell(size_t column) const {
  if (column >= cells_.size()) throw std::runtime_error(fmt::format("there is no column {}", column));
  return cells_[column];
}

int DesignerRow::Int(size_t column) const { return Needed(Text::ToInt(Cell(column)), Cell(column), column); }
int64_t DesignerRow::Int64(size_t column) const { return Needed(Text::ToInt64(Cell(column)), Cell(column), column); }
float DesignerRow::Float(size_t column) const { return Needed(Text::ToFloat(Cell(column)), Cell(column), column); }
// The cast comes before the division so that the fraction survives: 2500 gives 0.25.
float DesignerRow::Rate(size_t column) const { return static_cast<float>(Int(column)) / TableConfig::BaseRate; }

DesignerTable::DesignerTable(const std::string& file) : file_(file) {
  // A file that cannot be loaded is treated as empty text and so ends up as missing.
  const std::vector<std::string> all =
      LinesOf(StreamingAssetReader::getInstance().LoadFileByFullPath(file).value_or(""));
  for (size_t i = 0; i < all.size(); ++i) {
    // Blank lines do not count towards the headers, but i still advances, so the logged number is
    // the line's place in the file.
    if (all[i].empty()) continue;
    std::vector<std::string> cells = Text::Split(all[i], ",");
    ++lineCount_;
    // The second and third header lines are counted but not kept.
    if (lineCount_ == 1)
      titles_ = std::move(cells);
    else if (lineCount_ > kHeaderLines && !cells.front().empty())
      lines_.push_back({static_cast<int>(i) + 1, DesignerRow(std::move(cells))});
  }
  isMissing_ = lineCount_ <= kHeaderLines;
}

void DesignerTable::ForEach(const std::function<void(const DesignerRow&)>& read) const {
  for (const Line& line : lines_) {
    try {
      // What the callback stored before it threw stays stored; only the rest of its work for this
      // row is lost.
      read(line.row);
    } catch (const std::exception& fault) {
      UtilLog::LogError("{}:{}: {}; the row is skipped", file_, line.number, fault.what());
    }
  }
}

// Throwing leaves ReadInto before it calls Set, so the first row under a key wins.
void DesignerTable::RefuseKey(const std::string& key) { throw std::runtime_error("the key " + key + " is taken"); }

}  // namespace Tolvane::LevelDesign
