#include "engine/core/Services.h"

#include <vector>

#include "engine/core/Arrivals.h"

namespace engine {
namespace {

struct Service {
  void*& slot;
  void (*destroy)(void*);
};

std::vector<Service>& Made() {
  static std::vector<Service> made;
  return made;
}

}  // namespace

void Services::Keep(void*& slot, void* service, void (*destroy)(void*)) {
  slot = service;
  Made().push_back({slot, destroy});
}

void Services::Reset() {
  do {
    while (!Made().empty()) {
      Service youngest = Made().back();
      Made().pop_back();
      youngest.destroy(youngest.slot);  // it still finds itself meanwhile
      youngest.slot = nullptr;
    }
    Arrivals::Clear();
  } while (!Made().empty());
}

}  // namespace engine
