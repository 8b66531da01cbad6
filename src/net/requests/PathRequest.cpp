#include "net/requests/PathRequest.h"

#include "core/UtilLog.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane::Mirel::Data::NetIO {

PathRequest::PathRequest(int uniqueID, const char* path, Arguments arguments) : PlainRequest(arguments), path_(path) {
  UniqueID = uniqueID;
  Init({});
}

void PathRequest::AddArgumentsBeforeSend() {
  AddArgument("rid", ProtocolConstant::Instance().RoleID);
  PlainRequest::AddArgumentsBeforeSend();
}

void PathRequest::SendMsg() {
  NetMsgBase::SendMsg();
  PostItself();
}

void PathRequest::ReSendMsg() {
  NetMsgBase::ReSendMsg();
  PostItself();
}

PathRequest::Target PathRequest::Where() const {
  const std::string& base = ProtocolConstant::Instance().URL_BASE_NEW_PROTOCOL;
  return {base.empty() ? "" : base + path_, ProtocolConstant::NEW_PROTOCOL_TAG};
}

void PathRequest::PostItself() {
  const auto [url, tag] = Where();
  if (!url.empty()) return HTTP::POST(url, argumentDic, shared_from_this(), tag);
  UtilLog::LogError("{} has no address", TypeName());
  OnFail("no address");
}

}  // namespace Tolvane::Mirel::Data::NetIO
