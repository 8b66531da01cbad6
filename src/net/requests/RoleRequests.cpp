#include "net/requests/RoleRequests.h"

#include "core/DynamicTokenReplacer.h"
#include "core/UtilLog.h"
#include "engine/ui/TextLayout.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ZoneRoleInfo.h"
#include "net/NetIOErrorCode.h"
#include "net/requests/GameReply.h"
#include "proto/create_role.pb.h"
#include "proto/role_info.pb.h"
#include "proto/timer.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

// Creation

RoleCreateLogic::RoleCreateLogic(std::string zid) : GameRequest(20000), zid_(std::move(zid)) {}

void RoleCreateLogic::AddArgumentsBeforeSend() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  AddArgument(NetMsgField::userid, session.UID);
  AddArgument(NetMsgField::zoneid, zid_);
  AddArgument(NetMsgField::account, session.Account);
  AddArgument(NetMsgField::platform, session.CurrentPlatForm());
  AddArgument(NetMsgField::cid, session.cid);
  AddArgument(NetMsgField::guide, session.IsCreateRoleSkipGuid ? NetMsgField::NotNeedGuide() : "");
}

void RoleCreateLogic::Apply(const rolemod::CreateRole& reply) {
  const std::string role = std::to_string(reply.roleid());
  ProtocolConstant::Instance().BindZRPair(zid_, role);
  Entity::ZoneRoleInfo::GetInstance().AddZRPair(zid_, role);
}

void RoleCreateLogic::OnInternalError(const std::string& detail) {
  GameRequest::OnInternalError(detail);
  UtilLog::LogError("尚未编写错误处理：{}", detail);
}

// Login

RoleLoginLogic::RoleLoginLogic() : GameRequest(20001) {}

void RoleLoginLogic::AddArgumentsBeforeSend() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  AddArgument(NetMsgField::userid, session.UID);
  AddArgument(NetMsgField::rid, session.RoleID);
  AddArgument(NetMsgField::zoneid, session.ZoneID);
  AddArgument(NetMsgField::account, session.Account);
  AddArgument(NetMsgField::platform, session.CurrentPlatForm());
  AddArgument(NetMsgField::cid, session.cid);
}

void RoleLoginLogic::Apply(const timermod::SyncTime& reply) {
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.SetTimestamp(std::to_string(reply.time()));
  UtilLog::Log("================登录完成================");
  UtilLog::Log("======= RoleID={}================", session.RoleID);
  UtilLog::Log("================登录完成================");
}

RoleLogoutLogic::RoleLogoutLogic() : GameRequestBase(20003) {}

// The role itself

namespace {

void SetNameInStories(const std::string& roleName) {
  const std::string shown = engine::TextLayout::Escape(roleName);
  DynamicTokenReplacer::GetInstance().AddToken(DynamicTokenReplacer::RoleName, shown);
}

}  // namespace

RoleGetRoleInfoLogic::RoleGetRoleInfoLogic() : GameRequest(20002, NetMsgType::roleInfo) {}

void RoleGetRoleInfoLogic::Apply(const rolemod::ComplexRole& reply) {
  if (!reply.has_roleinstanceproto()) throw proto::ParseError("a role without its record");
  const int64_t uid = engine::Text::ToInt64(ProtocolConstant::Instance().UID).value_or(0);
  const Entity::ObservablePlayer player(uid, reply);
  if (!player.Rolename().empty()) SetNameInStories(player.Rolename());
  Entity::UserInfo::GetInstance().SetObservablePlayer(player);
}

void RoleGetRoleInfoLogic::OnInternalError(const std::string& detail) {
  UtilLog::LogError("新协议内 不该出发此流程");
  GameRequest::OnInternalError(detail);
  OnFail("-100");
}

RoleRenameLogic::RoleRenameLogic(std::string rName)
    : GameRequest(20004, NetMsgType::unassign, {{NetMsgField::rolename, rName}}), rName_(std::move(rName)) {}

void RoleRenameLogic::OnReply(const actionmod::CommonInfo& reply) {
  if (!IsOKValue(reply.result())) return OnFail(NetIOErrorCode::E999999);
  UtilLog::Log("================改名字成功完成================");
  SetNameInStories(rName_);
  ApplySideData(reply);
  OnSuccess();
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterRoleRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<RoleCreateLogic>();
  types.Add<RoleLoginLogic>();
  types.Add<RoleGetRoleInfoLogic>();
  types.Add<RoleLogoutLogic>();
  types.Add<RoleRenameLogic>();
}

}  // namespace Tolvane
