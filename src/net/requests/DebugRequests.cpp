#include "net/requests/DebugRequests.h"

#include <nlohmann/json.hpp>

#include "core/UtilLog.h"
#include "engine/data/Json.h"
#include "model/player/SimulatedPlayer.h"
#include "net/JasonUtil.h"
#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

ServantUpdate4Debug::ServantUpdate4Debug(const LevelDesign::SimulatedPlayer& cfgSimulator)
    : GameRequestBase(30003, NetMsgType::svList,
                      {{"roleparam", cfgSimulator.GetRoleParam(ProtocolConstant::Instance().RoleID)},
                       {"servantparam1", cfgSimulator.svParamArr[0]},
                       {"servantparam2", cfgSimulator.svParamArr[1]},
                       {"servantparam3", cfgSimulator.svParamArr[2]},
                       {"servantparam4", cfgSimulator.svParamArr[3]},
                       {"weaponparam1", cfgSimulator.wpParamArr[0]},
                       {"weaponparam2", cfgSimulator.wpParamArr[1]},
                       {"weaponparam3", cfgSimulator.wpParamArr[2]},
                       {"weaponparam4", cfgSimulator.wpParamArr[3]}}) {}

// Paths

void DebugPathRequest::OnInternalError(const std::string& detail) {
  PathRequest::OnInternalError(detail);
  OnFail("-100");
}

DebugNewProtocolRefresh::DebugNewProtocolRefresh() : DebugPathRequest(8008, "csc/temp") {}

void DebugNewProtocolRefresh::OnTextData(const std::string& text) {
  UtilLog::Log(text);
  const Json reply = engine::MustParseJson(text);
  if (!IsOKValue(JasonUtil::GetString(reply.value("content", Json())))) return OnFail("-100");
  OnSuccess();
}

DebugCommonRequest::DebugCommonRequest(int uniqueID, const char* name) : DebugPathRequest(uniqueID, "") {
  isCommonMsg = true;
  ContentName = name;
}

DebugCommonRequest::Target DebugCommonRequest::Where() const { return {ProtocolConstant::Instance().URL_COMMON, ""}; }

void DebugCommonRequest::OnTextData(const std::string& text) {
  const std::string error = JasonUtil::GetString(engine::MustParseJson(text).at("ErrCode"));
  if (!error.empty()) return OnFail(error);
  OnSuccess();
}

DebugProtocolLevelUpdate::DebugProtocolLevelUpdate() : DebugCommonRequest(8004, "Cron.OnceLevelUpdate") {}
DebugProtocolSendResetCap::DebugProtocolSendResetCap() : DebugCommonRequest(8005, "User.ResetCapTest") {}
DebugProtocolSendRMB::DebugProtocolSendRMB() : DebugCommonRequest(8006, "Temp.TempSentRMB") {}
DebugProtocolSendVit::DebugProtocolSendVit() : DebugCommonRequest(8007, "Temp.TempSentVit") {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterDebugRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<ServantUpdate4Debug>();
  types.Add<DebugNewProtocolRefresh>();
  types.Add<DebugProtocolLevelUpdate>();
  types.Add<DebugProtocolSendResetCap>();
  types.Add<DebugProtocolSendRMB>();
  types.Add<DebugProtocolSendVit>();
}

}  // namespace Tolvane
