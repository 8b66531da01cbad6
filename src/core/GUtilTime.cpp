#include "core/GUtilTime.h"

#include "core/Edition.h"
#include "engine/core/Services.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr int kHour = 3600;

struct Clocks {
  double server = 0, setAt = 0;  // the server time when it was last set, and the real time of that moment
  double game = 0;
  int hourOffset = -1;  // not found yet
};
Clocks& TheClocks() { return engine::Services::Get<Clocks>(); }

int DeviceHourOffset() {
  engine::DateTime now = engine::Time::Utc();
  return static_cast<int>((engine::Time::ToLocal(now).Unix() - now.Unix()) / kHour);
}

int FindHourOffset() {
  switch (Edition::languageDefault()) {
    case Edition::Language::cn:
    case Edition::Language::tw:
      return 8;
    case Edition::Language::jp:
    case Edition::Language::kr:
      return 9;
    default:
      return std::max(0, DeviceHourOffset());
  }
}

}  // namespace

double GUtilTime::serverTime() { return TheClocks().server + (engine::Time::Real() - TheClocks().setAt); }

void GUtilTime::SetServerTime(double seconds) {
  TheClocks().setAt = engine::Time::Real();
  TheClocks().server = seconds;
}

engine::DateTime GUtilTime::serverTimeFormat() { return engine::DateTime().AddSeconds(serverTime()); }
engine::DateTime GUtilTime::serverTimeLocalTime() { return serverTimeFormat().AddSeconds(HourOffset() * kHour); }
int64_t GUtilTime::toUtcTimestamp() { return serverTimeFormat().Unix(); }
double GUtilTime::timeForamt(double stamp) { return std::max(stamp - serverTime(), 0.0); }

int GUtilTime::HourOffset() {
  int& offset = TheClocks().hourOffset;
  if (offset < 0) offset = FindHourOffset();
  return offset;
}

double GUtilTime::gameTime() { return TheClocks().game; }
void GUtilTime::SetGameTime(double seconds) { TheClocks().game = seconds; }

void GUtilTime::Describe(engine::TypeInfo<GUtilTime>& type) {
  type.Constant("UTC_START", engine::ScriptArgument(UTC_START));
  type.Property("serverTime", &serverTime, &SetServerTime).Property("gameTime", &gameTime, &SetGameTime);
  type.Property("serverTimeFormat", &serverTimeFormat, nullptr);
  type.Property("serverTimeLocalTime", &serverTimeLocalTime, nullptr);
  type.Property("serverTimeFormatLocal", &serverTimeFormatLocal, nullptr);
  type.Property("HourOffset", &HourOffset, nullptr);
  type.Static("toUtcTimestamp", &toUtcTimestamp).Static("timeForamt", &timeForamt);
}

}  // namespace Tolvane
