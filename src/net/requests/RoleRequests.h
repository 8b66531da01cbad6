// Requests that make a role, log it in and out, and fetch it.
#pragma once

#include "net/requests/GameRequest.h"

namespace rolemod {
class ComplexRole;
class CreateRole;
}  // namespace rolemod
namespace timermod {
class SyncTime;
}

namespace Tolvane::Mirel::Data::NetIO {

// Makes a role in a zone: it is the session's from now on.
class RoleCreateLogic : public GameRequest<rolemod::CreateRole> {
 public:
  explicit RoleCreateLogic(std::string zid);
  void AddArgumentsBeforeSend() override;
  void OnInternalError(const std::string& detail) override;

 private:
  void Apply(const rolemod::CreateRole& reply) override;

  const std::string zid_;
};

// Logs the session's role in; the reply sets the server clock.
class RoleLoginLogic : public GameRequest<timermod::SyncTime> {
 public:
  RoleLoginLogic();
  void AddArgumentsBeforeSend() override;

 private:
  void Apply(const timermod::SyncTime& reply) override;
};

// Fetches the whole record of the role.
class RoleGetRoleInfoLogic : public GameRequest<rolemod::ComplexRole> {
 public:
  RoleGetRoleInfoLogic();
  void OnInternalError(const std::string& detail) override;

 private:
  void Apply(const rolemod::ComplexRole& reply) override;
};

class RoleLogoutLogic : public GameRequestBase {
 public:
  RoleLogoutLogic();
};

// The player's record keeps the old name until its sender has set the new one.
class RoleRenameLogic : public CommonRequest {
 public:
  explicit RoleRenameLogic(std::string rName);

 private:
  void OnReply(const actionmod::CommonInfo& reply) override;

  const std::string rName_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
