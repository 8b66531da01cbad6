// Converts table rows for scripts: a row becomes a read-only record, a list of rows a list, and rows by id a
// map.
#pragma once

#include "config/ClientTables.h"

namespace Tolvane {

template <class Row>
Value ForScripts(const Row* row) {
  if (!row) return {};
  return engine::RecordPlace{&kTables[Row::kTable].rowType(), const_cast<Row*>(row)};
}

template <class Row>
Value ForScripts(Rows<Row> rows) {
  Value::List list;
  for (const Row* row : rows) list.push_back(ForScripts(row));
  return list;
}

Value RowMap(const ClientTable& table, const engine::Type& type);

template <class Row>
Value ForScripts(RowsById<Row> rows) {
  return RowMap(*rows.table, kTables[Row::kTable].rowType());
}

}  // namespace Tolvane
