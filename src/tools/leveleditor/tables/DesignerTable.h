// Reads the designers' CSV files: three header lines, then rows whose cells are separated by commas, without quoting. A
// row without a first cell is skipped.
//
//   DesignerTable table(LevelDesignConfig::PlayerCfgFile());
//   if (table.IsMissing()) return UtilLog::LogError(...);
//   table.ReadInto(settings, &DesignerRow::Int, [](const DesignerRow& row) {
//     return PlayerAblitySetting{.gameTime = row.Int(1), .rmbLevel = row.Int(2), .roleLevel = row.Int(3)};
//   });
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Tolvane::LevelDesign {

// These throw for a cell that is missing or is no such number; the table then skips the row and logs file and line.
class DesignerRow {
 public:
  explicit DesignerRow(std::vector<std::string> cells) : cells_(std::move(cells)) {}

  const std::string& Cell(size_t column) const;
  int Int(size_t column) const;
  int64_t Int64(size_t column) const;
  float Float(size_t column) const;
  float Rate(size_t column) const;  // a whole number in units of 1/10000

  size_t size() const { return cells_.size(); }

 private:
  std::vector<std::string> cells_;
};

class DesignerTable {
 public:
  explicit DesignerTable(const std::string& file);

  bool IsMissing() const { return isMissing_; }  // also when it has less than four lines
  size_t LineCount() const { return lineCount_; }
  const std::vector<std::string>& Titles() const { return titles_; }  // the cells of the first line

  // Reads the sound rows in their order. What `read` throws costs its row.
  void ForEach(const std::function<void(const DesignerRow& row)>& read) const;
  // Keeps each row's record under the key in its first cell. A repeated key is skipped and logged.
  template <class Records, class Key, class Read>
  void ReadInto(Records& records, Key (DesignerRow::*key)(size_t) const, Read read) const {
    ForEach([&](const DesignerRow& row) {
      const Key id = (row.*key)(0);
      if (records.Contains(id)) RefuseKey(row.Cell(0));
      records.Set(id, read(row));
    });
  }

 private:
  struct Line {
    int number;
    DesignerRow row;
  };
  [[noreturn]] static void RefuseKey(const std::string& key);

  std::string file_;
  std::vector<std::string> titles_;
  std::vector<Line> lines_;
  size_t lineCount_ = 0;
  bool isMissing_ = true;
};

}  // namespace Tolvane::LevelDesign
