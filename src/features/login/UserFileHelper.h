// Reports the device's hardware to the game server now and then.
#pragma once

namespace Tolvane::Mirel::Data::NetIO {

struct UserFileHelper {
  static constexpr const char* UPLOAD_TIME_FILE_NAME = "uploadtimeinfo";  // holds the time of the last report
  static constexpr int UPLOAD_DEVICE_INFO_TIME = 4 * 60 * 60;             // seconds between two reports

  static void UploadDeviceInfo();  // does nothing before the role has logged in, or while no report is due
};

}  // namespace Tolvane::Mirel::Data::NetIO
