#include "engine/viewmodel/ViewModelContainer.h"

#include "engine/base/Errors.h"
#include "engine/base/TypeNames.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"

namespace engine {

namespace {

struct PresentSet {
  std::unique_ptr<ViewModelContainer> set = std::make_unique<ViewModelContainer>();
};

}  // namespace

ViewModelContainer& ViewModelContainer::Begin() {
  auto& present = Services::Get<PresentSet>();
  auto old = std::exchange(present.set, std::make_unique<ViewModelContainer>());
  old.reset();  // what it calls on its way out finds the new one, still empty
  return *present.set;
}

ViewModelContainer& ViewModelContainer::Current() { return *Services::Get<PresentSet>().set; }

ViewModelContainer::~ViewModelContainer() {
  while (!entries_.empty()) entries_.pop_back();
}

void ViewModelContainer::AddController(std::unique_ptr<ControllerBase> controller, const char* name) {
  std::shared_ptr<ViewModel> model = *name ? controller->MakeWired(name) : nullptr;
  entries_.push_back({std::move(controller), std::move(model)});
}

void ViewModelContainer::Setup() {
  for (size_t i = 0; i < entries_.size(); ++i) {
    const auto& [controller, model] = entries_[i];
    if (!model) continue;
    Log::Running running("Initialize", model.get(),
                         [](const void* vm) { return static_cast<const ViewModel*>(vm)->Identifier; });
    try {
      controller->InitializeOnce(*model);
    } catch (...) {
      Log::Caught();
    }
  }
}

std::shared_ptr<ViewModel> ViewModelContainer::FindModel(std::string_view name) const {
  for (const Entry& each : entries_) {
    if (each.model && each.model->Identifier == name) return each.model;
  }
  return nullptr;
}

std::shared_ptr<ViewModel> ViewModelContainer::CreateModel(const char* modelType) const {
  for (const Entry& each : entries_) {
    if (std::strcmp(each.controller->ModelType(), modelType) == 0) return each.controller->CreateModel();
  }
  return nullptr;
}

Ref<Object> ViewModelContainer::Resolve(const char* typeName, std::string_view name) const {
  for (const Entry& each : entries_) {
    Object* candidate = each.controller.get();
    if (!name.empty()) candidate = each.model && each.model->Identifier == name ? each.model.get() : nullptr;
    if (CastObject(candidate, typeName)) return candidate;
  }
  throw MissingReference(name.empty()
                             ? "no " + ReadableTypeName(typeName) + " is registered"
                             : "no " + ReadableTypeName(typeName) + " is registered as \"" + std::string(name) + '"');
}

}  // namespace engine
