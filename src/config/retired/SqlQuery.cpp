#include "config/retired/SqlQuery.h"

#include "config/retired/SqlliteHelper.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/base/TypeNames.h"

namespace Tolvane::Mirel::Common::SqliteUtil {

std::vector<LevelSetDataRow> SqlQuery::GetLevelSetList() {
  SqlliteHelper database;
  std::vector<LevelSetDataRow> sets;
  try {
    auto row = database.SelectWithDictInfo("InstanceSet", {"ID", "instance_set_type", "instance_set_chinesename"}, {2},
                                           "", "ID", nullptr);
    while (row.Read()) sets.emplace_back(row.GetInt64(0), row.GetInt32(1), row.GetString(2));
  } catch (const SqliteError& error) {
    UtilLog::LogError(error);
  }
  return sets;
}

std::vector<MobDataRow> SqlQuery::GetLevelMobDataList(const std::string& mobIDSetStr, MobLvRange rng) {
  SqlliteHelper database;
  std::vector<MobDataRow> mobs;
  auto ids = engine::Text::Split(mobIDSetStr, ",");
  try {
    auto row = database.SelectAll("Mob", {"ID", "developer_name", "model", "icon"});
    while (row.Read()) {
      int64_t id = row.GetInt64(0);
      if (std::ranges::count(ids, std::to_string(id)) == 0) continue;
      mobs.push_back({id, row.GetString(1), row.GetString(2), row.GetString(3), rng, 1});
    }
  } catch (const SqliteError& error) {
    UtilLog::LogError(" 访问ClientExcel/Mob时及 字典表是，处理异常");
    UtilLog::LogError(error);
  }
  return mobs;
}

std::string SqlQuery::Field(const std::string& tableName, const std::string& colName, const std::string& id,
                            Read* read) {
  SqlliteHelper database;
  std::string value;
  try {
    auto row = database.SelectWhere(tableName, {colName}, {"ID"}, {"="}, {id});
    while (row.Read()) value = read(row);
  } catch (const SqliteError& error) {
    UtilLog::Log("================================== catch  {}", error.what());
    return error.what();
  }
  return value;
}

std::string SqlQuery::Number32(const SqliteReader& row) { return std::to_string(row.GetInt32(0)); }
std::string SqlQuery::Number64(const SqliteReader& row) { return std::to_string(row.GetInt64(0)); }
std::string SqlQuery::Text(const SqliteReader& row) { return row.GetString(0); }
std::string SqlQuery::WrongType(const SqliteReader& row) { return "Wrong type"; }

std::string SqlQuery::TableOf(const char* typeName) {
  std::string name = engine::ReadableTypeName(typeName);
  name.erase(0, name.rfind(':') + 1);
  return name.substr(0, std::max<size_t>(name.size(), 9) - 9);
}

int64_t SqlQuery::ToLong(const Value& value) {
  return value.IsNone() ? 0 : engine::Text::ToInt64(value.Text()).value();
}

int SqlQuery::ToInt(const Value& value) { return value.IsNone() ? 0 : engine::Text::ToInt(value.Text()).value(); }

bool SqlQuery::ToBoolean(const Value& value) {
  std::string text = engine::Text::Lower(value.Text());
  if (text == "true" || text == "false") return text == "true";
  return engine::Text::ToDouble(text).value() != 0;
}

}  // namespace Tolvane::Mirel::Common::SqliteUtil
