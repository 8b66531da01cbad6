#include "tools/debug/battle/AccountConfig.h"

#include <nlohmann/json.hpp>

#include "core/UtilLog.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Files;
using engine::Json;

constexpr const char* kAccountsFile = "/accounts.json";

Json ReadAccounts() {
  for (const std::string& folder : {Files::PersistentPath(), Files::ShippedPath()}) {
    const std::string file = folder + kAccountsFile;
    if (Files::Exists(file)) return engine::ParseJson(Files::Read(file).value_or(""), file).value_or(Json());
  }
  return {};
}

// A broken entry is left out. Its content stays out of the log, since it holds a password.
std::vector<AccountDataRow> ListOf(const Json& accounts, const char* name) {
  std::vector<AccountDataRow> rows;
  if (!accounts.is_object() || !accounts.contains(name)) return rows;
  for (const Json& entry : accounts.at(name)) {
    const auto row = entry.is_object() ? engine::FromJson<AccountDataRow>(entry) : std::nullopt;
    if (!row || row->accName.empty())
      UtilLog::LogError("accounts.json: entry {} of \"{}\" is no account", &entry - &accounts.at(name).front(), name);
    else if (row->rid.empty() && row->zid.empty())
      rows.emplace_back(row->accName, row->accPass, row->accType);
    else
      rows.push_back(*row);
  }
  return rows;
}

}  // namespace

AccountDataRow::AccountDataRow(std::string name, std::string pw, int type, std::string rid, std::string zid)
    : accName(std::move(name)), accPass(std::move(pw)), accType(type), rid(std::move(rid)), zid(std::move(zid)) {}

AccountDataRow::AccountDataRow(std::string name, std::string pw, int type)
    : accName(std::move(name)), accPass(std::move(pw)), accType(type) {
  UtilLog::LogError("此接口 暂时弃用");
}

void AccountConfig::InitData(bool isConnRemote) {
  const Json accounts = ReadAccounts();
  accList = ListOf(accounts, isConnRemote ? "remote" : "local");
  coreAccList = ListOf(accounts, isConnRemote ? "remoteCore" : "localCore");
}

void AccountDataRow::Describe(engine::TypeInfo<AccountDataRow>& type) { FIELDS(accName, accPass, accType, rid, zid); }

}  // namespace Tolvane::LevelDesign
