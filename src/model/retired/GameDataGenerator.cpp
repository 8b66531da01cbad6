#include "model/retired/GameDataGenerator.h"

#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"
#include "engine/files/Files.h"

namespace Tolvane::Mirel::Data::Entity {

using engine::Files;
namespace Text = engine::Text;

// The file

std::string GameDataGenerator::GetFilePath(const std::string& name) const {
  const auto isAllowed = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
  if (name.empty() || !std::ranges::all_of(name, isAllowed)) throw std::invalid_argument("no table's name: " + name);
  const std::string path = fmt::format("{}/{}.csv", Files::PersistentPath(), name);
  if (Files::Exists(path)) return path;
  const std::string shipped = fmt::format("{}/ClientExel/{}.csv", Files::ShippedPath(), name);
  if (!Files::Copy(shipped, path)) throw std::runtime_error("cannot copy " + shipped);
  return path;
}

DataTable GameDataGenerator::OpenCSV(const std::string& filePath) const {
  const auto text = ReadTextFile(filePath);
  if (!text) throw std::runtime_error("cannot open " + filePath);
  const std::vector<std::string> lines = LinesOf(*text);
  DataTable table;
  if (lines.empty()) return table;
  table.Columns = Text::Split(lines[0].substr(0, lines[0].find_last_not_of(',') + 1), ",");

  for (size_t i = 1; i < lines.size(); ++i) {
    DataTable::Row row = Text::Split(lines[i], ",");
    if (Text::Trim(row[0]).empty()) break;
    if (row.size() < table.Columns.size()) {
      UtilLog::LogError("数据行 不完整：{}", lines[i]);
      break;
    }
    row.resize(table.Columns.size());
    table.Rows.push_back(std::move(row));
  }
  table.DefaultView = table.Rows;
  std::ranges::stable_sort(table.DefaultView, {}, [](const DataTable::Row& row) -> auto& { return row[0]; });
  return table;
}

// Cells

namespace {

template <class Number>
Number Needed(std::optional<Number> number, std::string_view cell) {
  if (!number) throw std::invalid_argument("no number: " + std::string(cell));
  return *number;
}

}  // namespace

int64_t GameDataGenerator::ToLong(std::string_view value) const {
  return Text::Trim(value).empty() ? 0 : Needed(Text::ToInt64(value), value);
}
int GameDataGenerator::ToInt(std::string_view value) const {
  return Text::Trim(value).empty() ? 0 : Needed(Text::ToInt(value), value);
}
std::string GameDataGenerator::ToString(std::string_view value) const {
  return Text::Trim(value).empty() ? "" : std::string(value);
}

bool GameDataGenerator::ToBoolean(std::string_view value) const {
  const std::string word = Text::Lower(Text::Trim(value));
  if (word != "true" && word != "false") throw std::invalid_argument("neither true nor false: " + std::string(value));
  return word == "true";
}

std::string GameDataGenerator::TableOf(const char* rowType) {
  constexpr size_t kEnding = 9;
  const std::string name = engine::ReadableTypeName(rowType);
  const std::string last = name.substr(name.rfind(':') + 1);
  return last.size() > kEnding ? last.substr(0, last.size() - kEnding) : "";
}

}  // namespace Tolvane::Mirel::Data::Entity
