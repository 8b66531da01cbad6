#include "engine/viewmodel/Controller.h"

#include "engine/codec/Codec.h"

namespace engine {

ControllerBase::ControllerBase() = default;

ControllerBase::~ControllerBase() {
  for (const auto& vm : models_) {
    if (vm) vm->DisposeBindings();
  }
}

std::shared_ptr<ViewModel> ControllerBase::CreateModel() {
  auto vm = MakeWired(NewGuid());
  InitializeOnce(*vm);
  return vm;
}

std::shared_ptr<ViewModel> ControllerBase::MakeWired(std::string identifier) {
  auto vm = MakeModel();
  vm->Identifier = std::move(identifier);
  if (models_.size() == models_.capacity()) std::erase_if(models_, [](const auto& each) { return !each; });
  models_.push_back(vm.get());
  WireModel(*vm);
  return vm;
}

// The flag tells the controller's own handlers whether the first filling is over.
void ControllerBase::InitializeOnce(ViewModel& vm) {
  if (vm.BindMemory) return;
  InitializeModel(vm);
  vm.BindMemory = true;
}

}  // namespace engine
