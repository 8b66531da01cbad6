#include "features/lobby/MainSceneManager.h"

#include "engine/base/TypeNames.h"
#include "model/GameState.h"
#include "model/UserInfo.h"

namespace Tolvane {
namespace {

// They are made and initialised first, in this order.
constexpr std::string_view kSystems[] = {
#define LOBBY_SYSTEM(name, Class) #Class "Controller",
#include "features/lobby/LobbySystems.inc"
#undef LOBBY_SYSTEM
};

// By class name. Like the type registry, it describes the program and is the same for every world.
std::map<std::string, MainSceneManager::Factory, std::less<>>& Factories() {
  static std::map<std::string, MainSceneManager::Factory, std::less<>> factories;
  return factories;
}

// A view of the previous lobby may keep its view model alive a little longer; it must not hear the records any more.
void ReleaseViewModels() {
  for (const Ref<engine::ViewModel>& vm : std::exchange(CurrentUser().VmList, {})) {
    if (vm) vm->DisposeBindings();
  }
}

}  // namespace

void KeepWithPlayer(engine::ViewModel& vm) { CurrentUser().VmList.push_back(&vm); }

void MainSceneManager::Provide(const char* compilerName, Factory factory) {
  const std::string name = engine::ReadableTypeName(compilerName);
  Factories()[name.substr(name.rfind(':') + 1)] = factory;
}

void MainSceneManager::Setup() {
  ReleaseViewModels();
  engine::ViewModelContainer& set = engine::ViewModelContainer::Begin();
  for (const std::string_view controller : kSystems) {
    if (const auto found = Factories().find(controller); found != Factories().end()) found->second(set);
  }
  for (const auto& [controller, add] : Factories()) {
    if (std::ranges::count(kSystems, controller) == 0) add(set);
  }
  set.Setup();
}

void MainSceneManagerSettings::Describe(engine::TypeInfo<MainSceneManagerSettings>& type) { FIELDS(_Scenes); }

void MainSceneManager::Describe(engine::TypeInfo<MainSceneManager>& type) { FIELDS(settings); }

}  // namespace Tolvane
