#include "core/retired/TimeOutUtilsTemp.h"

#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct TimeOut {
  Function onStop;
  double now = 0;  // when it was started
  bool isRunning = false;
};
TimeOut& Timer() { return engine::Services::Get<TimeOut>(); }

}  // namespace

void TimeOutUtilsTemp::Begin() {
  Timer().now = engine::Time::Now();
  Timer().isRunning = true;
}

void TimeOutUtilsTemp::Stop() {
  Timer().isRunning = false;
  Timer().onStop();
}

void TimeOutUtilsTemp::SetOnStop(Function function) { Timer().onStop = std::move(function); }
bool TimeOutUtilsTemp::isRunning() { return Timer().isRunning; }

void TimeOutUtilsTemp::Update() {
  if (!isRunning() || engine::Time::Now() - Timer().now < 1) return;
  Stop();
  UtilLog::Log("Stop");
}

}  // namespace Tolvane
