#include "assets/servers/InterfaceCollection.h"

#include "core/UtilLog.h"

namespace Tolvane {

InterfaceCollection& InterfaceCollection::Instance() { return engine::Services::Get<InterfaceCollection>(); }

void InterfaceCollection::AddInterface(const std::string& name, std::shared_ptr<IInterface> inter) {
  if (!dic_.try_emplace(name, std::move(inter)).second) UtilLog::Log("key already in this dic.");
}

std::shared_ptr<IInterface> InterfaceCollection::GetInterface(const std::string& name) const {
  auto place = dic_.find(name);
  return place == dic_.end() ? nullptr : place->second;
}

}  // namespace Tolvane
