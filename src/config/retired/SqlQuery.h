// Queries of the local database. Each call opens and closes it.
#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <vector>

#include "config/LevelSetDataRow.h"
#include "config/MobDataRow.h"

namespace Tolvane::Mirel::Common::SqliteUtil {

class SqliteReader;

// Read errors are logged, and the rows before the error are returned.
class SqlQuery {
 public:
  static std::vector<LevelSetDataRow> GetLevelSetList();
  static std::vector<MobDataRow> GetLevelMobDataList(const std::string& mobIDSetStr, MobLvRange rng);  // "3,1"

  // A column of the row with that id, read as a 32-bit or 64-bit number or a text. "" if there is no such row; the
  // error message if it cannot be read.
  template <class T>
  static std::string getField(const std::string& tableName, const std::string& colName, const std::string& id) {
    return Field(tableName, colName, id,
                 std::is_same_v<T, int32_t>       ? &Number32
                 : std::is_same_v<T, int64_t>     ? &Number64
                 : std::is_same_v<T, std::string> ? &Text
                                                  : &WrongType);
  }

  // The record type's name without its last nine letters.
  template <class T>
  static std::string GetTableName() {
    return TableOf(engine::TypeName<T>());
  }
  static int64_t GetServentDebrisByServant(int64_t id) { return 0; }

  // Convert the value of a cell. An empty value is 0 or "", and throws in ToBoolean.
  static int64_t ToLong(const Value& value);
  static int ToInt(const Value& value);
  static std::string ToString(const Value& value) { return value.Text(); }
  static bool ToBoolean(const Value& value);

 private:
  using Read = std::string(const SqliteReader& row);
  static Read Number32, Number64, Text, WrongType;
  static std::string Field(const std::string& tableName, const std::string& colName, const std::string& id, Read* read);
  static std::string TableOf(const char* typeName);
};

}  // namespace Tolvane::Mirel::Common::SqliteUtil
