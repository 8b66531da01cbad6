#include "config/UtilCsvReader.h"

#include <algorithm>
#include <istream>
#include <iterator>

#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane {

namespace {

using Pieces = std::vector<std::string_view>;

// Returns at most `most` pieces and ignores the rest.
void Split(std::string_view text, char separator, Pieces& pieces, size_t most = -1) {
  pieces.clear();
  while (pieces.size() < most) {
    size_t end = text.find(separator);
    pieces.push_back(text.substr(0, end));
    if (end == text.npos) return;
    text.remove_prefix(end + 1);
  }
}
Pieces Split(std::string_view text, char separator) {
  Pieces pieces;
  Split(text, separator, pieces);
  return pieces;
}

// Normalises line ends: CR becomes LF, and two line ends in a row become one.
void JoinLineEnds(std::string& text) {
  std::ranges::replace(text, '\r', '\n');
  size_t kept = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    text[kept++] = text[i];
    if (text[i] == '\n' && i + 1 < text.size() && text[i + 1] == '\n') ++i;
  }
  text.resize(kept);
}

}  // namespace

UtilCsvReader::UtilCsvReader(std::string text) : text_(std::move(text)) { initText(); }

UtilCsvReader::UtilCsvReader(std::istream* file) {
  if (!file) return;
  text_.assign(std::istreambuf_iterator<char>(*file), {});
  initText();
}

void UtilCsvReader::initText() {
  JoinLineEnds(text_);
  Pieces lines = Split(text_, '\n');
  if (lines[0].starts_with("\xEF\xBB\xBF")) lines[0].remove_prefix(3);
  if (lines.size() < 2) {
    UtilLog::LogError("表太短>>\n{}", lines.size());
    UtilLog::LogError(text_);
    return;
  }
  Pieces columns = Split(lines[0], ',');
  for (size_t i = 0; i < columns.size(); ++i) {
    std::string name(columns[i]);
    if (key_.Contains(name))
      UtilLog::LogError("表中有相同重复字段>>\n{}", lines[0]);
    else if (!name.empty())
      key_.Set(name, static_cast<int>(i));
  }
  for (size_t i = 3; i < lines.size(); ++i) {
    if (!lines[i].empty() && !lines[i].starts_with(",,")) rows_.push_back(lines[i]);
  }
}

void UtilCsvReader::destroy() {
  searchs_.Clear();
  rows_ = {};
  key_.Clear();
  text_ = {};
}

// Rows as texts

std::vector<UtilCsvReader::Row> UtilCsvReader::searchs(Cells cells) {
  std::vector<Row> rows;
  for (std::string_view line : Find(cells)) rows.push_back(ToRow(line));
  return rows;
}

std::optional<UtilCsvReader::Row> UtilCsvReader::search(Cells cells) {
  const Lines& found = Find(cells);
  return found.empty() ? std::nullopt : std::optional(ToRow(found[0]));
}

std::vector<UtilCsvReader::Row> UtilCsvReader::getTable() const {
  std::vector<Row> rows;
  for (std::string_view line : rows_) rows.push_back(ToRow(line));
  return rows;
}

const UtilCsvReader::Lines& UtilCsvReader::Find(Cells cells) {
  static const Lines none;
  std::vector<std::pair<size_t, std::string>> wanted;
  std::string search;
  for (const Cell& cell : cells) {
    const int* column = key_.Find(cell.column);
    if (!column) {
      engine::Log::Error("参数中出现的未找到的字段 {}", cell.column);
      return none;
    }
    wanted.emplace_back(*column, cell.value.Text());
    search += fmt::format("{},{},", cell.column, wanted.back().second);
  }
  if (wanted.empty()) return none;
  if (const Lines* known = searchs_.Find(search)) return *known;

  Lines found;
  Pieces has;
  for (std::string_view line : rows_) {
    Split(line, ',', has);
    if (std::ranges::all_of(
            wanted, [&](const auto& cell) { return cell.first < has.size() && has[cell.first] == cell.second; })) {
      found.push_back(line);
    }
  }
  return searchs_.Set(search, std::move(found));
}

std::string_view UtilCsvReader::CellOf(std::string_view line, std::string_view column) const {
  const int* place = key_.Find(column);
  Pieces cells;
  if (place) Split(line, ',', cells, *place + 1);
  return place && cells.size() > static_cast<size_t>(*place) ? cells[*place] : "";
}

UtilCsvReader::Row UtilCsvReader::ToRow(std::string_view line) const {
  Row row;
  Pieces cells = Split(line, ',');
  for (const auto& [name, column] : key_) {
    if (static_cast<size_t>(column) < cells.size()) row.Set(name, std::string(cells[column]));
  }
  return row;
}

// Rows as records

namespace {

bool IsNothing(std::string_view cell) { return cell.empty() || cell == "#"; }

using Reading = std::optional<Value>;  // nullopt: the cell is malformed

template <auto Read>
Reading Number(std::string_view cell) {
  if (IsNothing(cell)) return 0;
  auto number = Read(cell);
  return number ? Reading(*number) : std::nullopt;
}
Reading Flag(std::string_view cell) { return cell == "1"; }
Reading Text(std::string_view cell) { return cell; }

template <auto Read>
Reading List(std::string_view cell) {
  Value::List list;
  if (IsNothing(cell)) return list;
  for (std::string_view piece : Split(cell, '|')) {
    Reading item = Read(piece);
    if (!item) return std::nullopt;
    list.push_back(std::move(*item));
  }
  return list;
}
Reading Lists(std::string_view cell) {
  Value::List lists;
  for (std::string_view group : Split(cell, '#')) {
    if (!group.empty()) lists.push_back(*List<Text>(group));
  }
  return lists;
}

std::string ShortName(const engine::Type& type) { return type.Name().substr(type.Name().find_last_of(".:") + 1); }

using Rule = Reading (*)(std::string_view cell);
Rule RuleOf(const engine::FieldKind& field) {
  using engine::KindOf;
  static const std::pair<const engine::FieldKind*, Rule> rules[] = {
      {&KindOf<int32_t>(), Number<engine::Text::ToInt64>},
      {&KindOf<int64_t>(), Number<engine::Text::ToInt64>},
      {&KindOf<uint64_t>(), Number<engine::Text::ToInt64>},
      {&KindOf<float>(), Number<engine::Text::ToFloat>},
      {&KindOf<bool>(), Flag},
      {&KindOf<std::string>(), Text},
      {&KindOf<std::vector<int64_t>>(), List<Number<engine::Text::ToInt64>>},
      {&KindOf<std::vector<std::string>>(), List<Text>},
      {&KindOf<std::vector<std::vector<std::string>>>(), Lists},
  };
  for (const auto& [kind, rule] : rules) {
    if (kind == &field) return rule;
  }
  return nullptr;
}

bool setFieldValue(const engine::TypeMember& field, Rule rule, void* row, std::string_view cell) {
  Reading value = rule(cell);
  return value && field.Set(row, *value);
}

}  // namespace

void UtilCsvReader::Fill(const engine::Type& type, const Lines& lines,
                         const std::function<void*(size_t line)>& record) const {
  struct Step {
    const engine::TypeMember* field;
    Rule rule;
    std::string name;  // of the column
    size_t column;
  };
  std::vector<Step> steps;
  size_t width = 0;
  for (const engine::TypeMember& field : type.Members()) {
    std::string name = field.name + fieldNameEndStr;
    if (!key_.Contains(name)) name = field.name;
    const int* column = key_.Find(name);
    Rule rule = column && field.IsField() ? RuleOf(*field.type) : nullptr;
    if (!rule) continue;
    steps.push_back({&field, rule, name, static_cast<size_t>(*column)});
    width = std::max(width, steps.back().column + 1);
  }

  Pieces cells;
  for (size_t i = 0; i < lines.size(); ++i) {
    void* row = record(i);
    Split(lines[i], ',', cells, width);
    for (const Step& step : steps) {
      if (step.column >= cells.size() || setFieldValue(*step.field, step.rule, row, cells[step.column])) continue;
      std::string place = fmt::format("{}/{} = {}", ShortName(type), step.name, cells[step.column]);
      engine::Log::Error("a cell cannot be read: {}", place);
      UtilLog::LogError(key_.Contains("id") ? fmt::format("{}//{}", CellOf(lines[i], "id"), place) : place);
    }
  }
}

std::string UtilCsvReader::Turned(std::string_view names, std::string_view cells) const {
  Row fields;
  for (const Row& row : getTable()) {
    const std::string *name = row.Find(names), *cell = row.Find(cells);
    if (name && cell && !fields.Contains(*name)) fields.Set(*name, *cell);
  }
  std::string header = "-", row = "-";  // a first cell, since rows that begin with ",," are skipped
  for (const auto& [name, cell] : fields) {
    header += "," + name;
    row += "," + cell;
  }
  return header + "\n-\n-\n" + row;
}

}  // namespace Tolvane
