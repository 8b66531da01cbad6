// Table rows as scripts see them: a row as a record, a list of rows as a list.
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

}  // namespace Tolvane
