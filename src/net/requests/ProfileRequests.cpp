#include "net/requests/ProfileRequests.h"

#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

UploadDeviceInfo::UploadDeviceInfo(const std::string& deviceInfo)
    : PathRequest(8101, "temp/active/upload", {{"uid", ProtocolConstant::Instance().UID}, {"eid", deviceInfo}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterProfileRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  REQUEST(UploadDeviceInfo);
}

}  // namespace Tolvane
