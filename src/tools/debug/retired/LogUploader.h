// The files around the log: a mark that there was an error, and a copy of the log of that run.
#pragma once

#include <string>

namespace Tolvane {

struct LogUploader {
  static constexpr const char* lockFile = "error.lock";
  static constexpr const char* backFile = "outLog.txt.bak";

  static void Upload(const std::string& filename, const std::string& path) {}  // nothing leaves the device
  static void CreateLockFileIfNotExist();
  static void DeleteLockFile();  // and the copy
  static void CopyLogFile();     // a new copy replaces the last one
  static bool HasErrorLog();
};

}  // namespace Tolvane
