#include "net/requests/ProfileRequests.h"

#include "core/UtilLog.h"
#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

UploadDeviceInfo::UploadDeviceInfo(std::string deviceInfo) : deviceInfo(std::move(deviceInfo)) {
  UniqueID = 8101;
  Init({});
}

void UploadDeviceInfo::SetIsCommonAndContentName() {
  isCommonMsg = false;
  ContentName = "";
}

void UploadDeviceInfo::AddArgumentsBeforeSend() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  AddArgument("rid", session.RoleID);
  AddArgument("uid", session.UID);
  AddArgument("eid", deviceInfo);
}

void UploadDeviceInfo::SendMsg() {
  NetMsgBase::SendMsg();
  const std::string& base = ProtocolConstant::Instance().URL_BASE_NEW_PROTOCOL;
  if (base.empty()) {
    UtilLog::LogError("{} has no address", TypeName());
    return OnFail("no address");
  }
  HTTP::POST(base + "temp/active/upload", argumentDic, shared_from_this(), ProtocolConstant::NEW_PROTOCOL_TAG);
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterProfileRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(UploadDeviceInfo);
}

}  // namespace Tolvane
