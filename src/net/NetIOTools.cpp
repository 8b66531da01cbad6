#include "net/NetIOTools.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

engine::DateTime LocalNow() { return engine::Time::ToLocal(engine::Time::Utc()); }

std::string Milliseconds(engine::DateTime from, engine::DateTime to) {
  constexpr double kTicks = 10'000;
  return engine::Text::Of(static_cast<double>(to.ticks - from.ticks) / kTicks);
}

}  // namespace

NetIOTools& NetIOTools::GetInstance() { return engine::Services::Get<NetIOTools>(); }

void NetIOTools::StartTestDelay(const std::string& name) {
  startTime_ = lastTime_ = LocalNow();
  tmpLog_ = name + "|" + startTime_.Format("yyyy/MM/dd HH:mm:ss") + "\n";
}

void NetIOTools::TestDelay(const std::string& name) {
  const engine::DateTime now = LocalNow();
  tmpLog_ +=
      fmt::format("{}|delay:{}|Totaldelay:{}\n", name, Milliseconds(lastTime_, now), Milliseconds(startTime_, now));
  lastTime_ = now;
}

void NetIOTools::GenerateTimeLog() const {
  if (isTest) UtilLog::Log(tmpLog_);
}

}  // namespace Tolvane::Mirel::Data::NetIO
