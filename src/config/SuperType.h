// The common base of all table rows.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
template <class T>
class TypeInfo;
}

namespace Tolvane {

// One row of a client table: a field for each column that the program reads, under the column's name. The types are
// made from tables.txt: TypeCsvItem stands in config/TypeCsvItem.h.
struct SuperType {
 protected:
  static inline const std::string kNone;  // returned for numbers beyond the last column
};

}  // namespace Tolvane
