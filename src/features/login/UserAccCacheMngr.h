// Remembers the accounts that signed in on this device.
// Incomplete: keeps only the last account, and only until the program ends.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane::Mirel::Data {

namespace Entity {

struct UserAccCache {
  std::string name;
  std::string token;  // signs it in again without a password: it never reaches a log, nor a file as it is
  std::string typeStr;
  std::string nickName;
};

}  // namespace Entity

namespace Local {

class UserAccCacheMngr {
 public:
  static UserAccCacheMngr& GetInstance() { return engine::Services::Get<UserAccCacheMngr>(); }

  void SetLastLoginAccCache(const std::string& userName, const std::string& token, const std::string& type,
                            const std::string& nickName) {
    lastLoginUserAccCache = {userName, token, type, nickName};
  }

  Entity::UserAccCache lastLoginUserAccCache;
};

}  // namespace Local

}  // namespace Tolvane::Mirel::Data
