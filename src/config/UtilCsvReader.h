// Parses the text of a client table and fills records from its rows.
#pragma once

#include <functional>
#include <initializer_list>
#include <iosfwd>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/types/TypeRegistry.h"

namespace Tolvane {

// Line 1 has the column names, lines 2 and 3 are comments, and every other line is a row. Cells are separated by ","
// and cannot contain commas or line breaks. Lines that are empty or begin with ",," are skipped.
//
// A row type is a record whose described fields have the names of columns:
//   numbers  "" and "#" are 0            bool   only "1" is true
//   texts    unchanged                   lists  a|b, lists of lists a|b#c; "" and "#" are empty
// A missing or malformed cell leaves its field at the default.
class UtilCsvReader {
 public:
  explicit UtilCsvReader(std::string text);
  explicit UtilCsvReader(std::istream* file);  // null: no rows
  UtilCsvReader(const UtilCsvReader&) = delete;

  bool IsTable() const { return !key_.empty(); }  // false if the text has no columns

  using Row = OrderedMap<std::string, std::string>;  // cells by column; short rows lack the last ones
  struct Cell {
    std::string_view column;
    Value value;  // compared as text
  };
  using Cells = std::initializer_list<Cell>;  // {{"ID", "fox"}, {"point", "spawn"}}

  // The rows with all these cells, in file order. Results are cached.
  std::vector<Row> searchs(Cells cells);
  std::optional<Row> search(Cells cells);  // the first matching row
  template <class T>
  std::vector<T> searchsT(Cells cells) {
    return New<T>(Find(cells));
  }
  template <class T>
  std::optional<T> searchAndNew(Cells cells) {
    std::optional<T> row(std::in_place);
    if (!searchAndSet(*row, cells)) row.reset();
    return row;
  }
  template <class T>
  bool searchAndSet(T& row, Cells cells) {  // returns false if there is none
    const Lines& found = Find(cells);
    if (!found.empty()) Fill(engine::TypeOfRecord<T>(), {found[0]}, [&](size_t) { return &row; });
    return !found.empty();
  }

  std::vector<Row> getTable() const;
  template <class T>
  std::vector<T> getTableAndNew() const {
    return New<T>(rows_);
  }

  // For a table that lists the fields of one record: one column holds the names, another one the values.
  template <class T>
  std::optional<T> getAttribue(std::string_view names, std::string_view cells) const {
    if (!key_.Contains(names) || !key_.Contains(cells)) return std::nullopt;
    return UtilCsvReader(Turned(names, cells)).getTableAndNew<T>()[0];
  }

  std::string fieldNameEndStr;  // a field is read from the column with this suffix, if it exists

  // For callers that fill records of types known only at run time. Lines are unparsed rows.
  using Lines = std::vector<std::string_view>;
  const Lines& Find(Cells cells);
  const Lines& All() const { return rows_; }
  std::string_view CellOf(std::string_view line, std::string_view column) const;  // "" if missing
  void Fill(const engine::Type& type, const Lines& lines, const std::function<void*(size_t line)>& record) const;

  void destroy();  // releases the table

 private:
  void initText();
  Row ToRow(std::string_view line) const;
  std::string Turned(std::string_view names, std::string_view cells) const;  // transposed into a table of one row
  template <class T>
  std::vector<T> New(const Lines& lines) const {
    std::vector<T> rows(lines.size());
    Fill(engine::TypeOfRecord<T>(), lines, [&](size_t line) { return &rows[line]; });
    return rows;
  }

  std::string text_;
  OrderedMap<std::string, int> key_;  // column positions by name
  Lines rows_;
  OrderedMap<std::string, Lines> searchs_;  // results by search key
};

}  // namespace Tolvane
