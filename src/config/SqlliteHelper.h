// Queries the local database.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Tolvane::Mirel::Common::SqliteUtil {

struct SqliteError : std::runtime_error {
  using runtime_error::runtime_error;
};

// The rows that a query has found. A cell that does not hold what is asked for is an error.
class SqliteReader {
 public:
  explicit SqliteReader(sqlite3_stmt* rows);

  bool Read();  // goes to the next row; false behind the last
  std::string GetString(int column) const;
  int GetInt32(int column) const;
  int64_t GetInt64(int column) const;

 private:
  std::shared_ptr<sqlite3_stmt> rows_;
};

struct OrderByInfo {
  std::string colName;
  bool isAsc = false;
};

// Tables, columns and operators are the program's own names, values may be anything. What the database refuses is
// thrown.
class SqlliteHelper {
 public:
  using Texts = std::vector<std::string>;

  SqlliteHelper();  // opens this device's copy of the shipped database, which is made once
  void CloseSqlConnection();

  SqliteReader ReadFullTable(const std::string& tableName);
  SqliteReader SelectAll(const std::string& tableName, const Texts& items);
  // Where each of these columns compares like that with its value. In the second, numbers compare as numbers.
  SqliteReader SelectWhere(const std::string& tableName, const Texts& items, const Texts& col, const Texts& operation,
                           const Texts& values);
  SqliteReader SelectWhereUnsafe(const std::string& tableName, const Texts& items, const Texts& col,
                                 const Texts& operation, const Texts& values);
  // Columns at these positions hold ids of texts, and are answered as texts. `ValueColName` must have one of the
  // values, "1,2,3", unless there are none.
  SqliteReader SelectWithDictInfo(const std::string& tableName, const Texts& colNames,
                                  const std::vector<int>& dictIDPosIdxArr, const std::string& ValueSetStr,
                                  const std::string& ValueColName, const OrderByInfo* obInfo);

 private:
  enum class Bind { Texts, Numbers };
  void OpenDB(const std::string& file);
  SqliteReader ExecuteQuery(const std::string& sqlQuery, const Texts& values = {}, Bind bind = Bind::Texts);
  SqliteReader Select(const std::string& tableName, const Texts& items, const Texts& col, const Texts& operation,
                      const Texts& values, Bind bind);

  std::shared_ptr<sqlite3> dbConnection_;
};

}  // namespace Tolvane::Mirel::Common::SqliteUtil
