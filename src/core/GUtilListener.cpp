#include "core/GUtilListener.h"

#include <map>
#include <unordered_map>

#include "core/GUtilUpdate.h"
#include "core/UtilLog.h"
#include "engine/core/Services.h"
#include "engine/time/Clock.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

struct Queued {
  std::string name;
  Value args;
};

struct Hub {
  bool init = false;  // `update` is registered with the scheduler
  std::unordered_map<std::string, std::vector<GUtilListenerEvent>> hashListener;
  std::map<double, std::vector<Queued>> hashDispatchTime;  // by due time
  uint32_t signID = 0;
  double time = 0;
};
Hub& TheHub() { return engine::Services::Get<Hub>(); }

}  // namespace

void GUtilListener::addEventListener(const std::string& name, FunctionListenerEvent listener, Value target) {
  auto& records = TheHub().hashListener[name];
  std::erase_if(records, [](const GUtilListenerEvent& each) { return !each.eventListener; });
  bool known = std::ranges::any_of(records, [&](const GUtilListenerEvent& each) {
    return each.eventListener == listener && each.eventTarget == target;
  });
  if (!known) records.push_back({name, {}, std::move(target), std::move(listener)});
}

void GUtilListener::removeListener(const std::string& name, const FunctionListenerEvent& listener) {
  auto found = TheHub().hashListener.find(name);
  if (found == TheHub().hashListener.end()) return;
  std::erase_if(found->second, [&](const GUtilListenerEvent& each) { return each.eventListener == listener; });
}

void GUtilListener::removeListener(const std::string& name) {
  if (!name.empty()) TheHub().hashListener.erase(name);
}

bool GUtilListener::hasListener(const std::string& name, const FunctionListenerEvent& listener) {
  auto found = TheHub().hashListener.find(name);
  if (name.empty() || found == TheHub().hashListener.end()) return false;
  return listener == FunctionListenerEvent() ||
         std::ranges::count(found->second, listener, &GUtilListenerEvent::eventListener) > 0;
}

void GUtilListener::dispatch(const std::string& name, const Value& args) {
  auto found = TheHub().hashListener.find(name);
  if (found == TheHub().hashListener.end()) return;
  // A copy: listeners may come and go meanwhile, and each gets a record of its own.
  for (GUtilListenerEvent& record : std::vector(found->second)) {
    record.eventArgs = args;
    try {
      record.eventListener(record);
    } catch (...) {
      UtilLog::LogError(name + ":" + record.eventListener.Text());
      UtilLog::LogCaught();
    }
  }
}

void GUtilListener::dispatchTime(const std::string& name, double seconds, Value args) {
  init();
  TheHub().hashDispatchTime[TheHub().time + std::max(0.0, seconds)].push_back({name, std::move(args)});
}

std::string GUtilListener::calledTime(Function function, double seconds) {
  if (!function) return "";
  std::string name = CALL_TIME_HD();
  addEventListener(name, &calledTimdHD);
  dispatchTime(name, seconds, std::move(function));
  return name;
}

std::string GUtilListener::calledTime(FunctionListenerEvent listener, double seconds, Value target, Value args) {
  if (!listener) return "";
  std::string name = CALL_TIME_HD();
  addEventListener(name, std::move(listener), std::move(target));
  addEventListener(name, &calledTimdHD);
  dispatchTime(name, seconds, std::move(args));
  return name;
}

std::string GUtilListener::CALL_TIME_HD() {
  return "public class UtilListener.CALL_TIME_HD" + std::to_string(TheHub().signID++);
}

void GUtilListener::calledTimdHD(const GUtilListenerEvent& event) {
  removeListener(event.eventName);
  event.GetEventArgs<Function>()();
}

void GUtilListener::init() {
  if (std::exchange(TheHub().init, true)) return;
  GUtilUpdate::addUpdate(&update, false);
}

void GUtilListener::reset() { TheHub().init = false; }

void GUtilListener::update() {
  TheHub().time += engine::Time::Delta();
  // Taken out first: what is queued meanwhile waits for the next step.
  auto& waiting = TheHub().hashDispatchTime;
  std::map<double, std::vector<Queued>> due;
  while (!waiting.empty() && waiting.begin()->first <= TheHub().time + engine::kTimeGrace) {
    due.insert(waiting.extract(waiting.begin()));
  }
  for (const auto& [time, list] : due) {
    for (const Queued& queued : list) dispatch(queued.name, queued.args);
  }
}

void GUtilListener::Describe(engine::TypeInfo<GUtilListener>& type) {
  type.Static("addEventListener", &addEventListener).Static("hasListener", &hasListener);
  type.Static("removeListener",
              static_cast<void (*)(const std::string&, const FunctionListenerEvent&)>(&removeListener));
  type.Static("removeListener", static_cast<void (*)(const std::string&)>(&removeListener));
  type.Static("dispatch", &dispatch).Static("dispatchTime", &dispatchTime);
  type.Static("calledTime", static_cast<std::string (*)(Function, double)>(&calledTime));
  type.Static("calledTime", static_cast<std::string (*)(FunctionListenerEvent, double, Value, Value)>(&calledTime));
  type.Property("CALL_TIME_HD", &CALL_TIME_HD, nullptr);
}

GUtilListenerEvent GUtilListenerEvent::clone() const { return {eventName, {}, eventTarget, eventListener}; }

void GUtilListenerEvent::Describe(engine::TypeInfo<GUtilListenerEvent>& type) {
  FIELDS(eventName, eventArgs, eventTarget, eventListener);
  METHODS(clone);
}

}  // namespace Tolvane
