// Tells the settings panel which of its service controls an edition shows.
#pragma once

namespace Tolvane {

struct UserSettingData {
  enum class ServiceGoBtn { cn, kr, jp };
  enum class UserType { cn, kr, jp };

  bool ShowServiceText = false;
  ServiceGoBtn GoBtnType = ServiceGoBtn::cn;
  UserType userType = UserType::cn;
};

struct CnData : UserSettingData {
  CnData() : UserSettingData{true, ServiceGoBtn::cn, UserType::cn} {}
};

struct JpData : UserSettingData {
  JpData() : UserSettingData{false, ServiceGoBtn::jp, UserType::jp} {}
};

struct KoreaData : UserSettingData {
  KoreaData() : UserSettingData{false, ServiceGoBtn::kr, UserType::kr} {}
};

}  // namespace Tolvane
