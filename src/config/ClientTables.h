// The client tables as loaded by ManagerCsv. Only its own sources include this.
#pragma once

#include <unordered_map>

#include "config/AllRows.h"
#include "config/ManagerCsv.h"
#include "config/UtilCsvReader.h"

namespace Tolvane {

struct TableInfo {
  const char* name;
  const char* key;   // the key column
  bool hasEditions;  // some rows belong to one edition only
  bool isNumbered;   // keys compare as numbers, so 012 is 12; otherwise as text
  const engine::Type& (*rowType)();
};
extern const std::span<const TableInfo> kTables;  // made from tables.txt, in order of kTable in the row types

std::optional<int64_t> PlainNumber(std::string_view text);  // 12 for "12", nullopt for "012"

// A map by text. A number finds the entry of its decimal text without creating a string.
template <class T>
class ByKey {
 public:
  T& operator[](int64_t number) { return numbers_[number]; }
  T& operator[](std::string_view text) {
    auto number = PlainNumber(text);
    return number ? numbers_[*number] : texts_[std::string(text)];
  }
  const T* Find(int64_t number) const {
    auto place = numbers_.find(number);
    return place == numbers_.end() ? nullptr : &place->second;
  }
  const T* Find(std::string_view text) const {
    auto number = PlainNumber(text);
    return number ? Find(*number) : texts_.Find(text);
  }

 private:
  std::unordered_map<int64_t, T> numbers_;
  OrderedMap<std::string, T> texts_;
};

// Finds a row by key. Of several rows with one key the first one counts; an empty key finds nothing.
class RowIndex {
 public:
  bool Add(std::string_view key, const void* row);  // returns false if the key is taken or empty
  template <class Key>
  const void* Find(Key key) const {
    const void* const* row = rows_.Find(key);
    return row ? *row : nullptr;
  }

 private:
  ByKey<const void*> rows_;
};

// The rows of one table that apply to the running edition: the common ones, then its own.
struct ClientTable {
  ClientTable(const TableInfo& info, UtilCsvReader* reader);  // no reader: no rows

  std::vector<const void*> rows, firsts;  // all rows, and only those found by their key
  RowIndex byKey;
  std::vector<std::shared_ptr<void>> records;  // keep the rows alive
};

template <class Row>
using RowList = std::vector<const Row*>;

template <class Row>
RowList<Row> AsRows(const std::vector<const void*>& rows) {
  RowList<Row> typed;
  typed.reserve(rows.size());
  for (const void* row : rows) typed.push_back(static_cast<const Row*>(row));
  return typed;
}

// All tables from one load.
class ManagerCsv::Tables {
 public:
  Tables();

  const ClientTable& Table(int number);                                 // parses the table on first use
  UtilCsvReader* Reader(int number) { return readers_[number].get(); }  // null once the table is parsed
  void ForgetTexts();                                                   // keeps only parsed tables
  OrderedMap<std::string, std::unique_ptr<ClientTable>> effects;        // by column suffix

  // For queries whose return type selects the table:
  //   const TypeCsvItem* ManagerCsv::GetItem(int64_t id) { return tables_->Row(id); }
  template <class Key>
  auto Row(Key key) {
    return OneRow<Key>{*this, key};
  }
  auto All() { return AllRows{*this}; }

  // Caches the result of `make`, separately for each call site.
  template <class Make>
  const auto& Once(Make make) {
    static const char place = 0;
    using Answer = decltype(make());
    std::shared_ptr<void>& answer = answers_[&place];
    if (!answer) answer = {new Answer(make()), +[](void* made) { delete static_cast<Answer*>(made); }};
    return *static_cast<const Answer*>(answer.get());
  }

 private:
  template <class Key>
  struct OneRow {
    Tables& tables;
    Key key;
    template <class Row>
    operator const Row*() const {
      return static_cast<const Row*>(tables.Table(Row::kTable).byKey.Find(key));
    }
  };
  struct AllRows {
    Tables& tables;
    template <class Row>
    operator Rows<Row>() const {
      return tables.Once([this] { return AsRows<Row>(tables.Table(Row::kTable).rows); });
    }
    template <class Row>
    operator RowsById<Row>() const {
      const ClientTable& table = tables.Table(Row::kTable);
      return {tables.Once([&] { return AsRows<Row>(table.firsts); }), &table};
    }
  };

  std::vector<std::unique_ptr<UtilCsvReader>> readers_;
  std::vector<std::unique_ptr<ClientTable>> tables_;
  std::unordered_map<const void*, std::shared_ptr<void>> answers_;
};

}  // namespace Tolvane
