// Reports the device's hardware to the game server now and then.
#pragma once

namespace Tolvane::Mirel::Data::NetIO {

struct UserFileHelper {
  static constexpr const char* UPLOAD_TIME_FILE_NAME = "uploadtimeinfo";  // holds the time of the last report
  static constexpr int UPLOAD_DEVICE_INFO_TIME = 4 * 60 * 60;             // seconds between two reports

  // Does nothing before the role has logged in, while no report is due, and without a server for reports.
  static void UploadDeviceInfo();
};

}  // namespace Tolvane::Mirel::Data::NetIO
