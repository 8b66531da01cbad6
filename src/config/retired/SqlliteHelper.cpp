#include "config/retired/SqlliteHelper.h"

#include <sqlite3.h>

#include <set>

#include "core/UtilLog.h"
#include "core/retired/LanguageSetManager.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace Tolvane::Mirel::Common::SqliteUtil {
namespace {

using engine::Files, engine::Text::Join;
using Texts = SqlliteHelper::Texts;

// Identifiers cannot be bound like values, so they are checked.
const std::string& Name(const std::string& name) {
  bool isName = !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return isalnum(c) || c == '_'; });
  if (!isName) throw SqliteError("no name of a table or column: " + name);
  return name;
}

const std::string& Operator(const std::string& operation) {
  static const std::set<std::string> known = {"=", "<>", "!=", "<", "<=", ">", ">=", "like", "LIKE"};
  if (!known.contains(operation)) throw SqliteError("no comparison: " + operation);
  return operation;
}

}  // namespace

SqlliteHelper::SqlliteHelper() {
  std::string file = Files::PersistentPath() + "/client.db", shipped = Files::ShippedPath() + "/client.db";
  if (!Files::Exists(file) && Files::Size(shipped) > 0) Files::Copy(shipped, file);
  try {
    OpenDB(file);
  } catch (const SqliteError& error) {
    UtilLog::Log(file + error.what());
  }
}

void SqlliteHelper::OpenDB(const std::string& file) {
  sqlite3* connection = nullptr;
  int result = sqlite3_open_v2(file.c_str(), &connection, SQLITE_OPEN_READONLY, nullptr);
  std::shared_ptr<sqlite3> opened(connection, &sqlite3_close_v2);
  if (result != SQLITE_OK) throw SqliteError(sqlite3_errstr(result));
  dbConnection_ = std::move(opened);
}

void SqlliteHelper::CloseSqlConnection() { dbConnection_ = nullptr; }

SqliteReader SqlliteHelper::ReadFullTable(const std::string& tableName) {
  return ExecuteQuery("select * from " + Name(tableName));
}

SqliteReader SqlliteHelper::SelectAll(const std::string& tableName, const Texts& items) {
  for (const std::string& item : items) Name(item);
  return ExecuteQuery("select " + Join(items, ", ") + " from " + Name(tableName));
}

SqliteReader SqlliteHelper::SelectWhere(const std::string& tableName, const Texts& items, const Texts& col,
                                        const Texts& operation, const Texts& values) {
  return Select(tableName, items, col, operation, values, Bind::Texts);
}

SqliteReader SqlliteHelper::SelectWhereUnsafe(const std::string& tableName, const Texts& items, const Texts& col,
                                              const Texts& operation, const Texts& values) {
  return Select(tableName, items, col, operation, values, Bind::Numbers);
}

SqliteReader SqlliteHelper::Select(const std::string& tableName, const Texts& items, const Texts& col,
                                   const Texts& operation, const Texts& values, Bind bind) {
  if (col.size() != operation.size() || col.size() != values.size()) {
    throw SqliteError("col.Length != operation.Length != values.Length");
  }
  Texts conditions;
  for (size_t i = 0; i < col.size(); ++i) conditions.push_back(Name(col[i]) + " " + Operator(operation[i]) + " ?");
  for (const std::string& item : items) Name(item);
  return ExecuteQuery(
      fmt::format("select {} from {} where {}", Join(items, ", "), Name(tableName), Join(conditions, " and ")), values,
      bind);
}

SqliteReader SqlliteHelper::SelectWithDictInfo(const std::string& tableName, const Texts& colNames,
                                               const std::vector<int>& dictIDPosIdxArr, const std::string& ValueSetStr,
                                               const std::string& ValueColName, const OrderByInfo* obInfo) {
  using Language = LanguageSetManager;
  Texts columns;
  for (const std::string& name : colNames) columns.push_back("a." + Name(name));
  std::string joins;
  for (size_t i = 0; i < dictIDPosIdxArr.size(); ++i) {
    std::string& column = columns.at(dictIDPosIdxArr[i]);
    if (!column.starts_with("a.")) throw SqliteError("a position is given twice");
    joins += fmt::format(" left join {0} as dict{1} on dict{1}.{2} = {3}", Language::DictTableName, i,
                         Language::DictTablePKName, column);
    column = fmt::format("dict{}.{}", i, Language::getCurrDictLangColName());
  }
  Texts values;
  std::string filter, order;
  if (!ValueSetStr.empty()) {
    values = engine::Text::Split(ValueSetStr, ",");
    filter = fmt::format(" where a.{} in ({})", Name(ValueColName), Join(Texts(values.size(), "?"), ","));
  }
  if (obInfo) order = fmt::format(" order by a.{} {}", Name(obInfo->colName), obInfo->isAsc ? "asc" : "desc");
  return ExecuteQuery(
      fmt::format("select {} from {} as a{}{}{};", Join(columns, ","), Name(tableName), joins, filter, order), values);
}

SqliteReader SqlliteHelper::ExecuteQuery(const std::string& sqlQuery, const Texts& values, Bind bind) {
  if (!dbConnection_) throw SqliteError("the database is not open");
  sqlite3_stmt* rows = nullptr;
  if (sqlite3_prepare_v2(dbConnection_.get(), sqlQuery.c_str(), -1, &rows, nullptr) != SQLITE_OK) {
    throw SqliteError(sqlite3_errmsg(dbConnection_.get()));
  }
  SqliteReader reader(rows);
  for (int i = 0; const std::string& value : values) {
    auto number = bind == Bind::Numbers ? engine::Text::ToDouble(value) : std::nullopt;
    auto whole = number ? engine::Text::ToInt64(value) : std::nullopt;
    ++i;
    if (whole)
      sqlite3_bind_int64(rows, i, *whole);
    else if (number)
      sqlite3_bind_double(rows, i, *number);
    else
      sqlite3_bind_text(rows, i, value.data(), static_cast<int>(value.size()), SQLITE_TRANSIENT);
  }
  return reader;
}

// Rows

SqliteReader::SqliteReader(sqlite3_stmt* rows) : rows_(rows, &sqlite3_finalize) {}

bool SqliteReader::Read() {
  int result = sqlite3_step(rows_.get());
  if (result != SQLITE_ROW && result != SQLITE_DONE) {
    throw SqliteError(sqlite3_errmsg(sqlite3_db_handle(rows_.get())));
  }
  return result == SQLITE_ROW;
}

std::string SqliteReader::GetString(int column) const {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(rows_.get(), column));
  if (!text) throw SqliteError(fmt::format("column {} is empty", column));
  return {text, static_cast<size_t>(sqlite3_column_bytes(rows_.get(), column))};
}

int SqliteReader::GetInt32(int column) const {
  auto number = engine::Text::ToInt(GetString(column));
  if (!number) throw SqliteError(fmt::format("column {} is no number: {}", column, GetString(column)));
  return *number;
}

int64_t SqliteReader::GetInt64(int column) const {
  auto number = engine::Text::ToInt64(GetString(column));
  if (!number) throw SqliteError(fmt::format("column {} is no number: {}", column, GetString(column)));
  return *number;
}

}  // namespace Tolvane::Mirel::Common::SqliteUtil
