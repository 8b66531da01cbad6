#include "net/UserFileHelper.h"

#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "model/player/ProtocolConstant.h"
#include "net/ProtocolManager.h"

namespace Tolvane::Mirel::Data::NetIO {

using engine::DateTime;

void UserFileHelper::UploadDeviceInfo() {
  constexpr const char* kFormat = "yyyy-MM-dd HH:mm:ss";
  const ProtocolConstant& session = ProtocolConstant::Instance();
  if (session.LoginServerTime == DateTime() || session.URL_BASE_NEW_PROTOCOL.empty()) return;
  const DateTime now =
      session.LoginServerTime.AddSeconds(engine::Time::Real() - session.TimeFromStartWhenGetLoginServerTime);

  const std::string file = engine::Files::PersistentPath() + "/" + UPLOAD_TIME_FILE_NAME;
  const std::string stored = engine::Files::Exists(file) ? engine::Files::Read(file).value_or("") : "";
  const auto last = DateTime::Parse(engine::Text::Trim(stored), kFormat);
  if (last && now.Unix() - last->Unix() <= UPLOAD_DEVICE_INFO_TIME) return;

  ProtocolManager::GetInstance().UploadUserDevice();
  engine::Files::Write(file, now.Format(kFormat) + "\n");
}

}  // namespace Tolvane::Mirel::Data::NetIO
