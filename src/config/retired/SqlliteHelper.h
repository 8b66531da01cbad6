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

// The result rows of a query. Reading a cell as the wrong type throws.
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

// Names of tables and columns must be plain identifiers; values are bound and may be anything. Database errors are
// thrown.
class SqlliteHelper {
 public:
  using Texts = std::vector<std::string>;

  SqlliteHelper();  // opens the device's copy of the shipped database, created on first use
  void CloseSqlConnection();

  SqliteReader ReadFullTable(const std::string& tableName);
  SqliteReader SelectAll(const std::string& tableName, const Texts& items);
  // Rows for which every comparison holds. The second function binds numeric values as numbers.
  SqliteReader SelectWhere(const std::string& tableName, const Texts& items, const Texts& col, const Texts& operation,
                           const Texts& values);
  SqliteReader SelectWhereUnsafe(const std::string& tableName, const Texts& items, const Texts& col,
                                 const Texts& operation, const Texts& values);
  // Columns at these positions hold text ids and are returned as texts. Unless `ValueSetStr` is empty, `ValueColName`
  // must have one of its values, "1,2,3".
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
