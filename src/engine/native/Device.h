// The machine that the program runs on. What its report says of graphics comes from `Graphics`.
#pragma once

#include <string>

#include "engine/base/Signal.h"

namespace engine {

template <class T>
class TypeInfo;

struct Device {
  static std::string UniqueId();  // 32 hex digits, made once per installation; never log it
  static std::string Model();
  static std::string Name();
  static std::string Kind();
  static std::string System();
  static std::string PackageId();  // the option `packageId`
  static std::string Version();    // the option `version`
  static int MemoryMegabytes();
  static bool Online();  // there is a network; the option `online` can say so or deny it

  static bool OpenUrl(const std::string& url);  // http, https and mailto only; `opensPages` can forbid it
  static Signal<>& NothingOpens();              // fires when no program here could show what OpenUrl was asked for
  static void SetClipboard(const std::string& text);
  static void KeepAwake(bool awake);

  static void Describe(TypeInfo<Device>& type);  // for scripts
};

}  // namespace engine
