// The machine that the program runs on. What its report says of graphics comes from `Graphics`.
#pragma once

#include <string>

namespace engine {

struct Device {
  static std::string UniqueId();  // 32 hex digits, made once per installation; never log it
  static std::string Model();
  static std::string Name();
  static std::string Kind();
  static std::string System();
  static std::string PackageId();  // an option, as Version
  static std::string Version();
  static int MemoryMegabytes();
  static bool Online();

  static bool OpenUrl(const std::string& url);  // http, https and mailto only
  static void SetClipboard(const std::string& text);
  static void KeepAwake(bool awake);
};

}  // namespace engine
