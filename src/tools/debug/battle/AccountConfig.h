// The test accounts with which developer scenes sign in.
#pragma once

#include <string>
#include <vector>

namespace Tolvane::LevelDesign {

struct AccountDataRow {
  AccountDataRow() = default;
  AccountDataRow(std::string name, std::string pw, int type, std::string rid, std::string zid);
  AccountDataRow(std::string name, std::string pw, int type);  // without a role; logs that it is obsolete

  std::string accName, accPass;  // the password as it is sent, never in the clear
  int accType = 0;
  std::string rid, zid;  // its test role, and the role's zone

  bool operator==(const AccountDataRow&) const = default;  // one account may have several roles
  static void Describe(engine::TypeInfo<AccountDataRow>& type);
};

// They stand in "accounts.json" of the persistent folder, or else of the shipped files, in four lists: "local",
// "localCore", "remote" and "remoteCore".
class AccountConfig {
 public:
  AccountConfig() { InitData(false); }
  void InitData(bool isConnRemote);

  std::vector<AccountDataRow> accList, coreAccList;  // for battles, and for the expedition
};

}  // namespace Tolvane::LevelDesign
