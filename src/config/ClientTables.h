// What ManagerCsv has read of the client tables. Only its own sources need this.
#pragma once

#include <unordered_map>

#include "config/AllRows.h"
#include "config/ManagerCsv.h"
#include "config/UtilCsvReader.h"

namespace Tolvane {

struct TableInfo {
  const char* name;
  const char* key;   // the column by which rows are found
  bool hasEditions;  // some rows are for single editions
  bool isNumbered;   // rows are found by the number in their key: 012 is 12. In the others by the text of its cell
  const engine::Type& (*rowType)();
};
extern const std::span<const TableInfo> kTables;  // made from tables.txt, in order of kTable in the row types

std::optional<int64_t> PlainNumber(std::string_view text);  // of "12", not of "012"

// What belongs to a text. A number finds what belongs to its decimal text, without making that.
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

using RowList = std::vector<const void*>;

// Finds one row. The first one of a key counts, and an empty key finds nothing.
class RowIndex {
 public:
  bool Add(std::string_view key, const void* row);  // false: the key finds another row, or nothing
  template <class Key>
  const void* Find(Key key) const {
    const void* const* row = rows_.Find(key);
    return row ? *row : nullptr;
  }

 private:
  ByKey<const void*> rows_;
};

// The rows of one table that count in the running edition: the common ones, then its own.
struct ClientTable {
  ClientTable(const TableInfo& info, UtilCsvReader* reader);  // no reader: no rows

  RowList rows, firsts;  // all, and only those that their key finds
  RowIndex byKey;
  std::vector<std::shared_ptr<void>> records;
};

template <class Row>
Rows<Row> AsRows(const RowList& rows) {
  return {reinterpret_cast<const Row* const*>(rows.data()), rows.size()};  // all pointers are stored alike
}

// All that comes from one reading.
class ManagerCsv::Tables {
 public:
  Tables();

  const ClientTable& Table(int number);  // a table's text becomes rows when the first of them is wanted
  UtilCsvReader* Reader(int number) { return readers_[number].get(); }  // none once it has become rows
  void ForgetTexts();                                                   // only rows that are made stay
  OrderedMap<std::string, std::unique_ptr<ClientTable>> effects;        // by the ending of their columns

  // For queries whose result says which table they ask:
  //   const TypeCsvItem* ManagerCsv::GetItem(int64_t id) { return tables_->Row(id); }
  template <class Key>
  auto Row(Key key) {
    return OneRow<Key>{*this, key};
  }
  auto All() { return AllRows{*this}; }

  // What `make` answers is kept: each place in the code that asks has an answer of its own.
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
      return AsRows<Row>(tables.Table(Row::kTable).rows);
    }
    template <class Row>
    operator RowsById<Row>() const {
      const ClientTable& table = tables.Table(Row::kTable);
      return {AsRows<Row>(table.firsts), &table};
    }
  };

  std::vector<std::unique_ptr<UtilCsvReader>> readers_;
  std::vector<std::unique_ptr<ClientTable>> tables_;
  std::unordered_map<const void*, std::shared_ptr<void>> answers_;
};

}  // namespace Tolvane
