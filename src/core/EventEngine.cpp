#include "core/EventEngine.h"

#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane::Framework::Event {
namespace {

struct Buses {
  EventEngine main, uiGuide, battleGuide;
};

}  // namespace

EventEngine& EventEngine::GetInstance() { return engine::Services::Get<Buses>().main; }
EventEngine& EventEngine::GetInstance_UIGuide() { return engine::Services::Get<Buses>().uiGuide; }
EventEngine& EventEngine::GetInstance_BattleGuide() { return engine::Services::Get<Buses>().battleGuide; }

void EventEngine::Fire(const EventBase& event) {
  auto found = handlers_.find(typeid(event));
  if (found != handlers_.end()) found->second->Call(event);
}

void EventEngine::ClearAllListener() {
  for (auto& [type, handlers] : handlers_) handlers->Clear();
}

int EventEngine::CountListeners() const {
  int count = 0;
  for (const auto& [type, handlers] : handlers_) count += handlers->Count();
  return count;
}

void EventEngine::LogTwice(const std::string& handler) {
  UtilLog::Log("same xxxxxxxxxxxxxxxxxxxxx handler= " + handler);
}

}  // namespace Tolvane::Framework::Event
