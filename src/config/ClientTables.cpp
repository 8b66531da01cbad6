#include "config/ClientTables.h"

#include <charconv>

#include "engine/core/Services.h"

namespace Tolvane {

std::optional<int64_t> PlainNumber(std::string_view text) {
  int64_t number = 0;
  auto [end, error] = std::from_chars(text.begin(), text.end(), number);
  if (error != std::errc() || end != text.end()) return std::nullopt;
  bool padded = text[text[0] == '-'] == '0' && text != "0";
  return padded ? std::nullopt : std::optional(number);
}

bool RowIndex::Add(std::string_view key, const void* row) {
  if (key.empty()) return false;
  const void*& place = rows_[key];
  if (place) return false;
  place = row;
  return true;
}

ClientTable::ClientTable(const TableInfo& info, UtilCsvReader* reader) {
  if (!reader) return;
  UtilCsvReader::Lines lines;
  if (info.hasEditions) {
    lines = reader->Find({{"channel_group", 0}});
    const auto& own = reader->Find({{"channel_group", ManagerCsv::channel_group()}});
    lines.insert(lines.end(), own.begin(), own.end());
  }
  if (lines.empty()) lines = reader->All();

  const engine::Type& type = info.rowType();
  reader->Fill(type, lines, [&](size_t) {
    void* row = records.emplace_back(type.MakeRecord()).get();
    rows.push_back(row);
    return row;
  });
  const engine::TypeMember* number = info.isNumbered ? type.Find(info.key) : nullptr;
  for (size_t i = 0; i < rows.size(); ++i) {
    const std::string key = number ? number->Get(rows[i])->Text() : std::string(reader->CellOf(lines[i], info.key));
    if (byKey.Add(key, rows[i])) firsts.push_back(rows[i]);
  }
}

const void* FindRow(const ClientTable& table, int64_t id) { return table.byKey.Find(id); }

void ManagerCsv::Tables::ForgetTexts() {
  for (auto& reader : readers_) reader.reset();
}

const ClientTable& ManagerCsv::Tables::Table(int number) {
  std::unique_ptr<ClientTable>& table = tables_[number];
  if (!table) {
    table = std::make_unique<ClientTable>(kTables[number], readers_[number].get());
    readers_[number].reset();
  }
  return *table;
}

}  // namespace Tolvane
