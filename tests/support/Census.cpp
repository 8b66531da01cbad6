#include "support/Census.h"

#include "core/EventEngine.h"
#include "engine/core/Living.h"
#include "engine/scene/SceneTops.h"
#include "engine/tasks/RoutineRunner.h"

namespace Tolvane {

using Framework::Event::EventEngine;

Census::Census() : counts_(engine::Living::Objects()) {
  counts_["scene object, shown or kept"] = engine::SceneTops::Instance().CountObjects();
  counts_["subscription"] = engine::Living::Subscriptions();
  counts_["open bundle"] = engine::Living::Bundles();
  counts_["routine"] = engine::RoutineRunner::Instance().Count();
  for (EventEngine* events : {&EventEngine::GetInstance(), &EventEngine::GetInstance_UIGuide()})
    counts_["event listener"] += events->CountListeners();
}

std::vector<std::string> Census::GrowthSince(const Census& before) const {
  std::vector<std::string> growth;
  for (const auto& [name, count] : counts_) {
    const auto earlier = before.counts_.find(name);
    const int more = count - (earlier == before.counts_.end() ? 0 : earlier->second);
    if (more > 0) growth.push_back(fmt::format("{} more {}", more, name));
  }
  return growth;
}

}  // namespace Tolvane
