#include "engine/viewmodel/ViewModel.h"

namespace engine {

ViewModel::ViewModel() = default;
ViewModel::~ViewModel() = default;

void ViewModel::EnterChildren(ViewModel* parent) {
  std::erase_if(parents_, [](const Ref<ViewModel>& each) { return !each; });
  parents_.push_back(parent);
}

void ViewModel::LeaveChildren(ViewModel* parent) {
  auto place = std::ranges::find(parents_, parent);
  if (place != parents_.end()) parents_.erase(place);
}

}  // namespace engine
