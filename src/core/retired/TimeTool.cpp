#include "core/retired/TimeTool.h"

#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct ServerClock {
  engine::DateTime serverDateTime;
  bool running = false;
};
ServerClock& Holder() { return engine::Services::Get<ServerClock>(); }

void Tick() {
  engine::DateTime& time = Holder().serverDateTime;
  time = time.AddSeconds(1);
  UtilLog::Log("服务器时间【" + time.Format("yyyy/MM/dd/HH:mm") + "】");
}

}  // namespace

void TimeTool::Start() {
  if (!std::exchange(Holder().running, true)) GUtilUpdate::addUpdateDelat(&Tick, 1, false);
}

void TimeTool::Stop() {
  Holder().running = false;
  GUtilUpdate::removeHasEvent(&Tick);
}

engine::DateTime TimeTool::SyncFromServer(int timeStamp) {
  return Holder().serverDateTime = GUtilTime::UTC_START.AddSeconds(GUtilTime::HourOffset() * 3600.0 + timeStamp);
}

engine::DateTime TimeTool::SyncFromServer(const std::string&) { return ServerTime(); }
engine::DateTime TimeTool::ServerTime() { return Holder().serverDateTime; }

}  // namespace Tolvane
