// Look-ups of rows that must exist.
#pragma once

#include "config/ManagerCsv.h"

namespace Tolvane {

void LogMissingRow(int table, int64_t id);

//   const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, id);
//   if (!servant) return 0;  // already logged
template <class Row>
const Row* NeededRow(const Row* (ManagerCsv::*query)(int64_t), int64_t id) {
  const Row* row = (ManagerCsv::GetInstance().*query)(id);
  if (!row) LogMissingRow(Row::kTable, id);
  return row;
}

}  // namespace Tolvane
